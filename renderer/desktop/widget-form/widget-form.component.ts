import { CdkDrag, CdkDragDrop, CdkDropList, moveItemInArray } from '@angular/cdk/drag-drop';
import { afterNextRender, Component, inject, Injector, input, model } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { RouterLink } from '@angular/router';
import { TranslocoPipe } from '@jsverse/transloco';
import type { CustomWidget, WidgetFilter, WidgetTile } from '../../../src/bridge/records';
import { RegexHelperTooltipComponent } from '../../shared/clipboard';
import { HumanTimeComponent, TagsComponent } from '../../shared/controls';
import { FieldComponent } from '../../shared/forms';
import { sentence } from '../../shared/translation/sentence.component';
import { WidgetFlagComponent } from './flag.component';
import { buttonClassOf, filterGroups } from './widget-fields';

/** The fields of a status widget. */
@Component({
  selector: 'vtx-widget-form',
  imports: [
    CdkDrag,
    CdkDropList,
    FieldComponent,
    FormsModule,
    HumanTimeComponent,
    RegexHelperTooltipComponent,
    RouterLink,
    sentence,
    TagsComponent,
    TranslocoPipe,
    WidgetFlagComponent,
  ],
  templateUrl: './widget-form.component.html',
  styleUrl: './widget-form.component.scss',
})
export class WidgetFormComponent {
  readonly widget = model.required<CustomWidget>();
  /** The profile's, in seconds. */
  readonly pollInterval = input<number>();
  private readonly injector = inject(Injector);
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

  /** By the tile and not by its place on the page: a key that is held can come again before that shows the last move. */
  protected moveByKey(tile: WidgetTile, places: number, { target }: Event): void {
    const tiles = this.widget().widgetFilterSortItems;
    const from = tiles.indexOf(tile);
    const to = from + places;
    if (to < 0 || to >= tiles.length) return;
    this.moveTile(from, to);
    // An element that moves within the page loses the focus
    afterNextRender(() => (target as HTMLElement).focus(), { injector: this.injector });
  }

  private moveTile(from: number, to: number): void {
    this.widget.update((widget) => {
      const widgetFilterSortItems = [...widget.widgetFilterSortItems];
      moveItemInArray(widgetFilterSortItems, from, to);
      return { ...widget, widgetFilterSortItems };
    });
  }
}
