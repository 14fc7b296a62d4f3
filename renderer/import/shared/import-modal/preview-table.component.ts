import { Component, computed, ElementRef, input, linkedSignal, viewChild } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { ImportPreview, PreviewColumn, PreviewRow, visibleRange } from './import-preview';

const rowHeight = 26;
const tallest = 416;

/** The records that an import would bring. Only those in sight are drawn, so that 20,000 open as quickly as ten. */
@Component({
  selector: 'vtx-preview-table',
  imports: [TranslocoPipe],
  templateUrl: './preview-table.component.html',
  styleUrl: './preview-table.component.scss',
})
export class PreviewTableComponent {
  readonly preview = input.required<ImportPreview>();
  protected readonly rowHeight = rowHeight;
  protected readonly validCount = computed(() => this.preview().rows.length);
  protected readonly rows = computed<readonly PreviewRow[]>(() => {
    const { rows, invalidRows = [] } = this.preview();
    return invalidRows.length > 0 ? [...rows, ...invalidRows] : rows;
  });
  protected readonly tracks = computed(() =>
    this.preview()
      .columns.map(({ width = 10 }) => `minmax(${width}rem, ${width}fr)`)
      .join(' '),
  );
  /** The same for all rows: measured by its texts, each one would have columns of its own. */
  protected readonly leastWidth = computed(() =>
    this.preview().columns.reduce((sum, { width = 10 }) => sum + width, 0),
  );
  private readonly scroller = viewChild.required<ElementRef<HTMLElement>>('scroller');
  private readonly top = linkedSignal({ source: this.preview, computation: () => 0 });
  protected readonly drawn = computed(() => {
    const { from, to } = visibleRange({ top: this.top(), height: tallest }, rowHeight, this.rows().length);
    return this.rows()
      .slice(from, to)
      .map((row, place) => ({ row, number: from + place }));
  });

  protected readonly textOf = (row: PreviewRow, { key }: PreviewColumn): string => {
    const value = Object.hasOwn(row, key) ? row[key] : '';
    return typeof value === 'object' && value !== null ? JSON.stringify(value) : String(value ?? '');
  };

  protected follow(): void {
    this.top.set(this.scroller().nativeElement.scrollTop);
  }

  /** The first record that can't be imported can lie thousands of rows below. */
  protected showInvalid(): void {
    const scroller = this.scroller().nativeElement;
    scroller.scrollTop = this.validCount() * rowHeight;
    scroller.scrollIntoView({ block: 'nearest' });
  }
}
