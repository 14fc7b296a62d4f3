import type { ListAnswer } from '../../shared/lists/lists.records';

export interface SystemfailureRow {
  id: number;
  start_time: string;
  end_time: string;
  full_name: string;
  comment: string;
}

export interface SystemfailuresAnswer extends ListAnswer {
  all_systemfailures: SystemfailureRow[];
}

export interface SystemfailureRecord {
  from_date: string;
  from_time: string;
  to_date: string;
  to_time: string;
  comment: string;
  author: { fullname: string };
}

export interface SystemfailureDefaults {
  defaultValues: { js_from: string; js_to: string; from_time: string; to_time: string; comment: string };
  author: { fullname: string };
}
