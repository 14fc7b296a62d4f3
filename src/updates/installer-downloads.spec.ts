import type { Session, WebContents } from 'electron';
import { EventEmitter } from 'node:events';
import { beforeEach, expect, it, vi } from 'vitest';
import { InstallerDownloads } from './installer-downloads';

const listing = 'https://downloads.example/desktop';
const setup = `${listing}/Client_5.10.0_setup.exe`;

class FakeItem extends EventEmitter {
  received = 0;
  savePath = '';
  cancel = vi.fn(() => this.emit('done', {}, 'cancelled'));
  constructor(
    private readonly chain: string[],
    private readonly state = 'progressing',
  ) {
    super();
  }
  getURL = () => this.chain.at(-1);
  getURLChain = () => this.chain;
  getFilename = () => 'Client_5.10.0_setup.exe';
  getState = () => this.state;
  getTotalBytes = () => 400;
  getReceivedBytes = () => this.received;
  setSavePath = (path: string) => void (this.savePath = path);
}

let session: EventEmitter;
let page: { isDestroyed(): boolean; send: ReturnType<typeof vi.fn>; downloadURL: ReturnType<typeof vi.fn> };
let downloads: InstallerDownloads;
const preventDefault = vi.fn();

beforeEach(() => {
  vi.clearAllMocks();
  session = new EventEmitter();
  page = { isDestroyed: () => false, send: vi.fn(), downloadURL: vi.fn() };
  downloads = new InstallerDownloads('/downloads', listing);
  downloads.watch(session as unknown as Session);
});
const start = (address: string) => downloads.start(page as unknown as WebContents, address);
const announce = (item: FakeItem) => session.emit('will-download', { preventDefault }, item);

it('tells the page the progress and knows the finished file', () => {
  start(setup);
  const item = new FakeItem([setup]);
  announce(item);
  item.received = 101;
  item.emit('updated', {}, 'progressing');
  expect(downloads.isCompleted(item.savePath)).toBe(false);
  item.emit('done', {}, 'completed');
  expect(page.send.mock.calls).toEqual([
    ['desktop:onUpdateCounter', 25.25],
    ['desktop:onUpdateCounter', 100],
    ['desktop:onDownloadCompleted', { path: '/downloads/Client_5.10.0_setup.exe' }],
  ]);
  expect(downloads.isCompleted('/downloads/Client_5.10.0_setup.exe')).toBe(true);
});

it('downloads only what the maker offers, from a mirror, too, but over https all the way', () => {
  start('https://evil.example/setup.exe');
  expect(page.downloadURL).not.toHaveBeenCalled();
  start(setup);
  announce(new FakeItem([setup, 'https://mirror.example/setup.exe']));
  expect(preventDefault).not.toHaveBeenCalled();
  start(setup);
  announce(new FakeItem([setup, 'http://mirror.example/setup.exe', 'https://mirror.example/setup.exe']));
  expect(preventDefault).toHaveBeenCalledOnce();
  const refused = ['desktop:onDownloadCompleted', { path: '', failure: 'refused' }];
  expect(page.send.mock.calls).toEqual([refused, refused]);
});

it.each([
  ['breaks off', (item: FakeItem) => item.emit('updated', {}, 'interrupted'), 'progressing'],
  ['is refused by the server', () => undefined, 'interrupted'],
])('ends a download that %s, so that the page can offer it again', (_case, fail, state) => {
  start(setup);
  const item = new FakeItem([setup], state);
  announce(item);
  fail(item);
  expect(page.send.mock.calls).toEqual([['desktop:onDownloadCompleted', { path: '', failure: 'interrupted' }]]);
  expect(downloads.isCompleted(item.savePath)).toBe(false);
  start(setup);
  expect(page.downloadURL).toHaveBeenCalledTimes(2);
});

it('leaves the downloads of other features alone', () => {
  const item = new FakeItem(['https://mon.example/report.pdf']);
  announce(item);
  expect(item.savePath).toBe('');
  expect(preventDefault).not.toHaveBeenCalled();
});
