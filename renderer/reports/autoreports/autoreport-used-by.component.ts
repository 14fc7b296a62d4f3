import { Component, inject, input } from '@angular/core';
import { map } from 'rxjs';
import { AutoreportsService } from './autoreports.service';
import { UsingReportsComponent } from './using-reports.component';

@Component({
  selector: 'vtx-autoreport-host-used-by',
  imports: [UsingReportsComponent],
  template: `<vtx-using-reports heading="Host used by" one="Host" fallback="/hosts/index" [usedBy]="load" />`,
})
export class AutoreportHostUsedByComponent {
  readonly id = input.required<string>();
  private readonly autoreports = inject(AutoreportsService);
  protected readonly load = () =>
    this.autoreports
      .hostUsedByAutoreport(this.id())
      .pipe(map(({ host, autoreports }) => ({ name: host.name, autoreports })));
}

@Component({
  selector: 'vtx-autoreport-service-used-by',
  imports: [UsingReportsComponent],
  template: `<vtx-using-reports heading="Service used by" one="Service" fallback="/services/index" [usedBy]="load" />`,
})
export class AutoreportServiceUsedByComponent {
  readonly id = input.required<string>();
  private readonly autoreports = inject(AutoreportsService);
  protected readonly load = () =>
    this.autoreports.serviceUsedByAutoreport(this.id()).pipe(
      map(({ service, autoreports }) => ({
        name: `${service.host?.name ?? ''}/${service.servicename}`,
        autoreports,
      })),
    );
}
