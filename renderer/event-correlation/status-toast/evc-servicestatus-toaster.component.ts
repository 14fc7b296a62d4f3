import { Component, computed, inject } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { HoststatusIconComponent, ServicestatusIconComponent } from '../../monitoring/states';
import { LabelLinkComponent } from '../../shared/actions';
import { ToasterLoaderComponent } from '../../shared/loaders';
import { TrustAsHtmlPipe } from '../../shared/markup';
import { DetailsToastComponent } from '../../shared/overlays';
import { isFlagSet } from '../../shared/records';
import { marker } from '../../shared/translation/marker';
import { sentence } from '../../shared/translation/sentence.component';
import { EvcServicestatusToasterService } from './evc-servicestatus-toaster.service';

/** The state of a service and of its host, for whoever points at it in a correlation. */
@Component({
  selector: 'vtx-evc-servicestatus-toaster',
  imports: [
    DetailsToastComponent,
    HoststatusIconComponent,
    LabelLinkComponent,
    sentence,
    ServicestatusIconComponent,
    ToasterLoaderComponent,
    TranslocoPipe,
    TrustAsHtmlPipe,
  ],
  templateUrl: './evc-servicestatus-toaster.component.html',
  styleUrl: './evc-servicestatus-toaster.component.scss',
})
export class EvcServicestatusToasterComponent {
  protected readonly isFlagSet = isFlagSet;
  protected readonly details = inject(EvcServicestatusToasterService).details;
  /** The correlation counts a soft problem as none. */
  protected readonly isStillOk = computed(() => {
    const answer = this.details.value();
    const status = answer?.servicestatus;
    return answer?.considerStateType === true && !status?.isHardstate && Number(status?.currentState) > 0;
  });
  protected readonly times = computed(() => {
    const status = this.details.value()?.servicestatus;
    return [
      { label: marker('Last check'), time: status?.lastCheck },
      { label: marker('Next check'), time: status?.nextCheck },
      { label: marker('Last state change'), time: status?.last_state_change },
    ];
  });
}
