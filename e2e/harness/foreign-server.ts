import { once } from 'node:events';
import { createServer, type Server } from 'node:http';
import { isIP, type AddressInfo } from 'node:net';

/** A server of somebody else. By its name it is another site than the stand-in server, which goes by its number. */
export class ForeignServer {
  private constructor(
    private readonly server: Server,
    private readonly name: string,
  ) {}

  /** `/to?ADDRESS` leads on to the address; everything else is the page. */
  static async start(page: string, name = 'localhost'): Promise<ForeignServer> {
    const server = createServer((request, response) => {
      const [path, query = ''] = (request.url ?? '').split('?');
      if (path === '/to') response.writeHead(302, { Location: decodeURIComponent(query) }).end();
      else response.writeHead(200, { 'Content-Type': 'text/html' }).end(page);
    });
    server.listen(0, isIP(name) ? name : 'localhost');
    await once(server, 'listening');
    return new ForeignServer(server, name);
  }

  get address(): string {
    return `http://${this.name}:${(this.server.address() as AddressInfo).port}`;
  }

  stop(): void {
    this.server.close();
    this.server.closeAllConnections();
  }
}
