/** The kinds of a stored acknowledgement. A command sends "sticky" as 0 or 2, never as 1. */
export enum AcknowledgementTypes {
  Normal = 1,
  Sticky = 2,
}

/** The current acknowledgement of a host or service, as its browser page answers it. */
export interface AcknowledgementDetails {
  author_name: string;
  /** Formatted by the server. */
  entry_time: string;
  comment_data: string;
  is_sticky: boolean;
}

/** The acknowledgement of one object; `serviceId` is null for that of a host. */
export interface AcknowledgementItem {
  displayName: string;
  hostId: number;
  serviceId: number | null;
}
