import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';
import { createServer as createSecureServer } from 'node:https';
import type { AddressInfo } from 'node:net';
import { makeCertificate } from './certificate';
import { Control } from './control';
import { PushChannel } from './push';
import { RequestHandler } from './request-handler';
import { Router } from './router';
import { KeyRing } from './world/key-ring';
import { World, type WorldOptions } from './world/world';

export interface ServerOptions extends WorldOptions {
  /** A free one by default. */
  port?: number;
  https?: boolean;
  /** API keys of the administrator and the operator, for a launcher that keeps them; new ones by default. */
  keys?: [administrator: string, operator: string];
}

export interface StandinServer {
  /** "http://127.0.0.1:41234" */
  address: string;
  keys: { administrator: string; operator: string };
  controlToken: string;
  fingerprint: string | undefined;
  world: World;
  control: Control;
  push: PushChannel;
  close(): Promise<void>;
}

export async function startServer(options: ServerOptions = {}): Promise<StandinServer> {
  const world = new World(options);
  const control = new Control();
  const push = new PushChannel(KeyRing.newKey());
  const controlToken = KeyRing.newKey();
  const [administrator, operator] = options.keys ?? [KeyRing.newKey(), KeyRing.newKey()];
  world.users.slice(0, 2).forEach((user, place) => {
    world.keys.add(user, place === 0 ? administrator : operator, 'Desktop client');
  });
  const router = new Router(world, () => ({ address, push }));

  const handler = new RequestHandler({ control, controlToken, push, router, world });
  const listener = (request: IncomingMessage, response: ServerResponse): void => {
    handler.handle(request, response).catch((error: unknown) => {
      process.stderr.write(`${String(error instanceof Error ? error.stack : error)}\n`);
      request.socket.destroy();
    });
  };
  const certificate = options.https ? makeCertificate() : undefined;
  const server = certificate ? createSecureServer(certificate, listener) : createServer(listener);
  server.on('upgrade', (request, socket, head) => push.upgrade(request, socket, head));
  await new Promise<void>((resolve, reject) => {
    server.once('error', reject);
    server.listen(options.port ?? 0, '127.0.0.1', resolve);
  });
  const address = `${certificate ? 'https' : 'http'}://127.0.0.1:${(server.address() as AddressInfo).port}`;

  return {
    address,
    keys: { administrator, operator },
    controlToken,
    fingerprint: certificate?.fingerprint,
    world,
    control,
    push,
    close: () =>
      new Promise((resolve) => {
        control.clear();
        push.close();
        server.close(() => resolve());
        server.closeAllConnections();
      }),
  };
}
