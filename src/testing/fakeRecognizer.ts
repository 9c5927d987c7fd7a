/*
 * Builds a speech recognizer that needs no device: its default methods resolve without doing any
 * work, and the code under test subscribes to a listener set that the test feeds through `hear`.
 */
import { act } from '@testing-library/react-native';

import type { SpeechRecognizer } from '@/devices/voice/speechRecognizer';
import { NO_LOCALES, SERVER_LANGUAGES } from '@/devices/voice/voiceLanguages';
import type { SpeechEvent } from '@/platform/nativeModules';

/** A device that hears what the test says: `hear` reports an event as the recognizer would. */
export function fakeRecognizer(replacements: Partial<SpeechRecognizer> = {}) {
  const listeners = new Set<(event: SpeechEvent) => void>();
  // Replacements are spread last and win over these defaults. One for `addListener` bypasses the
  // set, and `hear` then no longer reaches those who subscribe.
  const recognizer = {
    isAvailable: async () => ({ available: true, onDevice: false }),
    getSupportedLocales: async () => ({ ...NO_LOCALES, online: SERVER_LANGUAGES }),
    checkPermission: jest.fn(async () => true),
    requestPermission: jest.fn(async () => 'granted' as const),
    start: jest.fn(async () => {}),
    stop: jest.fn(async () => {}),
    cancel: jest.fn(async () => {}),
    addListener(listener: (event: SpeechEvent) => void) {
      listeners.add(listener);
      return () => void listeners.delete(listener);
    },
    ...replacements,
  };
  return {
    ...recognizer,
    // An event reaches every listener before the next one is sent. Await the result, since `act`
    // is asynchronous here.
    hear: (...events: SpeechEvent[]) =>
      act(async () => events.forEach((event) => listeners.forEach((listener) => listener(event)))),
  };
}
