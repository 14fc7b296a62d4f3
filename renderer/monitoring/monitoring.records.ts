/** `Hoststatus` and `Servicestatus` of the server, as far as their icons read them. */
export interface StatusRecord {
  currentState?: number | string | null;
  isHardstate?: boolean | number | null;
  isFlapping?: boolean | number | null;
}

/** The state of a host or service as list rows carry it. Times are texts in the user's zone. */
export interface StatusDetails extends StatusRecord {
  problemHasBeenAcknowledged?: boolean | number;
  acknowledgement_type?: number | null;
  scheduledDowntimeDepth?: number | null;
  notifications_enabled?: boolean | number;
  last_state_change?: string;
  lastCheck?: string;
  nextCheck?: string;
  output?: string;
  outputHtml?: string;
}

/** What kind of object it is, as the server wants it shown. */
export interface ObjectTypeLabel {
  title: string;
  icon: string;
  rotate?: number;
  class: string;
  color: string;
}
