import { inject, Injectable } from '@angular/core';
import { BehaviorSubject, map, Observable } from 'rxjs';
import type { Credentials, CustomWidgets, GlobalSettings, ProfileSettings } from '../../../src/bridge/records';
import { DesktopApiToken } from './desktop-api';

/** The page's copy of the selected settings profile, and the one way to change it. */
@Injectable({ providedIn: 'root' })
export class DesktopBridgeService {
  private readonly desktopApi = inject(DesktopApiToken);
  private readonly settings = new BehaviorSubject<ProfileSettings>({});
  private readonly widgets = new BehaviorSubject<CustomWidgets>({});
  private readonly updateChecked = new BehaviorSubject(false);

  readonly settings$ = this.settings.asObservable();
  readonly customWidgets$ = this.widgets.asObservable();
  readonly updateChecked$ = this.updateChecked.asObservable();

  getSettings(): Promise<ProfileSettings> {
    return this.desktopApi.getSettings();
  }

  getGlobals(): Promise<GlobalSettings> {
    return this.desktopApi.getGlobals() as Promise<GlobalSettings>;
  }

  getCredentials(extension: string): Promise<Credentials | undefined> {
    return this.desktopApi.getCredentials(extension);
  }

  /** Writes the credentials alone: the tray may have changed another key since the profile was read. */
  async setCredentials(path: string, apikey: string, remember: boolean): Promise<void> {
    const credentials: Credentials = { path, apikey, remember };
    const profile: ProfileSettings = { ...(await this.desktopApi.getSettings()), credentials };
    this.settings.next(profile);
    if (profile.customWidgets) this.widgets.next(profile.customWidgets);
    await this.desktopApi.setStore(JSON.stringify({ credentials }));
    this.desktopApi.sendMain('applySettings');
  }

  setCustomWidgets(widgets: CustomWidgets): Promise<true> {
    this.widgets.next(widgets);
    return this.desktopApi.setStoreVals('customWidgets', JSON.stringify(widgets));
  }

  setSettingsKey<Key extends keyof ProfileSettings>(key: Key, value: ProfileSettings[Key]): Promise<true> {
    const settings = this.settings.value;
    settings[key] = value;
    this.settings.next(settings);
    return this.desktopApi.setStoreVals(key, JSON.stringify(value));
  }

  getSettingsVal<Key extends keyof ProfileSettings>(key: Key): Observable<ProfileSettings[Key]> {
    return this.settings$.pipe(map((settings) => settings[key]));
  }

  deleteWidgetFile(key: string): Promise<void> {
    return this.desktopApi.deleteWidgetFile(key);
  }

  enableAutostart(): Promise<void> {
    this.desktopApi.sendMain('enableAutostart');
    return Promise.resolve();
  }

  disableAutostart(): Promise<void> {
    this.desktopApi.sendMain('disableAutostart');
    return Promise.resolve();
  }

  setUpdateChecked(checked: boolean): void {
    this.updateChecked.next(checked);
  }
}
