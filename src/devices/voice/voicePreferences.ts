import { readSecret, writeSecret } from '@/platform/secureStore';

/** The voice language before anybody has chosen one, whatever the app itself speaks. */
export const USUAL_LANGUAGE = 'en-IN';

const SERVICES = {
  language: 'com.tarvelo.mobile.voice-language',
  onlineNotice: 'com.tarvelo.mobile.voice-online-notice',
};

/** Stores the voice language, and the languages in which the user has agreed to be recorded. */
export interface VoicePreferenceStore {
  getLanguage: () => Promise<string | null>;
  setLanguage: (tag: string) => Promise<void>;
  onlineNoticeShown: (tag: string) => Promise<boolean>;
  setOnlineNoticeShown: (tag: string) => Promise<void>;
}

/** The stored voice settings of the device. What can't be read or written counts as not chosen yet. */
export const voicePreferences: VoicePreferenceStore = {
  getLanguage: () => readSecret(SERVICES.language).catch(() => null),
  setLanguage: (tag) => writeSecret(SERVICES.language, tag).catch(() => undefined),
  onlineNoticeShown: async (tag) => (await acceptedLanguages()).includes(tag),
  async setOnlineNoticeShown(tag) {
    const accepted = new Set([...(await acceptedLanguages()), tag]);
    await writeSecret(SERVICES.onlineNotice, JSON.stringify([...accepted])).catch(() => undefined);
  },
};

async function acceptedLanguages(): Promise<string[]> {
  try {
    const accepted: unknown = JSON.parse((await readSecret(SERVICES.onlineNotice)) ?? '[]');
    return Array.isArray(accepted) ? accepted : [];
  } catch {
    return [];
  }
}

/** Voice settings in memory only, for tests. */
export function memoryVoicePreferences(
  language: string | null = null,
  { onlineNoticeShown = true } = {},
): VoicePreferenceStore {
  let chosen = language;
  const accepted = new Set<string>();
  return {
    getLanguage: async () => chosen,
    setLanguage: async (tag) => void (chosen = tag),
    onlineNoticeShown: async (tag) => onlineNoticeShown || accepted.has(tag),
    setOnlineNoticeShown: async (tag) => void accepted.add(tag),
  };
}
