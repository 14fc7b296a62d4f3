import type { PageClock } from './clock';
import { pointer } from './mouse';

const isDocumentLink = (link: HTMLAnchorElement): boolean => link.pathname === location.pathname && !!link.hash;

/** Goes to another screen as the links in shown texts do: whoever uses the client has no address bar. */
export function follow(address: string): void {
  const link = document.createElement('a');
  link.href = `/${address}`;
  document.body.append(link);
  // A click without a count would be one by the keyboard, after which the page puts the focus elsewhere
  pointer(link, 'click');
  link.remove();
}

/** Links that the page leaves to the browser: it follows those inside the page beside the page's own work. */
export function followLinks(clock: PageClock): void {
  window.addEventListener('submit', (event) => event.preventDefault());
  window.addEventListener('click', (event) => {
    const link = event.target instanceof Element && event.target.closest<HTMLAnchorElement>('a[href]');
    if (!link || event.defaultPrevented) return;
    event.preventDefault();
    if (isDocumentLink(link) && link.target !== '_blank') clock.after(1, () => (location.hash = link.hash));
  });
}
