import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, contentChildren, Directive, inject, input, TemplateRef } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';

/** What stands in the sentence's place "{0}" of this number. */
@Directive({ selector: '[vtxPlace]' })
export class PlaceDirective {
  readonly vtxPlace = input.required<number>();
  readonly template = inject<TemplateRef<void>>(TemplateRef);
}

/** One translated text with bold names, links or the like in it, each where its language wants it. */
@Component({
  selector: 'vtx-sentence',
  imports: [NgTemplateOutlet, TranslocoPipe],
  template: `@for (part of parts(text() | transloco: values()); track $index) {
    @if (templates()[part]; as template) {
      <ng-container [ngTemplateOutlet]="template" />
    } @else {
      <ng-container>{{ part }}</ng-container>
    }
  }`,
  // A name that reads from right to left must not turn the words around it
  styles: `
    :host > ::ng-deep * {
      unicode-bidi: isolate;
    }
  `,
})
export class SentenceComponent {
  readonly text = input.required<string>();
  /** For the places that hold plain text. */
  readonly values = input<Record<string, unknown>>({});
  private readonly places = contentChildren(PlaceDirective);
  protected readonly templates = computed<Partial<Record<string, TemplateRef<void>>>>(() =>
    Object.fromEntries(this.places().map((place) => [`{${place.vtxPlace()}}`, place.template])),
  );

  protected parts(text: string): readonly string[] {
    return text.split(/(\{\d+\})/).filter((part) => part !== '');
  }
}

/** What a component imports for a sentence with more than text in it. */
export const sentence = [PlaceDirective, SentenceComponent] as const;
