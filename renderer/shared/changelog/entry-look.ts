import { iconClasses } from '../records/icon-classes';
import type { ChangelogEntry } from './changelog.records';

const looks: Readonly<Record<string, { icon: string; className: string }>> = {
  add: { icon: 'plus', className: 'bg-success' },
  edit: { icon: 'pencil', className: 'bg-warning' },
  copy: { icon: 'copy', className: 'bg-primary' },
  delete: { icon: 'trash', className: 'bg-danger' },
  activate: { icon: 'plug-circle-check', className: 'bg-success' },
  deactivate: { icon: 'plug-circle-xmark', className: 'bg-danger' },
  export: { icon: 'upload', className: 'bg-info' },
  import: { icon: 'download', className: 'bg-info' },
  synchronization: { icon: 'arrows-rotate', className: 'bg-info' },
};

/** Colour and sign of an action as the server names them, else our own. */
export function entryLook({ action, faIcon, color }: ChangelogEntry): { icon: string; className: string } {
  const known = looks[action] ?? { icon: 'circle', className: 'bg-secondary' };
  return { icon: iconClasses(faIcon || known.icon), className: color || known.className };
}

/** The page of the changed object, if it has one here and still exists. */
export function entryRoute({ ngState, recordExists, routerLink }: ChangelogEntry): string | undefined {
  if (!ngState || !recordExists) return undefined;
  const path = typeof routerLink === 'string' ? routerLink : routerLink?.join('/');
  const route = `/${path ?? ''}`.replace(/\/{2,}/g, '/');
  return /^\/[\w/-]+$/.test(route) ? route : undefined;
}

export const isGone = ({ action, ngState, recordExists }: ChangelogEntry): boolean =>
  action === 'delete' || Boolean(ngState && !recordExists);
