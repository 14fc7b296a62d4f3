import type { Type } from '@angular/core';
import type { Observable } from 'rxjs';
import type { PermissionPath } from '../../shared/permissions/check-permission';
import type { ObjectView } from './object-view';

/**
 * One tab of an object's page. A server module adds its tab by an entry of this form. `Facts` is what the tab itself asks
 * the server for after each load of the object; a tab that has asked shows only when `when` accepts the answer.
 */
export interface BrowserTab<Facts = unknown> {
  /** Also the value of the address's `selectedTab`. */
  key: string;
  label: string;
  /** Stands in place of the label once the tab has asked. */
  labelOf?(facts: Facts): string;
  icon?: string;
  /** Stands in its place once the tab has asked. */
  iconOf?(facts: Facts): string;
  /** A colour of the theme for the tab's button. */
  colour?(facts: Facts): 'success' | 'warning' | 'danger';
  /** The server module that brings the tab. */
  module?: string;
  permission?: PermissionPath;
  /** Whether its button is there. Without it, a tab that asks nothing has no content for this object either. */
  when?(view: ObjectView, facts: Facts | undefined): boolean;
  /** Asked in the background: a refusal only leaves the tab away. */
  load?: (view: ObjectView) => Observable<Facts>;
  component: () => Type<unknown> | Promise<Type<unknown>>;
  inputs: (view: ObjectView, lastUpdated: Date) => Record<string, unknown>;
}

export interface ShownTab {
  key: string;
  label: string;
  icon: string;
  colour: string;
}

export interface TabRights {
  may: (permission: PermissionPath) => boolean;
  modules: readonly string[];
}

export const hasBody = ({ load, when }: BrowserTab, view: ObjectView): boolean =>
  load !== undefined || (when?.(view, undefined) ?? true);

/** The user may see it, and the server has what it shows. */
const isOpenTo = ({ module, permission }: BrowserTab, { may, modules }: TabRights): boolean =>
  (!module || modules.includes(module)) && (!permission || may(permission));

export function shownTabs(
  tabs: readonly BrowserTab[],
  view: ObjectView,
  facts: Readonly<Record<string, unknown>>,
  rights: TabRights,
): ShownTab[] {
  return tabs
    .filter(
      (tab) =>
        isOpenTo(tab, rights) &&
        (!tab.load || facts[tab.key] !== undefined) &&
        (tab.when?.(view, facts[tab.key]) ?? true),
    )
    .map((tab) => ({
      key: tab.key,
      label: tab.labelOf?.(facts[tab.key]) ?? tab.label,
      icon: tab.iconOf?.(facts[tab.key]) ?? tab.icon ?? '',
      colour: tab.colour?.(facts[tab.key]) ?? '',
    }));
}
