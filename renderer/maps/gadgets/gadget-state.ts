import { computed, inject, linkedSignal } from '@angular/core';
import { PerfdataSetup, ThresholdOrder } from '../../shared/charts/performance-data.records';
import { QueryParameters } from '../../shared/requests';
import { marker } from '../../shared/translation/marker';
import { Translator } from '../../shared/translation/translator.service';
import { numberOf } from '../canvas/placement';
import { elementState, objectKey } from '../elements/element-state';
import { MapItemBaseService } from '../map-states.service';
import type { Mapgadget, MapItemStatus, MapPerfdata } from '../maps.records';

interface Size {
  width: number;
  height: number;
}

/** The size of the drawing: what the map says, else what the kind usually has. */
export const gadgetSize = ({ size_x, size_y }: Pick<Mapgadget, 'size_x' | 'size_y'>, usual: Size): Size => ({
  width: numberOf(size_x) > 0 ? numberOf(size_x) : usual.width,
  height: numberOf(size_y) > 0 ? numberOf(size_y) : usual.height,
});

/** A gauge can't be drawn without one. */
const hasScale = ({ datasource }: Partial<MapPerfdata>): boolean => Boolean(datasource?.setup);

/** The chosen metric with its key; the first one while the service doesn't report it. */
export function chosenMetric(
  perfdata: MapItemStatus['data']['Perfdata'],
  metric: string | null,
  serves: (entry: MapPerfdata) => boolean = hasScale,
): [string, MapPerfdata] | undefined {
  const entries = Object.entries(perfdata ?? {}).filter(([, entry]) => entry && serves(entry));
  return entries.find(([key]) => key === metric) ?? entries[0];
}

export const noData: PerfdataSetup = {
  scale: { min: 0, max: 100, type: ThresholdOrder.O },
  metric: { value: 0, unit: 'X', name: marker('No data available ') },
  warn: { low: null, high: null },
  crit: { low: null, high: null },
};

/** A cylinder is full at the metric's maximum, or where it would be critical. Without either nobody knows: it is empty. */
export function fillSetup({ current, unit, max, critical, datasource: { setup } }: MapPerfdata): PerfdataSetup {
  const limits = [max, critical].map((limit) => (limit === null || limit === undefined ? NaN : parseFloat(`${limit}`)));
  const full = limits.find((limit) => Number.isFinite(limit));
  const value = Number(current);
  return {
    ...setup,
    scale: { ...setup.scale, min: full === undefined ? value : 0, max: full ?? value },
    metric: { ...setup.metric, value, unit: unit ?? '' },
  };
}

interface Reading {
  object: string;
  metric: ReturnType<typeof chosenMetric>;
}

export interface GadgetInputs {
  item: () => Mapgadget;
  refreshInterval: () => number;
}

/** The live data of a gadget's service, and what all gadgets read from it. */
export function gadgetState(
  { item, refreshInterval }: GadgetInputs,
  more: QueryParameters = {},
  serves?: (entry: MapPerfdata) => boolean,
) {
  const service = inject(MapItemBaseService);
  const translator = inject(Translator);
  const state = elementState({ item, refreshInterval, read: (object) => service.getMapItem(object, more) });
  const data = computed(() => state.value()?.data);
  const metric = computed(() => chosenMetric(data()?.Perfdata, item().metric, serves));
  return {
    data,
    /** Nothing where the service isn't monitored. */
    currentState: computed(() => {
      const state = data()?.Servicestatus?.currentState;
      return typeof state === 'string' ? parseInt(state, 10) : state;
    }),
    isAllowed: computed(() => state.value()?.allowView === true),
    /** The last question had no answer. */
    hasFailed: state.failed,
    /** Of the chosen metric, for gauges that stand there without one, too. */
    setup: computed((): PerfdataSetup => {
      const name = (): string => translator.translate(noData.metric.name).trim();
      return metric()?.[1].datasource.setup ?? { ...noData, metric: { ...noData.metric, name: name() } };
    }),
    /** A check that reports no values for once doesn't take away the last one. */
    lastMetric: linkedSignal<Reading, Reading>({
      source: () => ({ object: objectKey(item()), metric: metric() }),
      computation: (reading, before) =>
        reading.metric || before?.value.object !== reading.object ? reading : before.value,
    }),
    label: computed(() => {
      const { Host, Service } = data() ?? {};
      return Service ? `${Host?.hostname ?? Service.hostname ?? ''}/${Service.servicename}` : '';
    }),
  };
}
