import { Component, computed, inject, input } from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';
import { AuthService } from '../session/auth.service';
import { frameAddress, frameHeight } from './frame-address';

/**
 * A page of a Grafana server or any other site. It can neither lead the window elsewhere nor open
 * windows, and the host keeps key, files and permissions from it. The colour scheme keeps an
 * empty frame clear: in dark colours the browser would paint it white.
 */
@Component({
  selector: 'vtx-iframe',
  template: `
    <iframe
      class="d-block border-0 w-100"
      sandbox="allow-scripts allow-same-origin allow-forms allow-downloads"
      [src]="source()"
      [title]="address()"
      [style.block-size]="blockSize()"
      [style.color-scheme]="address() ? null : 'light'"
    ></iframe>
  `,
})
export class IframeComponent {
  readonly url = input<string | null>('');
  readonly height = input<string | number>('100vh');
  private readonly auth = inject(AuthService);
  private readonly sanitizer = inject(DomSanitizer);
  protected readonly address = computed(() => frameAddress(this.url(), this.auth.serverURL));
  protected readonly source = computed(() => this.sanitizer.bypassSecurityTrustResourceUrl(this.address()));
  protected readonly blockSize = computed(() => frameHeight(this.height()));
}
