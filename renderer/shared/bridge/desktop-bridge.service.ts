import { inject, Injectable, signal } from '@angular/core';
import { TranslocoService } from '@jsverse/transloco';
import { BehaviorSubject, map, Observable } from 'rxjs';
import type { Credentials, CustomWidgets, GlobalSettings, ProfileSettings } from '../../../src/bridge/records';
import { NotyService } from '../toasts/noty.service';
import { marker } from '../translation/marker';
import { DesktopApiToken } from './desktop-api';

/** The host keeps what it can't write, for as long as it runs. */
export const notStored = marker('This computer can’t store its settings now. The change holds until the client ends.');
/** On a desktop without a keyring, all but the key is stored. */
const keyNotStored = marker('This computer can’t store the API key. It holds until the client ends.');

/** The page's copy of the selected settings profile, and the one way to change it. */
@Injectable({ providedIn: 'root' })
export class DesktopBridgeService {
  private readonly desktopApi = inject(DesktopApiToken);
  private readonly settings = new BehaviorSubject<ProfileSettings>({});
  private readonly widgets = new BehaviorSubject<CustomWidgets>({});
  private readonly updateChecked = new BehaviorSubject(false);
  private readonly noty = inject(NotyService);
  private readonly translation = inject(TranslocoService);
  private readonly unstored = signal<readonly string[]>([]);
  private writes = 0;
  /** The keys of status widgets that may be gone at the next start. */
  readonly unstoredWidgets = this.unstored.asReadonly();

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

  /** The tray's menu changes the profile without this page. */
  async readSettingsAgain(): Promise<void> {
    const writes = this.writes;
    const profile = await this.desktopApi.getSettings();
    // It may have been read before what the page has written meanwhile
    if (writes !== this.writes) return this.readSettingsAgain();
    if (JSON.stringify(profile) !== JSON.stringify(this.settings.value)) this.settings.next(profile);
  }

  /**
   * Writes the credentials alone: the tray may have changed another key since the profile was read. The host applies the
   * settings also when it can't store them.
   */
  async setCredentials(path: string, apikey: string, remember: boolean | 'as stored'): Promise<boolean> {
    const stored = await this.desktopApi.getSettings();
    const credentials: Credentials = {
      path,
      apikey,
      remember: remember === 'as stored' ? stored.credentials?.remember === true : remember,
    };
    const profile: ProfileSettings = { ...stored, credentials };
    this.settings.next(profile);
    if (profile.customWidgets) this.widgets.next(profile.customWidgets);
    const isStored = await this.store(this.desktopApi.setStore(JSON.stringify({ credentials })), keyNotStored);
    this.desktopApi.sendMain('applySettings');
    return isStored;
  }

  async setCustomWidgets(widgets: CustomWidgets): Promise<boolean> {
    const before = this.widgets.value;
    const changed = Object.keys(widgets).filter((key) => JSON.stringify(widgets[key]) !== JSON.stringify(before[key]));
    this.widgets.next(widgets);
    const isStored = await this.store(this.desktopApi.setStoreVals('customWidgets', JSON.stringify(widgets)));
    if (!isStored) this.unstored.update((keys) => [...keys, ...changed]);
    return isStored;
  }

  setSettingsKey<Key extends keyof ProfileSettings>(key: Key, value: ProfileSettings[Key]): Promise<boolean> {
    const settings = this.settings.value;
    settings[key] = value;
    this.settings.next(settings);
    const written = this.desktopApi.setStoreVals(key, JSON.stringify(value));
    return this.store(written, key === 'credentials' ? keyNotStored : notStored);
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

  /** Each write takes along what could not be written before. */
  private async store(written: Promise<true>, failed: string = notStored): Promise<boolean> {
    this.writes++;
    try {
      await written;
      this.unstored.set([]);
      return true;
    } catch (failure) {
      console.error('The settings could not be stored', failure);
      this.noty.genericWarning(this.translation.translate(failed));
      return false;
    }
  }
}
