import type { Option } from '../../shared/records';
import type {
  StatuspagegroupCategory,
  StatuspagegroupCollection,
  StatuspagegroupMembership,
  StatuspagegroupRecord,
} from './statuspagegroups.records';

type Part = StatuspagegroupCollection | StatuspagegroupCategory;

/** The chosen status pages of each cell. Cells go by ids: what was chosen stays right when the matrix gets another shape. */
export type StatuspageMatrix = Record<string, number[]>;

export const cellKey = (collection: Part, category: Part): string => `${Number(collection.id)}_${Number(category.id)}`;

const placeOf = ({ collection_id, category_id }: StatuspagegroupMembership): string =>
  `${Number(collection_id)}_${Number(category_id)}`;

const cellsOf = ({ statuspagegroup_collections, statuspagegroup_categories }: StatuspagegroupRecord) =>
  statuspagegroup_collections.flatMap((collection) =>
    statuspagegroup_categories.map((category) => ({ collection, category, key: cellKey(collection, category) })),
  );

function pagesIn(group: StatuspagegroupRecord, key: string): number[] {
  const memberships = group.statuspages_memberships ?? [];
  return memberships.filter((one) => placeOf(one) === key).map((one) => Number(one.statuspage_id));
}

const isOffered = (offered: readonly Option[], page: number): boolean =>
  offered.some(({ key }) => Number(key) === page);

/** What stands in each cell, as far as the user may place it. */
export const statuspageMatrix = (group: StatuspagegroupRecord, offered: readonly Option[]): StatuspageMatrix =>
  Object.fromEntries(
    cellsOf(group).map(({ key }) => [key, pagesIn(group, key).filter((page) => isOffered(offered, page))]),
  );

/**
 * The memberships to save, cell by cell. Pages that aren't offered to this user stay where they are; memberships of rows
 * and columns that are gone end here.
 */
export const membershipsOf = (
  group: StatuspagegroupRecord,
  offered: readonly Option[],
  matrix: Readonly<StatuspageMatrix>,
): StatuspagegroupMembership[] =>
  cellsOf(group).flatMap(({ collection, category, key }) => {
    const unseen = pagesIn(group, key).filter((page) => !isOffered(offered, page));
    return [...(matrix[key] ?? []), ...unseen].map((statuspage_id) => ({
      statuspagegroup_id: Number(group.id),
      collection_id: Number(collection.id),
      category_id: Number(category.id),
      statuspage_id,
    }));
  });
