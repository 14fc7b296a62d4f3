import { CdkConnectedOverlay } from '@angular/cdk/overlay';
import { TranslocoPipe } from '@jsverse/transloco';
import { OptionsListComponent } from './options-list.component';

/** What the template of the four selects uses. */
export const selectParts = [CdkConnectedOverlay, OptionsListComponent, TranslocoPipe];
