import { expect, it } from 'vitest';
import type { ArgumentValue, ProposedTemplate } from '../wizards.records';
import {
  chosenServices,
  detectColor,
  hasName,
  interfaceServices,
  proposedServices,
  withArgument,
  withoutDuplicates,
  withTicks,
} from './service-entries';

const argument = (human_name: string, value = ''): ArgumentValue => ({ id: 7, commandargument: { human_name }, value });
const template = (id: number, name: string): ProposedTemplate => ({
  id,
  name,
  description: '',
  servicetemplatecommandargumentvalues: [argument('Port', '161')],
});

it('proposes what the server names, in its order, and leaves out what the host has under exactly that name', () => {
  const entries = proposedServices(3, {
    servicetemplates: { 12: template(12, 'Uptime'), 5: template(5, 'Ping'), 6: template(6, 'ping') },
    servicesNamesForExistCheck: { 40: 'Ping', 41: 'Uptime ' },
  });
  expect(entries.map(({ name, createService }) => [name, createService])).toEqual([
    ['Ping', false],
    ['ping', true],
    ['Uptime', true],
  ]);
  expect(entries[0]).toMatchObject({ host_id: 3, servicetemplate_id: 5, servicecommandargumentvalues: [{ id: 7 }] });
});

it('makes a service of its own for each interface', () => {
  const arguments_ = [argument('Interface'), argument('Warning', '80')];
  const entries = interfaceServices(
    3,
    {
      servicetemplates: [],
      servicesNamesForExistCheck: ['eth1'],
      interfaceServicetemplate: { id: 9, servicetemplatecommandargumentvalues: arguments_ },
    },
    [{ value: { name: 'eth0', number: 0 } }, { value: { name: 'eth1', number: 1 } }],
  );
  expect(
    entries.map(({ name, description, createService, servicecommandargumentvalues }) => [
      name,
      description,
      createService,
      ...servicecommandargumentvalues.map(({ value }) => value),
    ]),
  ).toEqual([
    ['eth0', '0', true, 'eth0', '80'],
    ['eth1', '1', false, 'eth1', '80'],
  ]);
  expect(withArgument(entries[0]!, 1, '90').servicecommandargumentvalues[1]!.value).toBe('90');
  expect([arguments_[0]!.value, entries[0]!.servicecommandargumentvalues[1]!.value]).toEqual(['', '80']);
});

it('unticks what the host has got since a form was left, interfaces as well', () => {
  const services = proposedServices(3, {
    servicetemplates: [template(1, 'Ping'), template(2, 'Load')],
    servicesNamesForExistCheck: [],
  });
  const { services: kept, interfaces } = withoutDuplicates({ host_id: 3, services, interfaces: services }, ['Ping']);
  expect([kept, interfaces].map((list) => list?.map(({ createService }) => createService))).toEqual([
    [false, true],
    [false, true],
  ]);
  expect(withoutDuplicates({ host_id: 3, services }, [])).toEqual({ services });
});

it.each([
  [[], 'Load', true],
  [['ping', 'HTTP'], 'Ping', true],
  [['ping', 'HTTP'], 'check_http_port', true],
  [['ping', 'HTTP'], 'Load', false],
  [['.*'], 'Load', false],
])('filters by the texts %j: "%s"', (tags, name, passes) => {
  expect(hasName(tags, name)).toBe(passes);
});

it('ticks and creates only what the filter shows', () => {
  const entries = proposedServices(3, {
    servicetemplates: [template(1, 'Ping'), template(2, 'Load'), template(3, 'Ping v6')],
    servicesNamesForExistCheck: ['Ping'],
  });
  const ticked = withTicks(entries, ['ping'], true);
  expect(ticked.every(({ createService }) => createService)).toBe(true);
  expect(withTicks(entries, ['v6'], false).map(({ createService }) => createService)).toEqual([false, true, false]);
  expect(chosenServices(ticked, ['ping']).map(({ name }) => name)).toEqual(['Ping', 'Ping v6']);
});

it.each([
  ['WARNING before critical', 'warning'],
  ['Critical (%)', 'critical'],
  ['Port', ''],
])('marks the argument "%s"', (label, colour) => {
  expect(detectColor(label)).toBe(colour);
});
