import type { Changes } from './changes';
import type { PageClock } from './clock';
import { tellOfScrolling } from './scrolling';

type Measure<Entry> = (element: Element) => { key: string; entry: Entry };

/** What one observer looks at; it tells what has changed since its last look. */
class Watch<Entry> {
  private readonly known = new Map<Element, string | undefined>();

  constructor(
    private readonly measure: Measure<Entry>,
    private readonly tell: (entries: Entry[]) => void,
  ) {}

  add(element: Element): void {
    if (!this.known.has(element)) this.known.set(element, undefined);
  }

  remove(element?: Element): void {
    if (element) this.known.delete(element);
    else this.known.clear();
  }

  get isIdle(): boolean {
    return this.known.size === 0;
  }

  look(): void {
    const changed: Entry[] = [];
    for (const [element, before] of this.known) {
      const { key, entry } = this.measure(element);
      if (key === before) continue;
      this.known.set(element, key);
      changed.push(entry);
    }
    if (changed.length > 0) this.tell(changed);
  }
}

/**
 * Looks once in each of the page's frames in which something has changed; the browser's own observers do it when a
 * picture is drawn, which takes as long as it takes.
 */
class Frames {
  private readonly watches = new Set<Watch<never>>();
  private isPlanned = false;

  constructor(
    private readonly clock: PageClock,
    changes: Changes,
  ) {
    changes.follow(() => this.plan());
  }

  join(watch: Watch<never>): void {
    this.watches.add(watch);
    this.plan();
  }

  leave(watch: Watch<never>): void {
    if (watch.isIdle) this.watches.delete(watch);
  }

  plan(): void {
    if (this.isPlanned) return;
    this.isPlanned = true;
    const look = (): void => {
      this.isPlanned = false;
      tellOfScrolling();
      for (const watch of [...this.watches]) watch.look();
    };
    this.clock.after(this.clock.untilFrame, look, 'frame');
  }
}

const sizeOf: Measure<ResizeObserverEntry> = (target) => {
  const { width, height } = target.getBoundingClientRect();
  const style = getComputedStyle(target);
  const inner = (size: number, ...names: string[]): number =>
    Math.max(0, size - names.reduce((sum, name) => sum + (parseFloat(style.getPropertyValue(name)) || 0), 0));
  const content = {
    width: inner(width, 'padding-left', 'padding-right', 'border-left-width', 'border-right-width'),
    height: inner(height, 'padding-top', 'padding-bottom', 'border-top-width', 'border-bottom-width'),
  };
  const size = [{ inlineSize: content.width, blockSize: content.height }];
  const entry = {
    target,
    contentRect: new DOMRect(0, 0, content.width, content.height),
    contentBoxSize: size,
    borderBoxSize: [{ inlineSize: width, blockSize: height }],
    devicePixelContentBoxSize: size,
  };
  return { key: `${content.width} ${content.height}`, entry };
};

const placeOf: Measure<IntersectionObserverEntry> = (target) => {
  const place = target.getBoundingClientRect();
  const isIntersecting = place.bottom >= 0 && place.top <= innerHeight && target.isConnected;
  const entry = {
    target,
    isIntersecting,
    intersectionRatio: isIntersecting ? 1 : 0,
    boundingClientRect: place,
    intersectionRect: place,
    rootBounds: null,
    time: performance.now(),
  };
  return { key: String(isIntersecting), entry: entry as unknown as IntersectionObserverEntry };
};

function observerClass<Entry>(frames: Frames, measure: Measure<Entry>): object {
  return class {
    private readonly watch: Watch<Entry>;

    constructor(tell: (entries: Entry[], observer: unknown) => void) {
      this.watch = new Watch(measure, (entries) => tell(entries, this));
    }

    observe(element: Element): void {
      this.watch.add(element);
      frames.join(this.watch as unknown as Watch<never>);
    }

    unobserve(element: Element): void {
      this.watch.remove(element);
      frames.leave(this.watch as unknown as Watch<never>);
    }

    disconnect(): void {
      this.watch.remove();
      frames.leave(this.watch as unknown as Watch<never>);
    }

    takeRecords(): Entry[] {
      return [];
    }
  };
}

export function installObservers(clock: PageClock, changes: Changes): void {
  const frames = new Frames(clock, changes);
  Object.assign(window, {
    ResizeObserver: observerClass(frames, sizeOf),
    IntersectionObserver: observerClass(frames, placeOf),
  });
}
