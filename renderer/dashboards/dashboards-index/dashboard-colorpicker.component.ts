import { CdkMenu, CdkMenuItem, CdkMenuTrigger } from '@angular/cdk/menu';
import { Component, input, output } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';

/** The looks of a card's head, as the style sheet of the widgets has them. */
export const widgetColours = [
  'widget-statusRed',
  'widget-statusGreen',
  'widget-statusYellow',
  'widget-statusGrey',
  'widget-default',
  'widget-white',
  'widget-black',
  'widget-anthracite',
  'widget-colorbomb',
  'widget-colorbomb2',
  'widget-aqua',
  'widget-ocean',
  'widget-purple',
  'widget-hacktober',
  'widget-orange',
  'widget-blue',
] as const;

@Component({
  selector: 'vtx-dashboard-colorpicker',
  imports: [CdkMenu, CdkMenuItem, CdkMenuTrigger, TranslocoPipe],
  template: `
    <button
      type="button"
      class="btn btn-sm btn-ghost"
      [title]="'Color' | transloco"
      [attr.aria-label]="'Color' | transloco"
      [cdkMenuTriggerFor]="menu"
    >
      <i class="fa-solid fa-palette" aria-hidden="true"></i>
    </button>
    <ng-template #menu>
      <div class="vtx-menu colours" cdkMenu>
        @for (colour of colorsClasses(); track colour) {
          <button
            type="button"
            cdkMenuItem
            [class]="colour"
            [title]="colour.replace('widget-', '')"
            [attr.aria-label]="colour.replace('widget-', '')"
            (cdkMenuItemTriggered)="selectColor(colour)"
          ></button>
        }
      </div>
    </ng-template>
  `,
  styleUrl: './dashboard-colorpicker.component.scss',
})
export class DashboardColorpickerComponent {
  readonly colorsClasses = input<readonly string[]>(widgetColours);
  readonly selectedColor = output<string>();

  selectColor(name: string): void {
    this.selectedColor.emit(name);
  }
}
