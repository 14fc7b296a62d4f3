import type {
  StatuspagegroupCategory,
  StatuspagegroupDetails,
  StatuspagegroupMembership,
  StatuspagegroupRow,
  StatuspagegroupStepTwoAnswer,
} from '../../../../renderer/status-pages/statuspagegroups/statuspagegroups.records';
import type {
  ServiceOption,
  StatuspageObject,
  StatuspageRow,
} from '../../../../renderer/status-pages/statuspages/statuspages.records';
import type { Subject } from '../../rules/subject';
import { generalAnswer, validate } from '../../rules/actions';
import { found, idOf, isRecord, numbersIn, recordIn, Refusal, textIn, type Body, type Call } from '../../rules/call';
import type { Collection } from '../../rules/collection';
import { optionsOf } from '../../rules/options';
import { uuidFrom } from '../../world/random';
import { byId, type World } from '../../world/world';
import { statuspageBook, type Statuspage, type Statuspagegroup } from './statuspages-samples';
import { groupView, pageView } from './statuspages-states';

const kinds = ['hostgroups', 'servicegroups', 'hosts', 'services'] as const;
const idsIn = (value: unknown): number[] => (isRecord(value) ? numbersIn(value['_ids']) : []);
const recordsIn = (value: unknown): Body[] => (Array.isArray(value) ? value.filter(isRecord) : []);

/** What a page says about its objects, for those that are chosen. */
function takeObjects(page: Statuspage, record: Body): void {
  for (const kind of kinds) {
    const chosen = new Set(idsIn(record[`selected_${kind}`]));
    page[`selected_${kind}`] = { _ids: [...chosen] };
    page[kind] = recordsIn(record[kind])
      .filter(({ id }) => chosen.has(Number(id)))
      .map(({ id, _joinData }): StatuspageObject => {
        const settings = isRecord(_joinData) ? _joinData : {};
        const tags = textIn(settings, 'group_tags');
        return {
          id: Number(id),
          _joinData: { display_alias: textIn(settings, 'display_alias'), group_tags: tags || null },
        };
      });
  }
}

const pagesOf = (world: World): Collection<Statuspage, StatuspageRow> => ({
  path: 'statuspages',
  rows: 'all_statuspages',
  model: 'Statuspage',
  items: statuspageBook(world).pages,
  required: ['container_id', 'name'],
  unique: ['public_identifier'],
  row: (page, { user }) => ({
    id: page.id,
    name: page.name,
    description: page.description,
    public: page.public,
    show_downtimes: page.show_downtimes,
    show_downtime_comments: page.show_downtime_comments,
    show_acknowledgements: page.show_acknowledgements,
    show_acknowledgement_comments: page.show_acknowledgement_comments,
    allow_edit: world.mayEdit(user, page.container_id ?? 1),
  }),
  form: (page) => ({ Statuspage: page }),
  create: (draft) => {
    const page = { ...draft, uuid: uuidFrom('statuspage', draft.id, draft.name) };
    takeObjects(page, draft as unknown as Body);
    return page;
  },
  update: (page, record) => {
    Object.assign(page, record, { id: page.id, uuid: page.uuid });
    takeObjects(page, record);
  },
  removed: ({ id }) => {
    for (const group of statuspageBook(world).groups) {
      group.statuspages_memberships = group.statuspages_memberships.filter((one) => Number(one.statuspage_id) !== id);
    }
  },
});

/** Rules of a page that go beyond filled fields, and the usual ones. */
function refusePage(call: Call): void {
  const collection = call.collections.at('statuspages');
  if (!collection || call.method === 'GET') return;
  const record = recordIn(call.body, 'Statuspage');
  const error = validate(collection, record, idOf(call) || undefined);
  if (kinds.every((kind) => idsIn(record[`selected_${kind}`]).length === 0))
    error['selected_hostgroups'] = { _empty: 'You have to select at least one object' };
  if (/[^a-z0-9-]/i.test(textIn(record, 'public_identifier')))
    error['public_identifier'] = { custom: 'Only letters, digits and "-" are allowed' };
  const seconds = Number(record['public_refresh']);
  if (record['public'] === true && !(Number.isInteger(seconds) && seconds >= 10))
    error['public_refresh'] = { comparison: 'The page can be updated every 10 seconds at most' };
  if (Object.keys(error).length > 0) throw new Refusal(400, { success: false, error });
}

/** New rows and columns of a matrix get their ids. */
function numbered<Part extends StatuspagegroupCategory>(parts: readonly Part[], group: number): Part[] {
  let last = Math.max(group * 100, ...parts.map(({ id }) => id ?? 0));
  return parts.map((part) => (part.id ? part : { ...part, id: ++last }));
}

function complete(group: Statuspagegroup): Statuspagegroup {
  return Object.assign(group, {
    statuspagegroup_collections: numbered(group.statuspagegroup_collections ?? [], group.id),
    statuspagegroup_categories: numbered(group.statuspagegroup_categories ?? [], group.id),
    statuspages_memberships: group.statuspages_memberships ?? [],
  });
}

const groupsOf = (world: World): Collection<Statuspagegroup, StatuspagegroupRow> => ({
  path: 'statuspagegroups',
  rows: 'all_statuspagegroups',
  model: 'Statuspagegroup',
  items: statuspageBook(world).groups,
  required: ['container_id', 'name'],
  row: ({ id, name, description, container_id }, { user }) => ({
    id,
    name,
    description,
    container: byId(world.containers, container_id ?? 1)?.name ?? '',
    allowEdit: world.mayEdit(user, container_id ?? 1),
  }),
  create: (draft) => complete(draft),
  update: (group, record) => void complete(Object.assign(group, record, { id: group.id })),
});

/** Rows and columns need a name; the server names the refused ones by their position. */
function refuseGroup(call: Call): void {
  const collection = call.collections.at('statuspagegroups');
  if (!collection || call.method === 'GET') return;
  const error = validate(collection, call.body, idOf(call) || undefined);
  for (const part of ['statuspagegroup_collections', 'statuspagegroup_categories']) {
    const nameless = recordsIn(call.body[part]).flatMap((row, position) =>
      textIn(row, 'name').trim() === ''
        ? [[position, { name: { _empty: 'This field cannot be left empty' } }] as const]
        : [],
    );
    if (nameless.length > 0) error[part] = Object.fromEntries(nameless);
  }
  if (Object.keys(error).length > 0) throw new Refusal(400, { success: false, error });
}

const askedGroup = (call: Call): Statuspagegroup => found(byId(statuspageBook(call.world).groups, idOf(call)));

function stepTwo(call: Call): StatuspagegroupStepTwoAnswer | object {
  const group = askedGroup(call);
  if (call.method === 'GET') {
    const pages = statuspageBook(call.world).pages.map(({ id, name }) => ({ key: id, value: name }));
    return { statuspagegroup: group, statuspages: pages } satisfies StatuspagegroupStepTwoAnswer;
  }
  const memberships = recordsIn(call.body['statuspages_memberships']) as unknown as StatuspagegroupMembership[];
  const isPlaced = (one: StatuspagegroupMembership): boolean =>
    group.statuspagegroup_collections.some(({ id }) => id === Number(one.collection_id)) &&
    group.statuspagegroup_categories.some(({ id }) => id === Number(one.category_id));
  if (!memberships.every(isPlaced)) {
    const error = { statuspages_memberships: { custom: 'The matrix has changed in the meantime' } };
    throw new Refusal(400, { success: false, error });
  }
  group.statuspages_memberships = memberships;
  return { success: true, id: group.id };
}

function servicesIn(call: Call): { services: ServiceOption[] } {
  const filter = isRecord(call.body['filter']) ? call.body['filter'] : {};
  const query = new URLSearchParams({ containerId: String(Number(call.body['containerId'])) });
  const options = optionsOf(found(call.collections.at('services')), { ...call, query, body: { ...call.body, filter } });
  return { services: options.map(({ key, value }) => ({ key, value: { servicename: value } })) };
}

export const statuspages: Subject = {
  collections: (world) => [pagesOf(world), groupsOf(world)],
  answers: () => {
    const saved = (controller: string, action: string, refuse: (call: Call) => void) => (call: Call) => {
      refuse(call);
      return generalAnswer(call.collections.at(controller), action, call);
    };
    return {
      'statuspages/add': saved('statuspages', 'add', refusePage),
      'statuspages/edit': saved('statuspages', 'edit', refusePage),
      'statuspages/view': (call) => pageView(call, found(byId(statuspageBook(call.world).pages, idOf(call)))),
      'services/loadServicesByContainerIdCake4': servicesIn,
      'statuspagegroups/add': saved('statuspagegroups', 'add', refuseGroup),
      'statuspagegroups/edit': saved('statuspagegroups', 'edit', refuseGroup),
      'statuspagegroups/editStepTwo': stepTwo,
      'statuspagegroups/view': (call) => groupView(call, askedGroup(call)),
      'statuspagegroups/getDetails': (call): StatuspagegroupDetails => ({ statuspagegroup: askedGroup(call) }),
    };
  },
};
