import { ApplicationRef, Component, ElementRef, inject, viewChild } from '@angular/core';
import { of } from 'rxjs';
import { AcknowledgementIconComponent, DowntimeIconComponent } from '../monitoring/hover-details';
import {
  Action,
  Column,
  ListAnswer,
  ListPageComponent,
  listProviders,
  ListState,
  RowAction,
  RowTemplateDirective,
} from '../shared/lists';
import { HoststatusSimpleIconComponent } from '../monitoring/states';
import { TableByHand } from './benchmark-by-hand';
import { BenchmarkRow, benchmarkRows, refreshed } from './benchmark-rows';

interface Answer extends ListAnswer {
  rows: BenchmarkRow[];
}

export interface BenchmarkResult {
  rows: number;
  newPage: { list: number; byHand: number };
  refresh: { list: number; byHand: number };
}

const rounds = 15;
/** The lower quartile: whatever else the machine does only ever adds time. */
const typical = (times: number[]): number =>
  times.sort((first, second) => first - second)[Math.floor(times.length / 4)]!;

/** Measures the list engine against a table made by hand; `npm run benchmark` opens it and reads the figures. */
@Component({
  selector: 'vtx-benchmark-section',
  imports: [
    AcknowledgementIconComponent,
    DowntimeIconComponent,
    HoststatusSimpleIconComponent,
    ListPageComponent,
    RowTemplateDirective,
  ],
  providers: [listProviders],
  templateUrl: './benchmark.section.html',
  styles: `
    .measured {
      block-size: 700px;
      overflow: auto;
    }
  `,
})
export class BenchmarkSection {
  private answer: Answer = { rows: [] };
  protected readonly list = new ListState({
    parameters: () => ({ scroll: true, page: 1, sort: 'Hosts.name', direction: 'asc' as const }),
    load: () => of(this.answer),
    rows: ({ rows }) => rows,
    rowId: ({ id }) => id,
  });
  protected readonly columns: Column[] = [
    ...['State', 'Acknowledged', 'Downtime', 'Notifications', 'Shared', 'Passive', 'Priority'].map((heading) => ({
      key: heading,
      heading,
      icon: 'fa-solid fa-circle',
      width: 2.5,
    })),
    ...['Name', 'Description', 'Address', 'Changed', 'Checked', 'Output', 'Instance', 'Services', 'Notes', 'Type'].map(
      (heading) => ({ key: heading, heading, sort: heading, width: 8, grow: 1 }),
    ),
  ];
  protected readonly massActions: Action[] = [{ label: 'Delete selected', icon: 'fa-solid fa-trash' }];
  protected readonly rowActions: RowAction<BenchmarkRow>[] = [{ label: 'Copy', icon: 'fa-solid fa-copy' }];
  private readonly application = inject(ApplicationRef);
  private readonly byHandHost = viewChild.required<ElementRef<HTMLElement>>('byHand');

  constructor() {
    Object.assign(window, { runBenchmark: (rows: number) => this.run(rows) });
  }

  private run(count: number): BenchmarkResult {
    const table = new TableByHand(this.byHandHost().nativeElement);
    const show = (rows: BenchmarkRow[]): void => {
      this.answer = { rows };
      this.list.load();
      this.application.tick();
    };
    const list = this.measureRounds(count, 'list', show, show);
    const byHand = this.measureRounds(
      count,
      'by-hand',
      (rows) => table.show(rows),
      (rows) => table.refresh(rows),
    );
    return {
      rows: count,
      newPage: { list: list.newPage, byHand: byHand.newPage },
      refresh: { list: list.refresh, byHand: byHand.refresh },
    };
  }

  /** Only the measured table is on the page: the other one's layout is none of its business. */
  private measureRounds(
    count: number,
    shown: string,
    show: (rows: BenchmarkRow[]) => void,
    refresh: (rows: BenchmarkRow[]) => void,
  ): { newPage: number; refresh: number } {
    for (const table of document.querySelectorAll<HTMLElement>('.measured')) table.hidden = table.id !== shown;
    const times = { newPage: [] as number[], refresh: [] as number[] };
    // The first rounds only warm up: the client runs all day
    for (let round = -rounds; round < rounds; round++) {
      const rows = benchmarkRows(count, Math.abs(round % 2) * count);
      const newPage = this.measure(() => show(rows));
      const refreshTime = this.measure(() => refresh(refreshed(rows)));
      if (round < 0) continue;
      times.newPage.push(newPage);
      times.refresh.push(refreshTime);
    }
    return { newPage: typical(times.newPage), refresh: typical(times.refresh) };
  }

  /** Scripting, style and layout. */
  private measure(change: () => void): number {
    const start = performance.now();
    change();
    document.body.getBoundingClientRect();
    return performance.now() - start;
  }
}
