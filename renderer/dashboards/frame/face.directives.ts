import { Directive, inject, input, TemplateRef } from '@angular/core';
import type { WidgetState } from './widget-state';

interface FrontContext<Shown> {
  $implicit: Shown;
}

/** What a widget shows once it has something: `<ng-template [vtxFront]="state" let-answer>`. */
@Directive({ selector: 'ng-template[vtxFront]' })
export class FrontFaceDirective<Shown, Config extends object> {
  readonly vtxFront = input.required<WidgetState<Shown, Config>>();
  readonly template = inject<TemplateRef<FrontContext<Shown>>>(TemplateRef);

  static ngTemplateContextGuard<Shown, Config extends object>(
    _directive: FrontFaceDirective<Shown, Config>,
    _context: unknown,
  ): _context is FrontContext<Shown> {
    return true;
  }
}

/** The fields of the settings face; form, messages and "Save" stand around them. */
@Directive({ selector: 'ng-template[vtxSettings]' })
export class SettingsFaceDirective {
  readonly template = inject<TemplateRef<unknown>>(TemplateRef);
}

/** A row above both faces, such as the controls of a list that turns its pages. */
@Directive({ selector: 'ng-template[vtxTools]' })
export class WidgetToolsDirective {
  readonly template = inject<TemplateRef<unknown>>(TemplateRef);
}
