import { DEFAULT_DIALOG_CONFIG, DialogConfig } from '@angular/cdk/dialog';
import { createNoopScrollStrategy, OVERLAY_DEFAULT_CONFIG } from '@angular/cdk/overlay';
import { EnvironmentProviders, makeEnvironmentProviders } from '@angular/core';

export function provideOverlays(): EnvironmentProviders {
  return makeEnvironmentProviders([
    // In the browser's top layer, overlays would cover the toasts
    { provide: OVERLAY_DEFAULT_CONFIG, useValue: { usePopover: false } },
    {
      provide: DEFAULT_DIALOG_CONFIG,
      // The kit takes this in place of its own defaults, among them the role that tells a screen reader of the dialog
      useValue: { ...new DialogConfig(), scrollStrategy: createNoopScrollStrategy() },
    },
  ]);
}
