import { runtime } from './runtime';
import { strict, StrictEmitter } from './strict';

class Session extends StrictEmitter {
  readonly webRequest = strict(runtime.webRequest, 'webRequest');

  constructor() {
    super('session', ['will-download']);
  }
}

/** All windows share one session. */
export const defaultSession = new Session();
