import type { PageClock } from './clock';

/** Until a picture is there, or can't be had; what never answers must not stop a run. */
const pictureOf = (picture: HTMLImageElement): Promise<void> =>
  new Promise((done) => {
    for (const name of ['load', 'error']) picture.addEventListener(name, () => done(), { once: true });
  });

/** Tells when anything on the page has changed. No time passes while a new picture is being fetched. */
export class Changes {
  count = 0;
  /** The messages that came, also those that are gone by now. */
  readonly messages: string[] = [];
  private readonly listeners: (() => void)[] = [];

  constructor(clock: PageClock) {
    const watch = new MutationObserver((records) => {
      this.count++;
      for (const { target, addedNodes, type } of records) {
        for (const node of addedNodes) if (node instanceof Element && node.matches('vtx-toast')) this.hear(node);
        const pictures = type === 'attributes' ? [target] : [...addedNodes].flatMap(picturesIn);
        for (const picture of pictures) {
          if (picture instanceof HTMLImageElement && !picture.complete) void clock.hold(pictureOf(picture));
        }
      }
      for (const listener of this.listeners) listener();
    });
    watch.observe(document, { subtree: true, childList: true, characterData: true, attributes: true });
  }

  follow(listener: () => void): void {
    this.listeners.push(listener);
  }

  private hear(toast: Element): void {
    const texts = [...toast.querySelectorAll('.title, .message')].map(({ textContent }) => textContent.trim());
    this.messages.push([toast.className, ...texts].join(' | '));
  }
}

const picturesIn = (node: Node): Node[] =>
  node instanceof HTMLImageElement ? [node] : node instanceof Element ? [...node.getElementsByTagName('img')] : [];
