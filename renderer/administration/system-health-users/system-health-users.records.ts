import type { ListAnswer } from '../../shared/lists/lists.records';

/** 1 for on, 0 for off. */
export interface HealthSwitches {
  notify_on_recovery: number;
  notify_on_warning: number;
  notify_on_critical: number;
}

export interface SystemHealthUserRecord extends HealthSwitches {
  id: number;
}

export interface SystemHealthUserRow {
  full_name: string;
  email: string;
  system_health_user: SystemHealthUserRecord;
}

export interface SystemHealthUsersAnswer extends ListAnswer {
  all_users: SystemHealthUserRow[];
}

export interface SystemHealthUserAnswer {
  systemHealthUser: SystemHealthUserRecord;
  user: { firstname: string; lastname: string; email: string };
}
