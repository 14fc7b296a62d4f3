import { writeFileSync } from 'node:fs';
import { createServer as createProxy, type Server } from 'node:http';
import { createServer } from 'node:https';
import { once } from 'node:events';
import type { AddressInfo } from 'node:net';
import { makeCertificate } from '../../standin/server/certificate';
import { product } from '../../src/bridge/product';
import type { Client } from './client';

/** What the maker's server hands out: the second half only when the test says so. */
export const installer = Buffer.alloc(200_000, 'installer ');

/**
 * The maker's download server under its real name, behind a proxy that leads everything to it: so the client is tested
 * with the address and the checks that it ships with.
 */
export class MakerServer {
  readonly requests: string[] = [];
  private release: () => void = () => undefined;

  private constructor(private readonly proxy: Server) {}

  static async startFor(client: Client): Promise<MakerServer> {
    const { key, cert } = makeCertificate(new URL(product.updateListingUrl).hostname);
    const proxy = createProxy();
    const maker = new MakerServer(proxy);
    const server = createServer({ key, cert }, (request, response) => {
      maker.requests.push(request.url ?? '');
      response.writeHead(200, { 'Content-Length': installer.length });
      response.write(installer.subarray(0, installer.length / 2));
      maker.release = () => response.end(installer.subarray(installer.length / 2));
    });
    proxy.on('connect', (_request, socket) => {
      socket.write('HTTP/1.1 200 Connected\r\n\r\n');
      server.emit('connection', socket);
    });
    proxy.listen(0, '127.0.0.1');
    await once(proxy, 'listening');
    const certificateFile = `${client.folder}/maker.pem`;
    writeFileSync(certificateFile, cert);
    Object.assign(client.environment, {
      NODE_USE_ENV_PROXY: '1',
      HTTPS_PROXY: `http://127.0.0.1:${(proxy.address() as AddressInfo).port}`,
      NODE_EXTRA_CA_CERTS: certificateFile,
    });
    return maker;
  }

  sendTheRest(): void {
    this.release();
  }

  stop(): void {
    this.proxy.close();
    this.proxy.closeAllConnections();
  }
}
