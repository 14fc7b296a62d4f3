import { InjectionToken } from '@angular/core';

/** Stands in front of every server path. Empty in this client: the server URL is added by the request pipeline. */
export const ProxyPath = new InjectionToken<string>('Proxy Path', { providedIn: 'root', factory: () => '' });
