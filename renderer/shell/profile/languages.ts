import type { Language } from '../../shared/translation/translation';
import { marker } from '../../shared/translation/marker';

export interface LanguageEntry {
  code: Language;
  /** Country code of the flag. */
  flag: string;
  ownName: string;
  /** To be translated. */
  name: string;
}

export const languageEntries: readonly LanguageEntry[] = [
  { code: 'de_DE', flag: 'de', ownName: 'Deutsch', name: marker('German') },
  { code: 'en_US', flag: 'us', ownName: 'English', name: marker('English') },
  { code: 'es_ES', flag: 'es', ownName: 'Español', name: marker('Spanish') },
  { code: 'fr_FR', flag: 'fr', ownName: 'Français', name: marker('French') },
  { code: 'pl_PL', flag: 'pl', ownName: 'Polski', name: marker('Polish') },
  { code: 'ru_RU', flag: 'ru', ownName: 'Русский', name: marker('Russian') },
  { code: 'uk_UA', flag: 'ua', ownName: 'Українська', name: marker('Ukrainian') },
];

export const flagOf = (code: string): string => languageEntries.find((entry) => entry.code === code)?.flag ?? 'xx';
