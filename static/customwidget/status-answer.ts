import { tileKinds } from '../../src/bridge/custom-widget';

export interface Count {
  total: number;
  unhandled: number;
}

/** The counts of all tiles, by `widgetTemplateObjectId`. */
export type Counts = Record<string, Count>;

type ByState = Record<number, unknown>;

const fieldOf = (value: unknown, name: string): unknown =>
  typeof value === 'object' && value !== null ? (value as Record<string, unknown>)[name] : undefined;

function byState(answer: unknown, summary: string, kind: string): ByState {
  const numbers = fieldOf(fieldOf(answer, summary), kind);
  if (typeof numbers !== 'object' || numbers === null) throw new Error(`The answer has no ${summary}.${kind}`);
  return numbers as ByState;
}

const countOf = (value: unknown): number => Number(value) || 0;

/** Throws when the answer isn't one of this request: an error must never look like "no problems". */
export function readCounts(answer: unknown): Counts {
  const summaries = {
    hosts: 'hoststatusSummary',
    services: 'servicestatusSummary',
  };
  return Object.fromEntries(
    tileKinds.map(({ widgetTemplateObjectId, objects, state }) => [
      widgetTemplateObjectId,
      {
        total: countOf(byState(answer, summaries[objects], 'state')[state]),
        unhandled: countOf(byState(answer, summaries[objects], 'not_handled')[state]),
      },
    ]),
  );
}
