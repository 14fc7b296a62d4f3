/*
 * Tests one running HTTPS server through real requests and WebSockets, while switches, log and
 * push channel are worked directly on the server object. The tests share that server, so the
 * switches are cleared before each one. The request log is not, and a test that counts requests
 * has to start from the number already there.
 */
import { afterAll, beforeAll, beforeEach, describe, expect, it } from 'vitest';
import { request } from 'node:https';
import { WebSocket } from 'ws';
import { startServer, type StandinServer } from './server';

let server: StandinServer;
beforeAll(async () => {
  server = await startServer({ https: true, frozenAt: 1_798_600_000 });
});
afterAll(() => server.close());
beforeEach(() => server.control.clear());

const path = '/angular/getSystemname.json';

/**
 * Resolves for error statuses such as 503 too and rejects when the connection fails, which the
 * test of `drop` relies on.
 */
function ask(name = path): Promise<{ status: number; text: string }> {
  return new Promise((resolve, reject) => {
    const headers = { Authorization: `X-VTX-API ${server.keys.administrator}` };
    // Without `rejectUnauthorized: false` Node.js would refuse a self-signed certificate such as
    // makeCertificate() builds.
    const sent = request(server.address + name, { headers, rejectUnauthorized: false }, (response) => {
      let text = '';
      response.on('data', (part) => (text += String(part)));
      response.on('end', () => resolve({ status: response.statusCode ?? 0, text }));
    });
    sent.on('error', reject);
    sent.end();
  });
}

describe('switches', () => {
  it('changes the next answers only, then goes back to normal', async () => {
    const normal = await ask();
    // The spelling differs from `path`, yet pathKey() must bring both to the same key. The first
    // match takes `times` from 2 to 1, the second to 0, which removes the switch; the menu request
    // in between does not count.
    server.control.switch({ path: '/ANGULAR/get-systemname', times: 2, status: 503 });
    expect((await ask()).status).toBe(503);
    expect((await ask('/angular/menu.json')).status).toBe(200);
    expect((await ask()).status).toBe(503);
    expect(await ask()).toEqual(normal);
  });

  it('sends broken, empty and no answers until it is cleared', async () => {
    server.control.switch({ path, malformed: true });
    const broken = await ask();
    expect(() => JSON.parse(broken.text) as unknown).toThrow(SyntaxError);
    // A switch without `times` stays until it is cleared, and would otherwise still be there for
    // the steps below.
    server.control.clear(path);

    server.control.switch({ path: '*', empty: true });
    const empty = JSON.parse((await ask('/hosts/index.json?scroll=false')).text) as unknown;
    expect(empty).toMatchObject({ all_hosts: [], paging: { count: 0, pageCount: 0 } });
    server.control.clear();

    // The request uses the switch up although it gets no answer, so the next one is normal again.
    server.control.switch({ path, times: 1, drop: true });
    await expect(ask()).rejects.toThrow();
    expect((await ask()).status).toBe(200);
  });

  it('answers in the reverse order when told to', async () => {
    // Both numbers are 3: the third request uses the switch up and also completes the group that
    // turn() holds back. With fewer requests the answers would wait until the switch is cleared.
    server.control.switch({ path: '/hosts/index', reverse: 3, times: 3 });
    const arrived: number[] = [];
    const send = async (page: number): Promise<void> => {
      await ask(`/hosts/index.json?page=${page}`);
      arrived.push(page);
    };
    const known = server.control.requests('/hosts/index').length;
    const sent: Promise<void>[] = [];
    for (const page of [1, 2, 3]) {
      sent.push(send(page));
      // The next page is sent only once this one is in the log. Otherwise the requests could
      // arrive in another order, and the reversed order would prove nothing.
      await expect.poll(() => server.control.requests('/hosts/index').length).toBe(known + page);
    }
    await Promise.all(sent);
    expect(arrived).toEqual([3, 2, 1]);
  });
});

describe('push channel', () => {
  const connect = (token: string): WebSocket =>
    new WebSocket(`${server.address.replace('http', 'ws')}/push?userId=1`, ['access_token', token], {
      rejectUnauthorized: false,
    });

  it('greets clients with the access value, refuses others and delivers notifications', async () => {
    const refused = connect('wrong');
    await expect(new Promise((_, reject) => refused.on('error', reject))).rejects.toThrow('401');

    const client = connect(server.push.accessToken);
    const messages: { type: string }[] = [];
    client.on('message', (data: Buffer) => messages.push(JSON.parse(data.toString()) as { type: string }));
    // The greeting shows that the client is in the channel's set; a message sent before that would
    // not reach it.
    await expect.poll(() => messages.length).toBe(1);
    server.push.send({ type: 'ProcessPushNotification', message: 'Down', payload: { title: 'fra-db-01' } });
    await expect
      .poll(() => messages.map((message) => message.type))
      .toEqual(['ConnectionEstablished', 'ProcessPushNotification']);

    const closed = new Promise((resolve) => client.on('close', resolve));
    server.push.restart();
    await closed;
    // The client may notice the end before the server has handled its own close event, so the
    // count is polled.
    await expect.poll(() => server.push.clients).toBe(0);
  });
});
