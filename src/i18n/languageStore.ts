import { readSecret, writeSecret } from '@/platform/secureStore';

const SERVICE = 'com.tarvelo.mobile.app-language';

/** Stores the chosen interface language on the device. */
export interface LanguagePreferences {
  getLanguage: () => Promise<string | null>;
  setLanguage: (code: string) => Promise<void>;
}

export const languagePreferences: LanguagePreferences = {
  getLanguage: () => readSecret(SERVICE),
  setLanguage: (code) => writeSecret(SERVICE, code),
};

/** Stores the interface language in memory only, for tests. */
export function memoryLanguagePreferences(initial: string | null = null): LanguagePreferences {
  let stored = initial;
  return {
    getLanguage: async () => stored,
    setLanguage: async (code) => {
      stored = code;
    },
  };
}
