import { useEffect, useState, type ReactNode } from 'react';

import { languagePreferences, type LanguagePreferences } from './languagePreferences';
import { DEFAULT_LANGUAGE, isLanguage, type Language } from './languages';
import { setCurrentLanguage, translate, type Translate } from './translate';
import { LanguageContext } from './useLanguage';

interface LanguageProviderProps {
  preferences?: LanguagePreferences;
  children: ReactNode;
}

/** Holds the interface language; it starts in English and follows the stored choice once that is read. */
export function LanguageProvider({ preferences = languagePreferences, children }: LanguageProviderProps) {
  const [language, setShownLanguage] = useState<Language>(DEFAULT_LANGUAGE);
  // Formatters and messages made while the tree below is drawn must speak the same language as it.
  setCurrentLanguage(language);

  useEffect(() => {
    let isShown = true;
    preferences
      .getLanguage()
      .then((stored) => {
        if (!isShown || !isLanguage(stored)) return;
        // On a slow device the user may have chosen already.
        setShownLanguage((shown) => (shown === DEFAULT_LANGUAGE ? stored : shown));
      })
      .catch(() => undefined);
    return () => {
      isShown = false;
    };
  }, [preferences]);

  const setLanguage = (code: string) => {
    if (!isLanguage(code)) return;
    setCurrentLanguage(code);
    setShownLanguage(code);
    preferences.setLanguage(code).catch(() => undefined);
  };
  const t: Translate = (key, options) => translate(language, key, options);

  return <LanguageContext value={{ language, setLanguage, t }}>{children}</LanguageContext>;
}
