import { Directive, inject, input } from '@angular/core';
import { HistoryService, Route } from './history.service';

/** "Back" and "Cancel": `<button vtxBackButton [fallbackUrl]="['/hosts/index']">`. */
@Directive({ selector: '[vtxBackButton]', host: { '(click)': 'history.navigateWithFallback(fallbackUrl())' } })
export class BackButtonDirective {
  readonly fallbackUrl = input<Route>([]);
  protected readonly history = inject(HistoryService);
}
