import { readSecret, writeSecret } from '@/platform/secureStore';

const SERVICE = 'com.tarvelo.mobile.app-language';

/** Where the chosen interface language outlives the app's process. */
export interface LanguagePreferences {
  getLanguage: () => Promise<string | null>;
  setLanguage: (code: string) => Promise<void>;
}

export const languagePreferences: LanguagePreferences = {
  getLanguage: () => readSecret(SERVICE),
  setLanguage: (code) => writeSecret(SERVICE, code),
};

/** Remembers the language only as long as it is held itself. */
export function memoryLanguagePreferences(initial: string | null = null): LanguagePreferences {
  let stored = initial;
  return {
    getLanguage: async () => stored,
    setLanguage: async (code) => {
      stored = code;
    },
  };
}
