import { DEFAULT_DIALOG_CONFIG } from '@angular/cdk/dialog';
import { createNoopScrollStrategy, OVERLAY_DEFAULT_CONFIG } from '@angular/cdk/overlay';
import { EnvironmentProviders, makeEnvironmentProviders } from '@angular/core';

export function provideOverlays(): EnvironmentProviders {
  return makeEnvironmentProviders([
    // In the browser's top layer, overlays would cover the toasts
    { provide: OVERLAY_DEFAULT_CONFIG, useValue: { usePopover: false } },
    {
      provide: DEFAULT_DIALOG_CONFIG,
      useValue: { hasBackdrop: true, restoreFocus: true, scrollStrategy: createNoopScrollStrategy() },
    },
  ]);
}
