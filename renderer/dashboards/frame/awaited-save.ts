import { computed, DestroyRef, inject, Injector, signal } from '@angular/core';
import { of, Subscription } from 'rxjs';
import { awaitedNames } from '../../shared/controls/select/awaited-names';
import { arrivalOf, arrived, type AwaitedValues, leftEarly, reasonIncomplete } from '../../shared/forms';
import { OpenSaves } from '../../shared/requests';
import { NotyService } from '../../shared/toasts';
import { marker } from '../../shared/translation/marker';
import { Translator } from '../../shared/translation/translator.service';

/**
 * A save that is asked for before all has come that belongs to the user's choices, such as a service whose name is still being looked
 * for: it is done once that is there, or told as not done.
 */
export class AwaitedSave {
  private readonly isWaiting = signal(false);
  /** It is waiting, or a rule is broken that nothing can mend which is still to come. */
  readonly rests = computed(() => this.isWaiting() || (this.isInvalid() && arrivalOf(this.awaited()) !== 'on its way'));
  private wait = Subscription.EMPTY;
  private readonly injector = inject(Injector);
  private readonly noty = inject(NotyService);
  private readonly openSaves = inject(OpenSaves);
  private readonly translator = inject(Translator);

  /** `brought`: by a choice, beside the names. */
  constructor(
    private readonly brought: () => readonly AwaitedValues[],
    private readonly isInvalid: () => boolean,
  ) {
    inject(DestroyRef).onDestroy(() => this.leave());
  }

  begin(save: () => void): void {
    for (const thing of this.awaited()) if (thing.failed?.()) thing.load?.();
    this.isWaiting.set(true);
    const arrival = arrivalOf(this.awaited());
    const arriving = arrival === 'there' ? of(arrival) : arrived(this.awaited, this.injector);
    this.wait = this.openSaves.hold(arriving).subscribe((reached) => {
      this.isWaiting.set(false);
      if (reached !== 'there') this.tell(reasonIncomplete());
      else if (this.isInvalid()) this.tell(marker('Not saved yet'));
      else save();
    });
  }

  /** Whoever leaves takes it for saved. What was still being looked for would be missing. */
  leave(): void {
    if (!this.isWaiting()) return;
    this.wait.unsubscribe();
    this.isWaiting.set(false);
    this.tell(leftEarly);
  }

  private readonly awaited = (): readonly AwaitedValues[] => [awaitedNames, ...this.brought()];

  private tell(reason: string): void {
    this.noty.genericError(this.translator.translate(reason));
  }
}
