import { NgComponentOutlet } from '@angular/common';
import { Component, computed, effect, signal, Type } from '@angular/core';
import { AlertComponent } from '../../shared/forms';
import { BaseWidgetComponent } from './base-widget.component';
import { widgetRegistry } from './widget-registry';

/** Places the component of a widget's type. */
@Component({
  selector: 'vtx-widget-container',
  imports: [AlertComponent, NgComponentOutlet],
  template: `
    @if (component(); as component) {
      <ng-container [ngComponentOutlet]="component" [ngComponentOutletInputs]="inputs()" />
    } @else if (isUnknown()) {
      <vtx-alert
        color="warning"
        errorHeadline="Unknown widget"
        errorText="This client can't show this type of widget."
      />
    }
  `,
})
export class WidgetContainerComponent extends BaseWidgetComponent {
  protected readonly component = signal<Type<BaseWidgetComponent> | undefined>(undefined);
  protected readonly isUnknown = signal(false);
  protected readonly inputs = computed(() => ({ widgetInput: this.widgetInput(), isReadonly: this.isReadonly() }));

  constructor() {
    super();
    const type = computed(() => this.widgetInput().type_id);
    effect(() => {
      const load = widgetRegistry.get(type());
      this.isUnknown.set(!load);
      load?.().then(
        (component) => this.component.set(component),
        (failure: unknown) => {
          console.error('The code of a widget could not be fetched', failure);
          this.isUnknown.set(true);
        },
      );
    });
  }
}
