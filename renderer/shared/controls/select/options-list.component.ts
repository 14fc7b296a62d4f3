import {
  afterNextRender,
  afterRenderEffect,
  Component,
  computed,
  ElementRef,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { HighlightSearchPipe } from '../../pipes';
import type { OptionGroup } from './choices';
import type { ListedEntry } from './listed-entries';
import { chosenIn, type SelectValue } from './select-value';

/** An option, or the heading of those that follow. */
interface Row {
  readonly id: string;
  /** Of an option: its place among them. */
  readonly place: number;
  readonly entry?: ListedEntry;
  readonly heading?: OptionGroup;
}

/** Of a longer list only so many are drawn: thousands would take seconds. The window shows nine. */
const drawn = 40;
/** Until one is drawn. */
const usualHeight = 28;

export const optionId = (listId: string, place: number): string => `${listId}-${place}`;

/**
 * What can be chosen in a select: a list box that shows what its value says, and tells what the pointer does. The CDK's scrolled list
 * draws nothing until it has been measured: the entry that Enter takes would not be there for a screen reader, nor the height that
 * decides where the list goes.
 */
@Component({
  selector: 'vtx-options-list',
  imports: [HighlightSearchPipe],
  template: `
    <!-- A list that can be scrolled would be the next stop of the Tab key, and gone by then -->
    <div
      #list
      role="listbox"
      tabindex="-1"
      class="vtx-options"
      [id]="listId()"
      [attr.aria-label]="label()"
      [attr.aria-multiselectable]="value().kind.multiple || null"
      (scroll)="top.set(list.scrollTop)"
    >
      <div [style.height.px]="window().first * height()"></div>
      @for (row of window().rows; track row.id) {
        @if (row.entry; as entry) {
          @let isChosen = chosen()(entry);
          <div
            role="option"
            class="vtx-option"
            [id]="optionId(listId(), row.place)"
            [class.vtx-option-marked]="entry === marked()"
            [class.vtx-option-chosen]="isChosen"
            [class.vtx-option-inner]="entry.group"
            [attr.aria-selected]="isChosen"
            [attr.aria-disabled]="entry.isDisabled || null"
            [attr.aria-setsize]="entries().length"
            [attr.aria-posinset]="row.place + 1"
          >
            <span [class.vtx-path]="entry.label.startsWith('/')"
              ><bdi dir="ltr" [innerHTML]="entry.option | highlightSearch: value().text.trim() : labelField()"></bdi
            ></span>
          </div>
        } @else if (row.heading; as heading) {
          <div role="presentation" class="vtx-options-heading">
            @if (value().kind.multiple) {
              <button type="button" tabindex="-1" (click)="pressedHeading.emit(heading)">{{ heading.label }}</button>
            } @else {
              {{ heading.label || heading.value }}
            }
          </div>
        }
      } @empty {
        <div class="vtx-option-none">{{ whenEmpty() }}</div>
      }
      <div [style.height.px]="window().after * height()"></div>
    </div>
  `,
  host: {
    // The keys go on to the search field
    '(mousedown)': '$event.preventDefault()',
    '(pointermove)': 'point($event)',
    '(click)': 'press($event)',
  },
})
export class OptionsListComponent {
  readonly value = input.required<SelectValue>();
  readonly entries = input.required<readonly ListedEntry[]>();
  readonly marked = input<ListedEntry>();
  readonly listId = input.required<string>();
  readonly label = input<string | null>(null);
  readonly labelField = input.required<string>();
  readonly whenEmpty = input('');
  readonly pressed = output<{ entry: ListedEntry; time: number }>();
  readonly pressedHeading = output<OptionGroup>();
  readonly pointed = output<ListedEntry>();

  protected readonly optionId = optionId;
  protected readonly top = signal(0);
  protected readonly height = signal(usualHeight);
  protected readonly chosen = computed(() => chosenIn(this.value()));
  private readonly rows = computed(() => rowsOf(this.entries()));
  /** What is in sight, and more on both sides. */
  protected readonly window = computed(() => {
    const rows = this.rows();
    const middle = Math.floor(this.top() / this.height());
    const first = Math.max(0, Math.min(middle - drawn / 2, rows.length - drawn));
    const shown = rows.slice(first, first + drawn);
    return { first, rows: shown, after: rows.length - first - shown.length };
  });
  private readonly list = viewChild.required<ElementRef<HTMLElement>>('list');
  private pointedAt: ListedEntry | undefined;

  constructor() {
    const measure = (): number =>
      this.list().nativeElement.querySelector<HTMLElement>('.vtx-option')?.offsetHeight || usualHeight;
    afterNextRender({ read: () => this.height.set(measure()) });
    let isFirst = true;
    afterRenderEffect({
      write: () => {
        const marked = this.marked();
        const place = marked ? this.rows().findIndex(({ entry }) => entry === marked) : -1;
        if (place >= 0 && marked !== this.pointedAt) this.bringIntoSight(place, isFirst);
        isFirst = false;
      },
    });
  }

  /** Only by a movement of the hand: the browser also tells of an entry that has come below a pointer that rests. */
  protected point(event: Event): void {
    const entry = this.entryAt(event);
    if (!entry || entry === this.marked()) return;
    this.pointedAt = entry;
    this.pointed.emit(entry);
  }

  protected press(event: Event): void {
    const entry = this.entryAt(event);
    // On a busy computer a press is heard long after it was made
    if (entry) this.pressed.emit({ entry, time: event.timeStamp });
  }

  private entryAt({ target }: Event): ListedEntry | undefined {
    const id = (target as Element).closest('[role=option]')?.id;
    return this.window().rows.find(({ entry, place }) => entry && optionId(this.listId(), place) === id)?.entry;
  }

  /** The entry that Enter takes. When a long list opens, that is the first in sight. */
  private bringIntoSight(place: number, isFirst: boolean): void {
    const list = this.list().nativeElement;
    const height = this.height();
    const start = (list.firstElementChild as HTMLElement).offsetTop + place * height;
    const room = list.clientHeight;
    if (start + height > list.scrollTop + room) list.scrollTop = isFirst ? start : start + height - room;
    else if (start < list.scrollTop) list.scrollTop = start;
    this.top.set(list.scrollTop);
  }
}

function rowsOf(entries: readonly ListedEntry[]): Row[] {
  const rows: Row[] = [];
  let heading: OptionGroup | undefined;
  entries.forEach((entry, place) => {
    if (entry.group && entry.group !== heading) {
      heading = entry.group;
      rows.push({ id: `heading ${heading.label}`, place: -1, heading });
    }
    // What is drawn anew under a press gets no click: an entry keeps its element while the list around it changes
    rows.push({ id: `${heading?.label ?? ''} ${String(entry.value)}`, place, entry });
  });
  return rows;
}
