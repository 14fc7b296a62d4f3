import { Component, ElementRef, input, model, viewChild } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';

/** Free texts as chips: Enter, a comma or leaving the field adds what was typed. */
@Component({
  selector: 'vtx-tags',
  imports: [TranslocoPipe],
  template: `
    @for (tag of value(); track tag) {
      <span class="chip">
        {{ tag }}
        @if (!disabled()) {
          <button type="button" [attr.aria-label]="'Delete' | transloco" (click)="remove(tag)">
            <i class="fa-solid fa-xmark" aria-hidden="true"></i>
          </button>
        }
      </span>
    }
    <input
      #entry
      type="text"
      [id]="id()"
      [disabled]="disabled()"
      [placeholder]="value().length > 0 ? '' : placeholder()"
      (keydown)="onKey($event)"
      (blur)="add()"
    />
  `,
  styleUrl: './tags.component.scss',
  host: { class: 'form-control', '[attr.id]': 'null', '(click)': 'entry().nativeElement.focus()' },
})
export class TagsComponent {
  readonly id = input('');
  readonly value = model<readonly string[]>([]);
  readonly placeholder = input('');
  readonly disabled = input(false);
  protected readonly entry = viewChild.required<ElementRef<HTMLInputElement>>('entry');

  protected onKey(event: KeyboardEvent): void {
    const { value } = event.target as HTMLInputElement;
    if ((event.key === 'Enter' && value.trim() !== '') || event.key === ',') {
      event.preventDefault();
      this.add();
    }
    const last = this.value().at(-1);
    if (event.key === 'Backspace' && value === '' && last !== undefined) this.remove(last);
  }

  protected add(): void {
    const input = this.entry().nativeElement;
    const typed = input.value
      .split(',')
      .map((tag) => tag.trim())
      .filter((tag) => tag !== '');
    input.value = '';
    if (typed.length > 0) this.value.update((tags) => [...new Set([...tags, ...typed])]);
  }

  protected remove(tag: string): void {
    this.value.update((tags) => tags.filter((other) => other !== tag));
  }
}
