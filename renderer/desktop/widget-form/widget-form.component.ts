import { CdkDrag, CdkDragDrop, CdkDropList, moveItemInArray } from '@angular/cdk/drag-drop';
import { Component, input, model, output } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { RouterLink } from '@angular/router';
import { TranslocoPipe } from '@jsverse/transloco';
import type { CustomWidget, WidgetFilter } from '../../../src/bridge/records';
import { BackButtonDirective } from '../../shared/history';
import { PageComponent } from '../../shared/pages/page.component';
import { WidgetFlagComponent } from './flag.component';
import { buttonClassOf, filterGroups } from './widget-fields';
import { WidgetPreviewComponent } from './widget-preview.component';

/** The page on which a status widget is made or changed. It works on a record of its own until it is saved. */
@Component({
  selector: 'vtx-widget-form',
  imports: [
    BackButtonDirective,
    CdkDrag,
    CdkDropList,
    FormsModule,
    PageComponent,
    RouterLink,
    TranslocoPipe,
    WidgetFlagComponent,
    WidgetPreviewComponent,
  ],
  templateUrl: './widget-form.component.html',
  styleUrl: './widget-form.component.scss',
})
export class WidgetFormComponent {
  readonly heading = input.required<string>();
  readonly widget = model.required<CustomWidget>();
  /** The profile's, in seconds. */
  readonly pollInterval = input<number>();
  readonly saved = output<void>();
  protected readonly groups = filterGroups;
  protected readonly buttonClassOf = buttonClassOf;

  protected rename(name: string): void {
    this.widget.update((widget) => ({ ...widget, name }));
  }

  protected change<Key extends keyof WidgetFilter>(key: Key, value: WidgetFilter[Key]): void {
    this.widget.update((widget) => ({ ...widget, widgetFilter: { ...widget.widgetFilter, [key]: value } }));
  }

  protected drop({ previousIndex, currentIndex }: CdkDragDrop<unknown>): void {
    this.moveTile(previousIndex, currentIndex);
  }

  protected moveTile(from: number, to: number): void {
    if (to < 0 || to >= this.widget().widgetFilterSortItems.length) return;
    this.widget.update((widget) => {
      const widgetFilterSortItems = [...widget.widgetFilterSortItems];
      moveItemInArray(widgetFilterSortItems, from, to);
      return { ...widget, widgetFilterSortItems };
    });
  }
}
