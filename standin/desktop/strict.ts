import { EventEmitter } from 'node:events';

/** Members that the language itself looks for on any object. */
const questions = new Set(['then', 'toJSON', 'constructor', 'nodeType', 'asymmetricMatch', 'domain']);

/** What is missing here must fail where it is used: a call that quietly does nothing would hide a fault. */
export function strict<Target extends object>(target: Target, name: string): Target {
  return new Proxy(target, {
    get: (object, member, receiver) => {
      if (typeof member === 'string' && !(member in object) && !questions.has(member)) {
        throw new Error(`The stand-in for the desktop runtime has no ${name}.${member}`);
      }
      return Reflect.get(object, member, receiver) as unknown;
    },
  });
}

/** A strict object that also refuses listeners for events which it never sends. */
export class StrictEmitter extends EventEmitter {
  constructor(name: string, events: string[]) {
    super();
    this.on('newListener', (event: string) => {
      if (!events.includes(event))
        throw new Error(`The stand-in for the desktop runtime sends no "${event}" of ${name}`);
    });
    return strict(this, name);
  }
}

/** An event whose usual consequence a listener can prevent. */
export class PreventableEvent {
  defaultPrevented = false;

  preventDefault(): void {
    this.defaultPrevented = true;
  }
}
