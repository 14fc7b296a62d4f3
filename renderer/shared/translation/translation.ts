import { HttpClient } from '@angular/common/http';
import {
  EnvironmentProviders,
  inject,
  Injectable,
  InjectionToken,
  Injector,
  isDevMode,
  makeEnvironmentProviders,
} from '@angular/core';
import {
  provideTransloco,
  provideTranslocoMissingHandler,
  provideTranslocoTranspiler,
  Translation,
  TranslocoLoader,
  TranslocoMissingHandler,
  TranslocoMissingHandlerData,
  TranslocoService,
  TranslocoTranspiler,
  TranspileParams,
} from '@jsverse/transloco';
import { Observable, of } from 'rxjs';
import { englishText, fillPlaceholders } from './fill-placeholders';

export const languages = ['en_US', 'de_DE', 'es_ES', 'fr_FR', 'pl_PL', 'ru_RU', 'uk_UA'] as const;
export type Language = (typeof languages)[number];
export const defaultLanguage: Language = 'en_US';

/** Folder of pictures, translation files and other static files. Requests to it pass the pipeline untouched. */
export const AssetPath = new InjectionToken<string>('Asset Path', { providedIn: 'root', factory: () => './assets' });

@Injectable({ providedIn: 'root' })
class LanguageFiles implements TranslocoLoader {
  private readonly http = inject(HttpClient);
  private readonly assetPath = inject(AssetPath);

  getTranslation(language: string): Observable<Translation> {
    // The English text is the key, so English has nothing to load
    if (language === defaultLanguage) return of({});
    return this.http.get<Translation>(`${this.assetPath}/i18n/${language}.json`);
  }
}

@Injectable({ providedIn: 'root' })
class PlaceholderTranspiler implements TranslocoTranspiler {
  // The service itself asks for a transpiler
  private readonly injector = inject(Injector);

  transpile({ value, params }: TranspileParams): unknown {
    if (typeof value !== 'string' || !params) return value;
    return fillPlaceholders(value, params, this.injector.get(TranslocoService).getActiveLang());
  }
}

@Injectable({ providedIn: 'root' })
class SourceText implements TranslocoMissingHandler {
  handle(key: string, _data: TranslocoMissingHandlerData, params?: Record<string, unknown>): string {
    return englishText(key, params);
  }
}

export function provideTranslation(): EnvironmentProviders {
  return makeEnvironmentProviders([
    provideTransloco({
      config: {
        availableLangs: [...languages],
        defaultLang: defaultLanguage,
        failedRetries: 1,
        reRenderOnLangChange: true,
        prodMode: !isDevMode(),
        missingHandler: { logMissingKey: false },
      },
      loader: LanguageFiles,
    }),
    provideTranslocoTranspiler(PlaceholderTranspiler),
    provideTranslocoMissingHandler(SourceText),
  ]);
}
