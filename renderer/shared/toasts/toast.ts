export type ToastKind = 'success' | 'error' | 'warning' | 'info' | 'plain';

/** Plain text, or markup written by ourselves. Never put a server's message into markup. */
export type ToastText = string | { html: string };

export interface ToastOptions {
  /** Display time in milliseconds. */
  timeOut?: number;
  progressBar?: boolean;
  /** The texts are markup of our own. */
  enableHtml?: boolean;
  positionClass?: 'toast-top-center' | 'toast-bottom-right';
}

/** Where a tap leads, from the root: `['/hosts/edit', 7]`. */
export type ToastRoute = readonly (string | number)[];

export interface Toast {
  id: number;
  kind: ToastKind;
  title: ToastText;
  message: ToastText;
  duration: number;
  progressBar: boolean;
  position: NonNullable<ToastOptions['positionClass']>;
  route: ToastRoute;
}

export const toastKindOf = (name: string): ToastKind =>
  (['success', 'error', 'warning', 'info'] as const).find((kind) => kind === name) ?? 'plain';
