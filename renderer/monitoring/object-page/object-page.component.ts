import { NgComponentOutlet } from '@angular/common';
import { Component, computed, effect, input, signal, Type } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { UnavailableDirective } from '../../shared/actions';
import { QueryHandlerCheckerComponent } from '../query-handler-checker.component';
import { BackButtonDirective } from '../../shared/history';
import { BrowserLoaderComponent, LoadedNoticeComponent } from '../../shared/loaders';
import { leaveOnRefusal } from '../../shared/pages/refusal';
import { ObjectModalsComponent } from './object-modals.component';
import type { ShownObjectPage } from './object-page-state';

/**
 * The page about one host or service, from data: its tabs, and the modals of its actions. The page's header stands inside
 * as `objectHeader`; what else stands inside comes below the tabs.
 */
@Component({
  selector: 'vtx-object-page',
  imports: [
    BackButtonDirective,
    BrowserLoaderComponent,
    LoadedNoticeComponent,
    NgComponentOutlet,
    ObjectModalsComponent,
    QueryHandlerCheckerComponent,
    TranslocoPipe,
    UnavailableDirective,
  ],
  templateUrl: './object-page.component.html',
  styleUrl: './object-page.component.scss',
})
export class ObjectPageComponent {
  readonly page = input.required<ShownObjectPage>();

  /** The selected tab's component; a tab can have to fetch it first. */
  protected readonly body = signal<{ key: string; component: Type<unknown> } | undefined>(undefined);
  protected readonly bodyInputs = computed(() => {
    const view = this.page().object.view();
    const tab = this.page().selectedTab();
    return view && tab ? tab.inputs(view, this.page().object.lastUpdated()) : {};
  });

  constructor() {
    leaveOnRefusal(() => this.page().failure());
    effect(() => {
      const tab = this.page().selectedTab();
      if (!tab) return;
      const show = (component: Type<unknown>): void => this.body.set({ key: tab.key, component });
      const component = tab.component();
      if (!(component instanceof Promise)) return show(component);
      void component.then((loaded) => this.page().selectedTab() === tab && show(loaded));
    });
  }
}
