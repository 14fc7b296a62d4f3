import type { DownloadItem, Session, WebContents } from 'electron';
import { existsSync } from 'node:fs';
import { channelOf, type EventContent, type SubscriptionName } from '../bridge/operations';
import { freePath, isFromListing } from './download-rules';

type Send = <Name extends SubscriptionName>(name: Name, content: EventContent<Name>) => void;

/** Downloads installers from the maker's folder and remembers which files came from there in this run. */
export class InstallerDownloads {
  private readonly asked = new Map<string, Send>();
  private readonly completed = new Set<string>();

  constructor(
    private readonly folder: string,
    private readonly listingUrl: string,
  ) {}

  /** Other downloads of the pages (reports, exports) keep the desktop's own way. */
  watch(session: Session): void {
    session.on('will-download', (event, item) => {
      const addresses = item.getURLChain();
      const [asked = item.getURL()] = addresses;
      const send = this.asked.get(asked);
      if (!send) return;
      this.asked.delete(asked);
      // The maker's server may lead to a mirror
      if (addresses.every((address) => new URL(address).protocol === 'https:')) return this.follow(item, send);
      event.preventDefault();
      send('onDownloadCompleted', { path: '', failure: 'refused' });
    });
  }

  start(page: WebContents, address: string): void {
    const send: Send = (name, content) => {
      if (!page.isDestroyed()) page.send(channelOf(name), content);
    };
    if (!isFromListing(address, this.listingUrl)) {
      console.error(`Not downloaded, because it isn't in the maker's folder: ${address}`);
      return send('onDownloadCompleted', { path: '', failure: 'refused' });
    }
    const url = new URL(address).href;
    this.asked.set(url, send);
    page.downloadURL(url);
  }

  isCompleted(path: string): boolean {
    return this.completed.has(path);
  }

  private follow(item: DownloadItem, send: Send): void {
    const path = freePath(this.folder, item.getFilename(), existsSync);
    item.setSavePath(path);
    item.on('updated', (_event, state) => {
      // It would wait for somebody to resume it; the page offers a new download instead
      if (state === 'interrupted') return item.cancel();
      const total = item.getTotalBytes();
      if (total > 0) send('onUpdateCounter', (item.getReceivedBytes() / total) * 100);
    });
    item.once('done', (_event, state) => {
      if (state !== 'completed') return send('onDownloadCompleted', { path: '', failure: 'interrupted' });
      this.completed.add(path);
      send('onUpdateCounter', 100);
      send('onDownloadCompleted', { path });
    });
    // The server refused at once: the item is already over when it is announced
    if (item.getState() === 'interrupted') item.cancel();
  }
}
