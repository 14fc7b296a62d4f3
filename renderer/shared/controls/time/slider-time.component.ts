import {
  booleanAttribute,
  Component,
  computed,
  inject,
  input,
  linkedSignal,
  numberAttribute,
  output,
} from '@angular/core';
import { Translator } from '../../translation/translator.service';
import { sliderTime, TimeUnit } from './human-time';

/** A form binding hands every control its limits, also when it has none. */
const numberOr =
  (fallback: number) =>
  (value: unknown): number =>
    numberAttribute(value, fallback);

/** A time on a slider, with its value in words. `change` comes at the end of a drag: that is when screens save. */
@Component({
  selector: 'vtx-slider-time',
  templateUrl: './slider-time.component.html',
  styleUrl: './slider-time.component.scss',
  host: { '[attr.id]': 'null' },
})
export class SliderTimeComponent {
  readonly id = input<string>();
  readonly name = input<string>();
  readonly unit = input<TimeUnit>('seconds');
  readonly size = input('normal');
  readonly label = input('');
  readonly min = input(0, { transform: numberOr(0) });
  readonly max = input(900, { transform: numberOr(900) });
  readonly step = input(10, { transform: numberAttribute });
  readonly disabled = input(false, { transform: booleanAttribute });
  readonly value = input<number | null>();
  readonly valueChange = output<number>();
  protected readonly position = linkedSignal(() => Number(this.value() ?? 0));
  private readonly translator = inject(Translator);
  protected readonly text = computed(() =>
    sliderTime(this.position(), this.unit(), (text, values) => this.translator.translate(text, values)),
  );

  protected move(field: HTMLInputElement): void {
    this.position.set(parseInt(field.value, 10));
    this.valueChange.emit(this.position());
  }
}
