/** The bridge reads these when it is loaded: this file has to come before it. */
Object.assign(globalThis, {
  pageBridgeSettings: { server: location.origin, key: 'administrator', colourMode: 0 },
});
