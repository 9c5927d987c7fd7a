import { createContext, use } from 'react';

import type { SpeechRecognizer } from './speechRecognizer';
import { languageOptions, type DeviceLocales, type LanguageOption } from './voiceLanguages';
import { USUAL_LANGUAGE, type VoicePreferenceStore } from './voicePreferences';

/** What every voice control shares. */
interface VoiceValue {
  recognizer: SpeechRecognizer | null;
  preferences: VoicePreferenceStore | null;
  /** Voice input can be offered on this device. */
  available: boolean;
  /** The device itself recognises speech. */
  onDevice: boolean;
  language: string;
  /** Chooses the language for every voice control and remembers it. */
  setLanguage: (tag: string) => void;
  /** Null until somebody has spoken. */
  deviceLocales: DeviceLocales | null;
  loadLocales: () => void;
  options: readonly LanguageOption[];
}

export const VoiceContext = createContext<VoiceValue>({
  recognizer: null,
  preferences: null,
  available: false,
  onDevice: false,
  language: USUAL_LANGUAGE,
  setLanguage: () => {},
  deviceLocales: null,
  loadLocales: () => {},
  options: languageOptions(),
});

export function useVoice(): VoiceValue {
  return use(VoiceContext);
}
