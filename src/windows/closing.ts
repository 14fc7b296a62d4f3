export interface ClosingSituation {
  quitting: boolean;
  closeToTray: boolean;
  hasTray: boolean;
  platform: NodeJS.Platform;
}

/** What closing the main window does: it is hidden only where something can bring it back. */
export function closingAction({ quitting, closeToTray, hasTray, platform }: ClosingSituation) {
  if (quitting || !closeToTray) return 'close';
  if (platform === 'darwin') return 'hide application';
  return hasTray ? 'hide window' : 'close';
}
