import { Component, input } from '@angular/core';
import { SkeletonComponent } from './skeleton.component';

// Placeholders in the shape of what will come. Screens show them until their first answer is there.

@Component({
  selector: 'vtx-table-loader',
  imports: [SkeletonComponent],
  template: `
    <table class="table table-bordered table-striped mb-0" aria-busy="true">
      <thead>
        <tr>
          @for (width of widths; track width) {
            <th><vtx-skeleton [width]="width" /></th>
          }
        </tr>
      </thead>
      <tbody>
        @for (row of [1, 2, 3]; track row) {
          <tr>
            @for (width of widths; track width) {
              <td><vtx-skeleton [width]="width" /></td>
            }
          </tr>
        }
      </tbody>
    </table>
  `,
})
export class TableLoaderComponent {
  protected readonly widths = ['15rem', '5rem', '10rem', '7rem'];
}

@Component({
  selector: 'vtx-block-loader',
  imports: [SkeletonComponent],
  template: `<vtx-skeleton [height]="height()" />`,
})
export class BlockLoaderComponent {
  readonly height = input('8rem');
}

@Component({
  selector: 'vtx-browser-menu-loader',
  imports: [SkeletonComponent],
  template: `
    <div class="row" aria-busy="true">
      <div class="col-6"><vtx-skeleton height="2rem" /></div>
      <div class="col-6 d-flex justify-content-end gap-2">
        @for (square of [1, 2, 3, 4, 5]; track square) {
          <vtx-skeleton width="2rem" height="2rem" />
        }
        <vtx-skeleton width="4rem" height="2rem" />
      </div>
    </div>
  `,
})
export class BrowserMenuLoaderComponent {}

@Component({
  selector: 'vtx-browser-loader',
  imports: [SkeletonComponent],
  template: `
    <div class="row g-3" aria-busy="true">
      <div class="col-12"><vtx-skeleton height="2rem" /></div>
      <div class="col-6 col-md-7 col-lg-9"><vtx-skeleton height="30rem" /></div>
      <div class="col-6 col-md-5 col-lg-3"><vtx-skeleton height="30rem" /></div>
      <div class="col-12"><vtx-skeleton height="15rem" /></div>
    </div>
  `,
})
export class BrowserLoaderComponent {}

@Component({
  selector: 'vtx-chart-loader',
  template: `
    <div class="chart" role="status" aria-busy="true">
      @for (mask of [1, 2, 3, 4, 5]; track mask) {
        <span class="mask"></span>
      }
    </div>
  `,
  styleUrl: './chart-loader.component.scss',
})
export class ChartLoaderComponent {}

@Component({
  selector: 'vtx-toaster-loader',
  imports: [SkeletonComponent],
  template: `
    <table class="table table-sm table-bordered table-striped mb-0" aria-busy="true">
      <tbody>
        @for (row of rows; track $index) {
          <tr>
            <td><vtx-skeleton [width]="row[0]" /></td>
            <td><vtx-skeleton [width]="row[1]" /></td>
          </tr>
        }
      </tbody>
    </table>
  `,
})
export class ToasterLoaderComponent {
  protected readonly rows = [
    ['100%', '10rem'],
    ['7rem', '5rem'],
    ['10rem', '10rem'],
    ['8rem', '4rem'],
  ] as const;
}
