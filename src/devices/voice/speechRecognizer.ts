import { DeviceError } from '@/platform/DeviceError';
import type { SpeechEvent } from '@/platform/nativeModules';
import { askToUse, mayUse, type PermissionStatus, type Rationale } from '@/platform/permission';
import { onSpeechEvent, speechModule } from '@/platform/speech';

import { NO_LOCALES, SERVER_LANGUAGES, type DeviceLocales } from './voiceLanguages';

interface StartOptions {
  locale: string;
  /** Names that are likely to be said. */
  hints?: readonly string[];
  partial: boolean;
  maxResults: number;
  maxSeconds: number;
}

/** Listens to one phrase at a time and reports it by events: as text, or as a recording for the server. */
export interface SpeechRecognizer {
  isAvailable: () => Promise<{ available: boolean; onDevice: boolean }>;
  getSupportedLocales: () => Promise<DeviceLocales>;
  checkPermission: () => Promise<boolean>;
  requestPermission: (rationale: Rationale) => Promise<PermissionStatus>;
  start: (options: StartOptions) => Promise<void>;
  stop: () => Promise<void>;
  cancel: () => Promise<void>;
  /** Gives the function that removes the listener. */
  addListener: (onEvent: (event: SpeechEvent) => void) => () => void;
}

const deafRecognizer: SpeechRecognizer = {
  isAvailable: async () => ({ available: false, onDevice: false }),
  getSupportedLocales: async () => NO_LOCALES,
  checkPermission: async () => false,
  requestPermission: async () => 'denied',
  start: async () => {
    throw new DeviceError('unavailable', 'Speech recognition is not available');
  },
  stop: async () => {},
  cancel: async () => {},
  addListener: () => () => {},
};

/** The device's own recognizer, or one that says that there is none. */
export function createNativeRecognizer(): SpeechRecognizer {
  const speech = speechModule();
  if (!speech) return deafRecognizer;
  return {
    isAvailable: () => speech.isAvailable(),
    getSupportedLocales: async () => ({ ...NO_LOCALES, online: SERVER_LANGUAGES }),
    checkPermission: () => mayUse('microphone'),
    requestPermission: (rationale) => askToUse('microphone', rationale),
    start: ({ locale, maxSeconds, hints = [] }) => speech.start({ maxSeconds, locale, hints }),
    stop: () => speech.stop(),
    cancel: () => speech.cancel(),
    addListener: onSpeechEvent,
  };
}
