import { runtime } from './runtime';
import { strict, StrictEmitter } from './strict';

class Session extends StrictEmitter {
  readonly webRequest = strict(runtime.webRequest, 'webRequest');
  readonly setPermissionCheckHandler = runtime.permissions.setPermissionCheckHandler;
  readonly setPermissionRequestHandler = runtime.permissions.setPermissionRequestHandler;

  constructor() {
    super('session', ['will-download']);
  }
}

/** All windows share one session. */
export const defaultSession = new Session();
