import type { ControlName } from '../steps';

export interface Control extends ControlName {
  element: HTMLElement;
  /** What it shows: the typed text, whether it is ticked, what is chosen. */
  state: string;
}

const clean = (text: string | null | undefined): string => (text ?? '').replace(/\s+/g, ' ').trim();

const usable = [
  'input:not([type=hidden], [type=file])',
  'textarea',
  'select',
  'button',
  'a[href]',
  '[role=button]',
  '[role=tab]',
  '[role^=menuitem]',
  '[role=switch]',
].join(', ');

/** Where nobody acts: what still loads, what goes by itself, and pages of others. */
const untouchable = '[aria-busy=true], [inert], vtx-toast, .ng-dropdown-panel, .cm-editor, vtx-skeleton, .ng-value';

const rows = '[role=row], tr, .row-line';
const places = '[role=dialog], [role=menu], [role=group], section, fieldset, .card, vtx-page';

function kindOf(element: HTMLElement): ControlName['kind'] {
  if (element.matches('select, [role=combobox]')) return 'select';
  if (element.matches('[type=checkbox], [type=radio], [role=switch]')) return 'box';
  if (element.matches('input, textarea')) return 'field';
  return element.matches('a') ? 'link' : 'button';
}

export function nameOf(element: HTMLElement): string {
  const labels = [...((element as HTMLInputElement).labels ?? [])].map((label) => clean(label.textContent)).join(' ');
  const names = [
    element.getAttribute('aria-label'),
    labels,
    element.matches('input, textarea, select') ? '' : element.textContent,
    element.getAttribute('title'),
    element.getAttribute('placeholder'),
    element.getAttribute('name'),
    element.querySelector('[title]')?.getAttribute('title'),
  ];
  return (
    names
      .map(clean)
      .find((name) => name !== '')
      ?.slice(0, 60) ?? ''
  );
}

function placeOf(element: HTMLElement): string {
  const row = element.closest<HTMLElement>(rows);
  const inRow = row && clean(row.querySelector('a[href]:not(:empty), [title]:not(i, a)')?.textContent);
  if (inRow) return inRow.slice(0, 40);
  const place = element.closest(places);
  const heading = place?.getAttribute('aria-label') ?? place?.querySelector('h1, h2, h3, legend, .title')?.textContent;
  return clean(heading).slice(0, 40);
}

export function stateOf(element: HTMLElement): string {
  const kind = kindOf(element);
  if (kind === 'box') return String((element as HTMLInputElement).checked ?? element.getAttribute('aria-checked'));
  if (kind === 'field') return (element as HTMLInputElement).value;
  if (element instanceof HTMLSelectElement) return element.value;
  if (kind === 'select') {
    const values = element.closest('.ng-select-container')?.querySelectorAll('.ng-value-label, .ng-value') ?? [];
    return [...new Set([...values].map((value) => clean(value.textContent)))].join(', ');
  }
  const attributes = ['aria-expanded', 'aria-pressed', 'aria-selected', 'aria-checked'];
  return attributes.flatMap((name) => element.getAttribute(name) ?? []).join(' ');
}

/** The element that takes the pointer for a control: a hidden tick box has its label for that. */
const surfaceOf = (element: HTMLElement): HTMLElement =>
  element.closest<HTMLElement>('.ng-select-container, label') ?? element;

/** Whether a pointer that goes for it would reach it. */
export function isReachable(element: HTMLElement): boolean {
  const surface = surfaceOf(element);
  let place = element.getBoundingClientRect();
  if (place.width < 2 || place.height < 2) place = surface.getBoundingClientRect();
  if (place.width < 2 || place.height < 2) return false;
  if (place.top < 0 || place.bottom > innerHeight || place.left < 0 || place.right > innerWidth) {
    element.scrollIntoView({ block: 'center', inline: 'center' });
    place = element.getBoundingClientRect();
  }
  const top = document.elementFromPoint(place.x + place.width / 2, place.y + place.height / 2);
  return top !== null && (surface.contains(top) || element.contains(top));
}

const isEnabled = (element: HTMLElement): boolean =>
  !element.matches(':disabled, [aria-disabled=true], [readonly]') && element.closest(untouchable) === null;

/** Everything that a user could act on now; what is covered is told by `isReachable`. */
export function controlsIn(root: ParentNode = document): Control[] {
  const counts = new Map<string, number>();
  const found: Control[] = [];
  for (const element of root.querySelectorAll<HTMLElement>(usable)) {
    if (!element.checkVisibility({ visibilityProperty: true })) continue;
    const control = { kind: kindOf(element), name: nameOf(element), place: placeOf(element) };
    const key = JSON.stringify(control);
    const number = counts.get(key) ?? 0;
    counts.set(key, number + 1);
    if (isEnabled(element)) found.push({ ...control, number, element, state: stateOf(element) });
  }
  return found;
}

export const findControl = ({ kind, name, place, number }: ControlName): Control | undefined =>
  controlsIn().find(
    (control) => control.name === name && control.kind === kind && control.place === place && control.number === number,
  );
