/** What scrolls, and where it was when its listeners were last told. */
const scrollers = new Map<Element, string>();

const placeOf = ({ scrollTop, scrollLeft }: Element): string => `${scrollTop} ${scrollLeft}`;

function watch(element: Element): void {
  if (!scrollers.has(element)) scrollers.set(element, placeOf(element));
}

/** Tells of scrolling in the page's own time; the browser would do so when it draws the next picture. */
export function tellOfScrolling(): void {
  for (const [element, before] of scrollers) {
    const place = placeOf(element);
    if (!element.isConnected) scrollers.delete(element);
    else if (place !== before) {
      scrollers.set(element, place);
      element.dispatchEvent(new Event('scroll'));
    }
  }
}

export function installScrolling(): void {
  window.addEventListener('scroll', (event) => event.isTrusted && event.stopImmediatePropagation(), { capture: true });

  const add = EventTarget.prototype.addEventListener;
  EventTarget.prototype.addEventListener = function (this: EventTarget, ...parameters: Parameters<typeof add>) {
    if (parameters[0] === 'scroll' && this instanceof Element) watch(this);
    add.apply(this, parameters);
  };
}

const ancestorsOf = (element: Element): Element[] =>
  element.parentElement ? [element.parentElement, ...ancestorsOf(element.parentElement)] : [];

/** Brings an element into sight, and all back to its place unless that was of use. */
export function withInSight(element: Element, isOfUse: () => boolean): boolean {
  const before = ancestorsOf(element).map((ancestor) => [ancestor, ancestor.scrollTop, ancestor.scrollLeft] as const);
  for (const [ancestor] of before) if (ancestor.scrollHeight > ancestor.clientHeight) watch(ancestor);
  element.scrollIntoView({ block: 'center', inline: 'center' });
  if (isOfUse()) return true;
  for (const [ancestor, top, left] of before) {
    if (ancestor.scrollTop !== top) ancestor.scrollTop = top;
    if (ancestor.scrollLeft !== left) ancestor.scrollLeft = left;
  }
  return false;
}
