import { once } from 'node:events';
import { createServer, type Server } from 'node:http';
import type { AddressInfo } from 'node:net';

/** A server of somebody else. By its name it is another site than the stand-in server, which goes by its number. */
export class ForeignServer {
  private constructor(private readonly server: Server) {}

  /** `/to?ADDRESS` leads on to the address; everything else is the page. */
  static async start(page: string): Promise<ForeignServer> {
    const server = createServer((request, response) => {
      const [path, query = ''] = (request.url ?? '').split('?');
      if (path === '/to') response.writeHead(302, { Location: decodeURIComponent(query) }).end();
      else response.writeHead(200, { 'Content-Type': 'text/html' }).end(page);
    });
    server.listen(0, 'localhost');
    await once(server, 'listening');
    return new ForeignServer(server);
  }

  get address(): string {
    return `http://localhost:${(this.server.address() as AddressInfo).port}`;
  }

  stop(): void {
    this.server.close();
    this.server.closeAllConnections();
  }
}
