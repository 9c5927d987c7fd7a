import { useEffect, useEffectEvent, useRef, useState, type ReactNode } from 'react';

import { loadTexts } from './catalogs';
import { DEFAULT_LANGUAGE, isLanguage, type Language } from './languages';
import { languagePreferences, type LanguagePreferences } from './languageStore';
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

  const wanted = useRef<Language>(null);

  /** Speaks the language once all of its texts are there, unless another one was chosen meanwhile. */
  const speak = async (code: Language) => {
    wanted.current = code;
    const texts = loadTexts(code);
    if (texts) await texts;
    if (wanted.current !== code) return;
    setCurrentLanguage(code);
    setShownLanguage(code);
  };

  const speakStored = useEffectEvent((stored: string | null) => {
    // On a slow device the user may have chosen already.
    if (isLanguage(stored) && wanted.current === null) return speak(stored);
  });
  useEffect(() => {
    preferences
      .getLanguage()
      .then(speakStored)
      .catch(() => undefined);
  }, [preferences]);

  const setLanguage = (code: string) => {
    if (!isLanguage(code)) return;
    speak(code).catch(() => undefined);
    preferences.setLanguage(code).catch(() => undefined);
  };
  const t: Translate = (key, options) => translate(language, key, options);

  return <LanguageContext value={{ language, setLanguage, t }}>{children}</LanguageContext>;
}
