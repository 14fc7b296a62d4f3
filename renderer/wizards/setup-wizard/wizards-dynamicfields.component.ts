import { booleanAttribute, Component, computed, input, model, signal } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { TagsComponent } from '../../shared/controls';
import { FormErrorDirective, FormFeedbackComponent } from '../../shared/forms';
import { NoRecordsComponent } from '../../shared/lists';
import { onceReleased } from '../../shared/platform/once-released';
import type { FieldErrors } from '../../shared/requests';
import type { ServiceEntry } from '../wizards.records';
import { chosenServices, detectColor, hasName, withArgument, withTicks } from './service-entries';

let lists = 0;

/** Services to choose from, each with the arguments of its check. What belongs above the list goes inside. */
@Component({
  selector: 'vtx-wizards-dynamicfields',
  imports: [FormErrorDirective, FormFeedbackComponent, NoRecordsComponent, TagsComponent, TranslocoPipe],
  templateUrl: './wizards-dynamicfields.component.html',
  styleUrl: './wizards-dynamicfields.component.scss',
  host: { '(keydown.enter)': 'keepForm($event)' },
})
export class WizardsDynamicfieldsComponent {
  /** Translated. */
  readonly title = input.required<string>();
  /** The title shows that the server refused this member. */
  readonly titleErrorField = input('');
  readonly errorField = input('services');
  readonly errors = input<FieldErrors | null>(null);
  /** English. */
  readonly filterLabel = input.required<string>();
  /** The first argument says what the service is about, and isn't the user's to change. */
  readonly firstIsFixed = input(false, { transform: booleanAttribute });
  readonly post = model<readonly ServiceEntry[]>([]);
  readonly searchedTags = model<readonly string[]>([]);
  protected readonly id = `wizard-services-${++lists}`;
  /** What stands in the filter's field becomes a tag when the field is left, also by "Next": it has to show before. */
  protected readonly typed = signal('');
  private readonly filter = computed(() => {
    const typed = this.typed().trim();
    return typed === '' ? this.searchedTags() : [...this.searchedTags(), typed];
  });
  protected readonly checked = signal(false);
  protected readonly isRefused = computed(() => Object.hasOwn(this.errors() ?? {}, this.titleErrorField()));
  protected readonly shown = computed(() =>
    this.post()
      .map((entry, position) => ({ entry, position }))
      .filter(({ entry }) => hasName(this.filter(), entry.name)),
  );
  protected readonly chosen = computed(() => chosenServices(this.post(), this.filter()).length);
  protected readonly detectColor = detectColor;

  /** Enter ends a filter or a threshold here: it must not send the form, and create the services. Buttons need it. */
  protected keepForm(event: Event): void {
    if (event.target instanceof HTMLInputElement) event.preventDefault();
  }

  /** With the press on "Next" the whole list would come back, and push the button away before it is released. */
  protected endFilter(): void {
    onceReleased(() => this.typed.set(''));
  }

  protected search(tags: readonly string[]): void {
    this.typed.set('');
    this.searchedTags.set(tags);
  }

  protected toggleCheck(ticked: boolean): void {
    this.checked.set(ticked);
    this.post.update((entries) => withTicks(entries, this.searchedTags(), ticked));
  }

  protected tick(position: number, createService: boolean): void {
    this.replace(position, (entry) => ({ ...entry, createService }));
  }

  protected enter(position: number, argument: number, value: string): void {
    this.replace(position, (entry) => withArgument(entry, argument, value));
  }

  private replace(position: number, change: (entry: ServiceEntry) => ServiceEntry): void {
    this.post.update((entries) => entries.map((entry, index) => (index === position ? change(entry) : entry)));
  }
}
