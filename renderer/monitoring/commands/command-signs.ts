/** One sign for one command to the monitoring core, wherever it is offered. */
export const commandSigns = {
  acknowledge: 'fa-solid fa-user',
  maintenance: 'fa-solid fa-clock',
  /** One arrow: the two of "Refresh" load the page again. */
  resetCheckTime: 'fa-solid fa-rotate-right',
  checkResult: 'fa-solid fa-download',
  enableFlapDetection: 'fa-solid fa-circle-half-stroke',
  disableFlapDetection: 'fa-regular fa-circle',
  enableNotifications: 'fa-solid fa-bell',
  disableNotifications: 'fa-solid fa-bell-slash',
  customNotification: 'fa-solid fa-paper-plane',
} as const;
