/** The current downtime of a host or service, as its browser page answers it. Times come formatted by the server. */
export interface DowntimeDetails {
  authorName: string;
  scheduledStartTime: string;
  actualStartTime: string | null;
  scheduledEndTime: string;
  durationHuman: string;
  commentData: string;
  allowEdit?: boolean;
  isCancellable?: boolean;
  internalDowntimeId?: number;
}

/** A downtime to be cancelled, by the monitoring core's number for it (`internalDowntimeId`). */
export interface CancelItem {
  id: number;
  displayName: string;
}
