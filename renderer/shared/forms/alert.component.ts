import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, input, TemplateRef } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { marker } from '../translation/marker';
import { iconClasses, IconName } from '../records/icon-classes';

/** A box with a symbol, a headline and a text, for what a screen has to say about itself. */
@Component({
  selector: 'vtx-alert',
  imports: [NgTemplateOutlet, TranslocoPipe],
  templateUrl: './alert.component.html',
  styleUrl: './alert.component.scss',
})
export class AlertComponent {
  readonly color = input('primary');
  readonly baseIcon = input('circle');
  readonly icon = input<IconName>('exclamation-triangle');
  readonly iconClass = input('text-white');
  readonly errorHeadline = input<string>(marker('Error'));
  readonly errorText = input<string>(marker('An error occurred'));
  readonly contentTemplate = input<TemplateRef<unknown>>();
  readonly buttonTemplate = input<TemplateRef<unknown>>();
  protected readonly symbol = computed(() => `${iconClasses(this.icon())} ${this.iconClass()}`);
  protected readonly context = computed(() => ({ $implicit: this.color(), color: this.color() }));
}
