import { Component } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslocoPipe } from '@jsverse/transloco';
import { ModalComponent } from '../overlays';
import { marker } from '../translation/marker';

/** A button that explains where users find their API key. */
@Component({
  selector: 'vtx-apikey-doc-modal',
  imports: [ModalComponent, RouterLink, TranslocoPipe],
  template: `
    <button type="button" class="btn btn-link p-0 align-baseline" data-beside-field (click)="modal.open()">
      {{ 'Click here for help' | transloco }}
    </button>
    <vtx-modal
      #modal
      modalId="apiKeyUserDocsModal"
      icon="fa-solid fa-key"
      size="lg"
      [heading]="'API Keys Overview' | transloco"
    >
      <ng-template #body>
        <p>{{ 'Click on your name in the top left corner to edit your profile.' | transloco }}</p>
        <img class="d-block mx-auto mw-100 mb-4" src="./assets/images/docs/apikey/edit_profile.png" alt="" />
        <p>{{ createText | transloco }}</p>
        <img class="d-block mx-auto mw-100" src="./assets/images/docs/apikey/create_api_key.png" alt="" />
      </ng-template>
      <ng-template #footer>
        <a class="btn btn-primary" routerLink="/profile/edit" (click)="modal.close()">
          {{ 'Open Profile' | transloco }}
        </a>
        <button type="button" class="btn btn-default" (click)="modal.close()">{{ 'Close' | transloco }}</button>
      </ng-template>
    </vtx-modal>
  `,
})
export class ApikeyDocModalComponent {
  protected readonly createText = marker(
    'At the bottom of the page, you can find the "API Keys" section. Click on "Create new API key"',
  );
}
