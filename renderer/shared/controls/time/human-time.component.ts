import { Component, computed, inject, input, numberAttribute } from '@angular/core';
import { Translator } from '../../translation/translator.service';
import { humanTime } from './human-time';

/** A number of seconds in words. */
@Component({ selector: 'vtx-human-time', template: `{{ text() }}` })
export class HumanTimeComponent {
  readonly seconds = input(0, { transform: numberAttribute });
  private readonly translator = inject(Translator);
  protected readonly text = computed(() =>
    humanTime(this.seconds(), (text, values) => this.translator.translate(text, values)),
  );
}
