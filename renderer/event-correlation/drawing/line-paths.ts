import type { ConnectionLine } from '../eventcorrelations.records';
import { Look, lookOf } from '../tree/considered-state';
import type { PlacedLine } from './layout';

type Point = readonly [x: number, y: number];

function pathOf([x1, y1]: Point, [x2, y2]: Point, style: ConnectionLine, isHorizontal: boolean): string {
  const x = (x1 + x2) / 2;
  const y = (y1 + y2) / 2;
  const start = `M${x1} ${y1}`;
  if (style === 'straight') return `${start}L${x2} ${y2}`;
  if (style === 'segment') return start + (isHorizontal ? `H${x}V${y2}H${x2}` : `V${y}H${x2}V${y2}`);
  return start + (isHorizontal ? `C${x} ${y1} ${x} ${y2} ${x2} ${y2}` : `C${x1} ${y} ${x2} ${y} ${x2} ${y2}`);
}

export interface LinePaths {
  look: Look;
  lines: string;
  /** The dots that lines start and end with. */
  ends: string;
}

const order: readonly Look[] = ['ok', 'not-monitored', 'unknown', 'warning', 'critical'];

/**
 * All lines of one state are one path: a drawing with thousands of them stays quick. The worst ones lie on top, so that
 * the way from a cause to its effect is never hidden.
 */
export function linePaths(lines: readonly PlacedLine[], isHorizontal: boolean, style: ConnectionLine): LinePaths[] {
  const groups = new Map<Look, PlacedLine[]>(order.map((look) => [look, []]));
  for (const line of lines) groups.get(lookOf(line.child.service.servicestatus?.currentState))!.push(line);
  return [...groups].flatMap(([look, group]) =>
    group.length === 0
      ? []
      : [
          {
            look,
            lines: group.map(({ from, to }) => pathOf(from, to, style, isHorizontal)).join(''),
            ends: group.map(({ from, to }) => `M${from[0]} ${from[1]}h0M${to[0]} ${to[1]}h0`).join(''),
          },
        ],
  );
}
