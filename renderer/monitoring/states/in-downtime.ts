/** The server writes the depth once as a number and once as a text: "0" is a text with something in it, and no downtime. */
export const isInDowntime = (status: { scheduledDowntimeDepth?: number | string | null } | null | undefined): boolean =>
  Number(status?.scheduledDowntimeDepth) > 0;
