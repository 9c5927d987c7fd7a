import { createContext, use } from 'react';

import { DEFAULT_LANGUAGE, type Language } from './languages';
import { t, type Translate } from './translate';

export interface LanguageValue {
  language: Language;
  /** Switches every text at once and remembers the choice; an unknown code changes nothing. */
  setLanguage: (code: string) => void;
  t: Translate;
}

export const LanguageContext = createContext<LanguageValue>({
  language: DEFAULT_LANGUAGE,
  setLanguage: () => {},
  t,
});

export function useLanguage(): LanguageValue {
  return use(LanguageContext);
}

/** The texts of the interface language; the component is drawn again when the language changes. */
export function useT(): Translate {
  return useLanguage().t;
}
