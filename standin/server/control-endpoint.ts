/*
 * Lets other processes steer the running server. The rest of the URL path picks an operation from
 * a table, which then works on the switches and the log, the push channel or the world, all handed
 * in together. An object that an operation returns becomes the answer; most other results turn
 * into a plain confirmation.
 */
import type { Control, Switch } from './control';
import type { PushChannel, PushMessage } from './push';
import { found, Refusal, textIn, type Body } from './rules/call';
import type { Host, Service } from './world/records';
import type { World } from './world/world';

interface Parts {
  control: Control;
  push: PushChannel;
  world: World;
}

/**
 * "fra-db-01/SSH" names a service, "fra-db-01" the host itself. The host part may also be a uuid,
 * the service part only a name.
 */
function objectNamed({ world }: Parts, name: string): Host | Service {
  const [hostname, servicename] = name.split('/');
  const host = found(world.hosts.find((candidate) => candidate.name === hostname || candidate.uuid === hostname));
  if (servicename === undefined) return host;
  return found(world.servicesOf(host).find((service) => service.name === servicename));
}

/** What other processes may do with the server; each entry is a path below "/_control/" with a JSON body. */
const operations: Record<string, (parts: Parts, body: Body, query: URLSearchParams) => unknown> = {
  switch: ({ control }, body) => control.switch(body as unknown as Switch),
  clear: ({ control }, body) => control.clear(textIn(body, 'path') || undefined),
  // `get` gives null for an absent parameter, but requests() returns the whole log only for
  // undefined.
  log: ({ control }, _, query) => ({ requests: control.requests(query.get('path') ?? undefined) }),
  // Empties the array in place, as `log` is readonly. The removed entries come back as an array,
  // so the caller sees just `{done: true}`.
  forget: ({ control }) => control.log.splice(0),
  push: ({ push }, body) => push.send(body as unknown as PushMessage),
  'push-restart': ({ push }, body) => push.restart(body['how'] === 'closed' ? 'closed' : 'lost'),
  'push-received': ({ push }) => ({ clients: push.clients, messages: push.received }),
  /** `{time}` stops the world at a moment, nothing stops it now. */
  freeze: ({ world }, body) => world.clock.freeze(typeof body['time'] === 'number' ? body['time'] : undefined),
  resume: ({ world }) => world.clock.resume(),
  advance: ({ world }, body) => world.clock.advance(Number(body['seconds'] ?? 0)),
  /** `{object: "fra-db-01/SSH", state: 2}`; `soft` for a soft state. */
  state: (parts, body) => {
    const object = objectNamed(parts, textIn(body, 'object'));
    const hard = body['soft'] !== true;
    // A hard state counts as having used up the object's check attempts, a soft one as the first
    // attempt.
    const attempt = hard ? parts.world.settings(object).max_check_attempts : 1;
    const output = textIn(body, 'output');
    const change = { time: parts.world.clock.now(), state: Number(body['state']), hard, attempt };
    parts.world.watch(object).report(output ? { ...change, output } : change);
  },
};

export function controlAnswer(url: URL, body: Body, parts: Parts): unknown {
  // The prefix is cut off by its length and not checked, so the caller must pass only paths that
  // begin with it.
  const operation = operations[url.pathname.slice('/_control/'.length)];
  if (!operation) throw new Refusal(404, { message: `Known are: ${Object.keys(operations).join(', ')}` });
  const result = operation(parts, body, url.searchParams);
  return typeof result === 'object' && !Array.isArray(result) ? result : { done: true };
}
