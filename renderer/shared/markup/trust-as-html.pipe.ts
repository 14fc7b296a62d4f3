import { inject, Pipe, PipeTransform } from '@angular/core';
import { DomSanitizer, SafeHtml } from '@angular/platform-browser';
import { AuthService } from '../session/auth.service';
import { sanitiseMarkup } from './sanitise';

/** The one way to show markup: `[innerHTML]="text | trustAsHtml"`. Links in it work by themselves (`ContentLinks`). */
@Pipe({ name: 'trustAsHtml' })
export class TrustAsHtmlPipe implements PipeTransform {
  private readonly sanitizer = inject(DomSanitizer);
  private readonly auth = inject(AuthService);

  transform(markup: string | null | undefined): SafeHtml {
    return this.sanitizer.bypassSecurityTrustHtml(sanitiseMarkup(markup ?? '', this.auth.serverURL));
  }
}
