export interface AvailabilityLogEntry {
  determined_availability_percent: number;
  determined_availability_time: number;
  determined_availability_time_human: string;
  last_update_human: string;
}

export interface AutoreportWidgetConfig {
  id: number;
  /** Otherwise in hours. */
  in_percent: boolean;
  set_color_dynamically: boolean;
  show_update_date: boolean;
  show_bar_chart: boolean;
}

export interface AutoreportWidgetAnswer {
  config: { Autoreport?: Partial<AutoreportWidgetConfig> };
  autoreport?: {
    id: number;
    name: string;
    last_percent_value: number | string;
    min_availability: number | string;
    autoreport_availability_log?: AvailabilityLogEntry[];
  } | null;
}
