import type { PermissionPath } from '../permissions/check-permission';
import { valuesOf } from '../records';
import type { UsingObject, UsingObjects } from './used-by.records';

/** One kind of objects that can use another one. */
export interface UsedBySection<Row extends UsingObject = UsingObject> {
  /** The list in the answer. */
  key: string;
  label: string;
  icon: string;
  /** The server module that brings these objects. */
  module?: string;
  /** The page of one of them takes its id behind this; without it the names lead nowhere. */
  route?: string;
  permission?: PermissionPath;
  text?: (row: Row) => string;
  /** What a row says besides its name. */
  detail?: (row: Row) => string;
}

export interface FilledSection {
  section: UsedBySection;
  rows: readonly UsingObject[];
}

/** The sections that have something to show, in their order. */
export const filledSections = (
  sections: readonly UsedBySection[],
  objects: UsingObjects,
  modules: readonly string[],
): FilledSection[] =>
  sections
    .filter(({ module }) => !module || modules.includes(module))
    // The server begins the names of its lists with a capital or not, from controller to controller
    .map((section) => ({ section, rows: valuesOf(objects[section.key] ?? objects[section.key.toLowerCase()]) }))
    .filter(({ rows }) => rows.length > 0);
