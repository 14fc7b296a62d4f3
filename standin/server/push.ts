/*
 * Keeps the WebSocket connections of the server and sends messages to them. An upgrade request
 * with the right path and access value becomes a socket, which is greeted and stays in a set until
 * it closes; sending, restarting and closing all walk through that set. Messages from clients are
 * recorded for later reading, and some of them get a reply.
 */
import { randomUUID } from 'node:crypto';
import type { IncomingMessage } from 'node:http';
import type { Duplex } from 'node:stream';
import { WebSocketServer, type WebSocket } from 'ws';

export interface PushMessage {
  type: string;
  message: string;
  payload?: Record<string, unknown>;
}

/** The channel on which the server tells its clients of notifications. */
export class PushChannel {
  readonly path = '/push';
  /** What clients sent, the newest last. */
  readonly received: PushMessage[] = [];
  /**
   * A socket leaves with its close event, not when it is told to end, so `clients` may still count
   * it just after restart().
   */
  private readonly sockets = new Set<WebSocket>();
  private readonly server = new WebSocketServer({
    noServer: true,
    // The handshake names one of the offered protocols back; this picks the fixed name, so the
    // access value is not repeated.
    handleProtocols: (protocols) => (protocols.has('access_token') ? 'access_token' : false),
  });

  constructor(readonly accessToken: string) {}

  get clients(): number {
    return this.sockets.size;
  }

  /** Takes over a connection that offers the access value as its second subprotocol. */
  upgrade(request: IncomingMessage, socket: Duplex, head: Buffer): void {
    const path = new URL(request.url ?? '/', 'http://localhost').pathname;
    // "access_token, abc" becomes two items with the access value at index 1. Without the header
    // there is one empty item, index 1 is undefined and the request is refused.
    const offered = (request.headers['sec-websocket-protocol'] ?? '').split(',').map((item) => item.trim());
    if (path !== this.path || offered[1] !== this.accessToken) {
      // There is no WebSocket yet, so the refusal is written to the bare connection as HTTP text.
      socket.end(`HTTP/1.1 ${path === this.path ? '401 Unauthorized' : '404 Not Found'}\r\nConnection: close\r\n\r\n`);
      return;
    }
    this.server.handleUpgrade(request, socket, head, (client) => this.welcome(client));
  }

  send(message: PushMessage): void {
    for (const socket of this.sockets) socket.send(JSON.stringify(message));
  }

  /** Ends all connections: "lost" like a broken network, after which clients come back, or "closed" in good order. */
  restart(how: 'lost' | 'closed' = 'lost'): void {
    for (const socket of this.sockets) {
      // Code 1000 is a normal closure, whereas terminate() cuts the connection without a closing
      // handshake.
      if (how === 'closed') socket.close(1000, 'Server is restarting');
      else socket.terminate();
    }
  }

  close(): void {
    for (const socket of this.sockets) socket.terminate();
    this.server.close();
  }

  private welcome(client: WebSocket): void {
    this.sockets.add(client);
    client.on('close', () => this.sockets.delete(client));
    // An error event without a listener would be thrown and could end the process. After
    // terminate() the close event takes the client out of the set.
    client.on('error', () => client.terminate());
    client.on('message', (data: Buffer) => this.receive(client, data.toString()));
    const greeting: PushMessage = {
      type: 'ConnectionEstablished',
      message: 'Connection established',
      payload: { clientUuid: randomUUID() },
    };
    client.send(JSON.stringify(greeting));
  }

  private receive(client: WebSocket, text: string): void {
    let message: PushMessage;
    try {
      message = JSON.parse(text) as PushMessage;
    } catch {
      client.send(JSON.stringify({ type: 'Error', message: 'That was no JSON text' }));
      return;
    }
    this.received.push(message);
    // One message comes in and at most one goes out, so the list stays at 1000: the 1001st pushes
    // out the oldest.
    if (this.received.length > 1000) this.received.shift();
    if (message.type === 'KeepAlive') client.send(JSON.stringify({ type: 'KeepAlive', message: 'KeepAlive' }));
    if (message.type === 'TestPushNotification') {
      const payload = { title: 'Test notification', type: 'host' };
      client.send(JSON.stringify({ type: 'ProcessPushNotification', message: 'Push notifications work.', payload }));
    }
  }
}
