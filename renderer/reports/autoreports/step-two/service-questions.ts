import { valuesOf } from '../../../shared/records';
import type { AutoreportServiceOption, HostsWithServicesAnswer } from '../autoreports.records';

/** As the server's parameters. */
export type ServiceQuestion = Readonly<{
  'hostIds[]': readonly number[];
  servicenameRegex: string;
  /** They are listed whatever the expression says. */
  'selected[]': readonly number[];
}>;

/** The ids travel in the address, and servers refuse one of more than 8 KB. */
const idsAtOnce = 300;

/** Ids for several requests; without any there is one request, too. */
export function inParts(ids: readonly number[]): (readonly number[])[] {
  const count = Math.max(1, Math.ceil(ids.length / idsAtOnce));
  return Array.from({ length: count }, (_, place) => ids.slice(place * idsAtOnce, (place + 1) * idsAtOnce));
}

/** The services whose availability the report shows. */
export const selectedServices = (services: ReadonlyMap<number, AutoreportServiceOption>): AutoreportServiceOption[] =>
  [...services.values()]
    .filter(({ percent, minute }) => Number(percent) !== 0 || Number(minute) !== 0)
    .sort((one, other) => one.service_id - other.service_id);

/** One question as a rule; with very many hosts and services several, each about some of the hosts. */
export function serviceQuestions(
  hostIds: readonly number[],
  servicenameRegex: string,
  services: ReadonlyMap<number, AutoreportServiceOption>,
): ServiceQuestion[] {
  const selected = new Map<number, number[]>();
  for (const { host_id, service_id } of selectedServices(services)) {
    selected.set(Number(host_id), [...(selected.get(Number(host_id)) ?? []), Number(service_id)]);
  }
  const questions: { hosts: number[]; services: number[] }[] = [];
  for (const id of hostIds) {
    const ofHost = selected.get(id) ?? [];
    const last = questions.at(-1);
    if (last && last.hosts.length + last.services.length + 1 + ofHost.length <= idsAtOnce) {
      last.hosts.push(id);
      last.services.push(...ofHost);
    } else {
      questions.push({ hosts: [id], services: ofHost });
    }
  }
  return questions.map((question) => ({
    'hostIds[]': question.hosts,
    servicenameRegex,
    'selected[]': question.services.sort((one, other) => one - other),
  }));
}

const byName = new Intl.Collator();

export function joinedAnswers(answers: readonly HostsWithServicesAnswer[]): HostsWithServicesAnswer {
  const [first] = answers;
  if (first && answers.length === 1) return first;
  return {
    hostsWithServices: answers
      .flatMap(({ hostsWithServices }) => valuesOf(hostsWithServices))
      .sort((one, other) => byName.compare(one.name, other.name)),
    serviceIdsList: answers.flatMap(({ serviceIdsList }) => valuesOf(serviceIdsList)),
  };
}
