import { stateAt, ThresholdState } from '../../shared/charts/threshold-ranges';
import { cutText, exactNumber, GaugeReading, shareOf, shortNumber } from './gauge-reading';

export interface DialText {
  text: string;
  x: number;
  y: number;
  size: number;
}

export interface DialDrawing {
  /** Paper is narrower, and nothing is drawn anew for it: the drawing is scaled. */
  viewBox: string;
  centre: { x: number; y: number };
  hub: number;
  ringWidth: number;
  /** The whole scale, below the bands. */
  ring: string;
  bands: { state: ThresholdState; path: string; isCurrent: boolean }[];
  /** From the scale's begin to the value, where no bands tell good from bad. */
  filled: string;
  ticks: string;
  labels: DialText[];
  /** Degrees, 0 is upright. */
  needle: { angle: number; shape: string; mark: string };
  state: ThresholdState | undefined;
  value: DialText;
  /** Beside the value where it is short, else on a line of its own. */
  unit: DialText & { isBeside: boolean };
  title: DialText;
}

/** The scale covers this many degrees; the gap below it holds the texts. */
const sweep = 240;
/** Height of a dial in parts of its radius. */
const heightOfRadius = 1.96;
const letterWidth = 0.56;
const titleLength = 20;

/** The digits of a number that say something: "25" for 0.25 and for 2500. */
const digitsOf = (value: number): string =>
  String(Number(value.toPrecision(6)))
    .replace('.', '')
    .replace(/^0+|0+$/g, '');
const isRound = (step: number): boolean => /^(\d|\d5)$/.test(digitsOf(step));

/** The nearest of 1, 2, 5, 10, 20 and so on. */
function roundStep(step: number): number {
  const power = 10 ** Math.floor(Math.log10(step));
  const distance = (candidate: number): number => Math.abs(Math.log(candidate / step));
  return [1, 2, 5, 10]
    .map((digit) => digit * power)
    .reduce((best, next) => (distance(next) < distance(best) ? next : best));
}

/**
 * Where the scale is marked, about `count` times between its ends: in equal parts where that gives round numbers, else at
 * the round numbers between the ends.
 */
export function getMajorTicks(min: number, max: number, count: number): number[] {
  const wanted = Math.max(1, Math.ceil(Math.abs(count)));
  const exact = (value: number): number => Number(value.toPrecision(12));
  const parts = [wanted, wanted - 1, wanted + 1, wanted + 2]
    .filter((candidate) => candidate > 0 && isRound((max - min) / candidate))
    .sort((one, other) => digitsOf((max - min) / one).length - digitsOf((max - min) / other).length)[0];
  if (parts) return Array.from({ length: parts + 1 }, (_, index) => exact(min + (index / parts) * (max - min)));
  const step = roundStep(((max - min) / wanted) * 1.15);
  const inner: number[] = [];
  // What stands too near to an end would run into its number
  for (let tick = Math.ceil(min / step + 0.6) * step; tick <= max - 0.6 * step; tick += step) inner.push(exact(tick));
  return [min, ...inner, max];
}

/** What stands on the dial: the metric with its unit, or the service with metric and unit below it. */
export function dialTexts(
  { name, unit }: Pick<GaugeReading, 'name' | 'unit'>,
  label: string,
): { unit: string; title: string } {
  const metric = cutText(name, titleLength);
  if (!label) return { unit, title: metric };
  return { unit: unit ? `${metric} in ${unit}` : metric, title: cutText(label, titleLength) };
}

const round = (value: number): number => Math.round(value * 100) / 100;
const radians = (degrees: number): number => (degrees * Math.PI) / 180;

/** Lines and arcs around one centre; a share of 0 is the begin of the scale, 1 its end. */
class Circle {
  constructor(
    readonly x: number,
    readonly y: number,
  ) {}

  static angle(share: number): number {
    return (share - 0.5) * sweep;
  }

  point(share: number, distance: number): [number, number] {
    const angle = radians(Circle.angle(share));
    return [round(this.x + distance * Math.sin(angle)), round(this.y - distance * Math.cos(angle))];
  }

  arc(from: number, to: number, radius: number): string {
    const isLong = (to - from) * sweep > 180 ? 1 : 0;
    return `M${this.point(from, radius)}A${round(radius)} ${round(radius)} 0 ${isLong} 1 ${this.point(to, radius)}`;
  }

  ray(share: number, from: number, to: number): string {
    return `M${this.point(share, from)}L${this.point(share, to)}`;
  }
}

function bandsOf(reading: GaugeReading, state: ThresholdState | undefined, arc: (from: number, to: number) => string) {
  return reading.ranges
    .map((range) => ({ range, from: shareOf(range.from, reading), to: shareOf(range.to, reading) }))
    .filter(({ from, to }) => from < to)
    .map(({ range, from, to }) => ({
      state: range.state,
      path: arc(from, to),
      isCurrent: range.state === state && reading.value >= range.from && reading.value <= range.to,
    }));
}

/** Marks and their numbers, which stand inside of them and leave the needle its room. */
function scaleOf(reading: GaugeReading, circle: Circle, outer: number, radius: number) {
  const size = round(Math.min(22, Math.max(11, radius * 0.1)));
  const inner = outer - Math.max(3, radius * 0.05);
  const values = getMajorTicks(reading.min, reading.max, 5).map((value) => ({
    text: shortNumber(value),
    share: shareOf(value, reading),
  }));
  const hasNumbers = radius >= 68;
  const widest = Math.max(...values.map(({ text }) => text.length));
  const labels = values.map(({ text, share }) => {
    const across = Math.abs(Math.sin(radians(Circle.angle(share))));
    const [x, y] = circle.point(share, inner - 3 - size * (0.45 + across * text.length * 0.2));
    return { text, x, y, size };
  });
  return {
    ticks: values.map(({ share }) => circle.ray(share, outer, inner)).join(''),
    labels: hasNumbers ? labels : [],
    end: hasNumbers ? inner - 5 - size * Math.max(1, widest * 0.5) : inner - 2,
  };
}

/** Between the numbers at both ends of the scale, which stand as high as a value above two lines. */
function roomBetween(labels: readonly DialText[]): number {
  const first = labels[0];
  const last = labels.at(-1);
  if (!first || !last) return Infinity;
  const half = ({ text, size }: DialText): number => (text.length * size * letterWidth) / 2;
  return last.x - half(last) - first.x - half(first) - first.size;
}

/** Value, unit and title below the needle's hub, from the lowest line upwards. */
function textsOf(reading: GaugeReading, label: string, radius: number, room: number, between: number) {
  const { unit: unitText, title } = dialTexts(reading, label);
  const size = round(Math.min(26, Math.max(11, radius * 0.12)));
  const letters = Math.max(3, Math.floor(room / size / letterWidth) - 2);
  // A small dial has no line to spare: its tooltip tells the metric
  const isBeside = !label || radius < 60;
  const unit = isBeside ? reading.unit : unitText;
  const besides = isBeside && unit ? 1 + unit.length * 0.6 : 0;
  const width = isBeside ? radius * 1.25 : Math.min(radius * 1.25, between);
  const sizeOf = (text: string): number =>
    round(Math.min(radius * 0.34, width / (letterWidth * (text.length + besides))));
  const exact = exactNumber(reading.value);
  const text = sizeOf(exact) < 12 ? shortNumber(reading.value) : exact;
  const valueSize = sizeOf(text);
  return {
    value: { text, size: valueSize, rise: size * (isBeside ? 1.4 : 2.55) },
    unit: {
      text: cutText(unit, letters),
      size: isBeside ? Math.max(10, valueSize * 0.55) : size,
      rise: size * 1.25,
      isBeside,
    },
    title: { text: cutText(title, letters), size, rise: 0 },
  };
}

export function drawDial(reading: GaugeReading, size: { width: number; height: number }, label = ''): DialDrawing {
  const radius = Math.max(8, Math.min(size.width / 2, size.height / heightOfRadius) - 1);
  const circle = new Circle(round(size.width / 2), round((size.height - radius * heightOfRadius) / 2 + radius));
  const ringWidth = round(Math.max(5, radius * 0.11));
  const arc = (from: number, to: number): string => circle.arc(from, to, radius - ringWidth / 2);
  const share = shareOf(reading.value, reading);
  const state = stateAt(reading.value, reading.ranges);
  const bands = bandsOf(reading, state, arc);
  const scale = scaleOf(reading, circle, radius - ringWidth, radius);
  const texts = textsOf(reading, label, radius, size.width, roomBetween(scale.labels));
  const bottom = circle.y + radius * (heightOfRadius - 1) - texts.title.size * 0.3;
  const place = <T extends { rise: number }>({ rise, ...text }: T): Omit<T, 'rise'> & { x: number; y: number } => ({
    ...text,
    x: circle.x,
    y: round(bottom - rise),
  });
  const hub = round(radius * 0.065);
  return {
    viewBox: `0 0 ${size.width} ${size.height}`,
    centre: { x: circle.x, y: circle.y },
    hub,
    ringWidth,
    ring: arc(0, 1),
    bands,
    filled: bands.length === 0 && share > 0 ? arc(0, share) : '',
    ticks: scale.ticks,
    labels: scale.labels,
    needle: {
      angle: round(Circle.angle(share)),
      shape: `M${-hub * 0.6} 0L-1 ${-round(scale.end)}H1L${hub * 0.6} 0Z`,
      mark: `M0 ${-round(radius)}V${-round(radius - ringWidth)}`,
    },
    state,
    value: place(texts.value),
    unit: place(texts.unit),
    title: place(texts.title),
  };
}
