import { Component, inject } from '@angular/core';
import { ActivatedRoute, RouterLink, RouterLinkActive, RouterOutlet } from '@angular/router';
import { PageComponent } from '../shared/pages/page.component';

@Component({
  selector: 'vtx-gallery',
  imports: [PageComponent, RouterLink, RouterLinkActive, RouterOutlet],
  template: `
    <vtx-page heading="Gallery" icon="fa-solid fa-shapes" subtitle="Every shared block in all its states">
      <nav class="nav nav-underline mb-3">
        @for (section of sections; track section) {
          <a class="nav-link" routerLinkActive="active" [routerLink]="['/gallery', section]">{{ section }}</a>
        }
      </nav>
      <router-outlet />
    </vtx-page>
  `,
})
export class GalleryComponent {
  protected readonly sections: readonly string[] = inject(ActivatedRoute).snapshot.data['sections'];
}
