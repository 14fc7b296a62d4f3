import { Component, computed, inject, input, numberAttribute } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslocoService } from '@jsverse/transloco';
import { humanTime } from './human-time';

/** A number of seconds in words. */
@Component({ selector: 'vtx-human-time', template: `{{ text() }}` })
export class HumanTimeComponent {
  readonly seconds = input(0, { transform: numberAttribute });
  private readonly transloco = inject(TranslocoService);
  private readonly language = toSignal(this.transloco.langChanges$);
  protected readonly text = computed(() => {
    this.language();
    return humanTime(this.seconds(), (text) => this.transloco.translate(text));
  });
}
