/** The colours of the priorities 1 to 5. */
export const priorityClasses = ['ok-soft', 'ok', 'warning', 'critical-soft', 'critical'] as const;
