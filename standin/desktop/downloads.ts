import { createWriteStream, existsSync, mkdirSync } from 'node:fs';
import { copyFile, rm } from 'node:fs/promises';
import { basename, dirname, extname, join } from 'node:path';
import { Readable, Transform } from 'node:stream';
import { pipeline } from 'node:stream/promises';
import type { Browser } from './browser';
import { PreventableEvent, StrictEmitter } from './strict';

type State = 'completed' | 'cancelled' | 'interrupted';
export type WillDownload = (event: PreventableEvent, item: DownloadItem) => void;

export class DownloadItem extends StrictEmitter {
  savePath = '';
  private state: State | 'progressing' = 'progressing';
  received = 0;
  total = 0;

  constructor(
    private readonly addresses: string[],
    private readonly fileName: string,
  ) {
    super('DownloadItem', ['updated', 'done']);
  }

  getState = () => this.state;
  getURL = () => this.addresses.at(-1) ?? '';
  getURLChain = () => this.addresses;
  getFilename = () => this.fileName;
  getTotalBytes = () => this.total;
  getReceivedBytes = () => this.received;
  getSavePath = () => this.savePath;
  setSavePath = (path: string) => void (this.savePath = path);

  progress(received: number, total: number): void {
    [this.received, this.total] = [received, total];
    this.emit('updated', {}, 'progressing');
  }

  finish(state: State): void {
    this.state = state;
    this.emit('done', {}, state);
  }
}

/** Downloads that pages start, by a link or an export, and those that the host asks for. */
export class Downloads {
  constructor(
    private readonly folder: string,
    private readonly userData: string,
    private readonly announce: WillDownload,
  ) {}

  async watchPages({ connection }: Browser): Promise<void> {
    const { browser } = connection;
    const arrivals = join(this.userData, 'browser', 'arriving');
    await rm(arrivals, { recursive: true, force: true });
    const running = new Map<string, DownloadItem>();
    browser.on('Browser.downloadWillBegin', ({ guid, url, suggestedFilename }) => {
      const item = this.begin([url], suggestedFilename);
      if (item) running.set(guid, item);
      else browser.tell('Browser.cancelDownload', { guid });
    });
    browser.on('Browser.downloadProgress', ({ guid, state, receivedBytes, totalBytes }) => {
      const item = running.get(guid);
      if (!item) return;
      item.progress(receivedBytes, totalBytes);
      if (state === 'inProgress') return;
      running.delete(guid);
      if (state === 'canceled') return item.finish('cancelled');
      const arrived = join(arrivals, guid);
      copyFile(arrived, item.savePath)
        .then(() => rm(arrived))
        .then(
          () => item.finish('completed'),
          () => item.finish('interrupted'),
        );
    });
    await browser.send('Browser.setDownloadBehavior', {
      behavior: 'allowAndName',
      downloadPath: arrivals,
      eventsEnabled: true,
    });
  }

  async fetch(address: string): Promise<void> {
    const chain = [address];
    // an unreachable server is a download that broke off, not one that never was
    const ask = (url: string) => fetch(url, { redirect: 'manual' }).catch(() => Response.error());
    let answer = await ask(address);
    while (answer.status >= 300 && answer.status < 400 && chain.length < 20) {
      chain.push(new URL(answer.headers.get('location') ?? '', chain.at(-1)).href);
      answer = await ask(chain.at(-1) ?? '');
    }
    const item = this.begin(
      chain,
      basename(decodeURIComponent(new URL(chain.at(-1) ?? address).pathname)) || 'download',
    );
    if (!item) return void (await answer.body?.cancel());
    if (!answer.ok || !answer.body) return item.finish('interrupted');
    const total = Number(answer.headers.get('content-length') ?? 0);
    const count = new Transform({
      transform: (chunk: Buffer, _encoding, done) => {
        item.progress(item.received + chunk.length, total);
        done(null, chunk);
      },
    });
    try {
      await pipeline(Readable.fromWeb(answer.body as never), count, createWriteStream(item.savePath));
      item.finish('completed');
    } catch {
      await rm(item.savePath, { force: true });
      item.finish('interrupted');
    }
  }

  /** Nothing when the host refused it. Without a place from the host it goes to the downloads folder. */
  private begin(addresses: string[], fileName: string): DownloadItem | undefined {
    const item = new DownloadItem(addresses, fileName);
    const event = new PreventableEvent();
    this.announce(event, item);
    if (event.defaultPrevented) return undefined;
    if (!item.savePath) item.setSavePath(freeName(this.folder, fileName));
    mkdirSync(dirname(item.savePath), { recursive: true });
    return item;
  }
}

function freeName(folder: string, name: string): string {
  const ending = extname(name);
  const stem = basename(name, ending);
  let path = join(folder, basename(name));
  for (let count = 1; existsSync(path); count++) path = join(folder, `${stem} (${count})${ending}`);
  return path;
}
