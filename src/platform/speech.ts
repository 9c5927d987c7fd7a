import { nativeModule, onModuleEvent } from './nativeModules';

const SPEECH_EVENT = 'ZorvSpeechEvent';

export interface SpeechResult {
  transcript?: unknown;
  confidence?: unknown;
}

/** What the recognizer reports while somebody speaks. */
export type SpeechEvent =
  | { type: 'ready' | 'begin' | 'speechEnd' | 'end' }
  | { type: 'volume'; level?: number; rms?: number }
  | { type: 'partial' | 'final'; results?: readonly SpeechResult[] }
  /** Not recognised on the device; the recording goes to the server as it is. */
  | { type: 'recorded'; audio: unknown }
  | { type: 'error'; code?: string };

export interface SpeechModule {
  isAvailable: () => Promise<{ available: boolean; onDevice: boolean }>;
  start: (options: { maxSeconds: number; locale: string; hints: readonly string[] }) => Promise<void>;
  /** Ends listening; the result follows. */
  stop: () => Promise<void>;
  /** Drops what was said. */
  cancel: () => Promise<void>;
}

/** Turns speech into text, or records it; undefined where the device can do neither. */
export function speechModule(): SpeechModule | undefined {
  return nativeModule('ZorvSpeech');
}

export function onSpeechEvent(onEvent: (event: SpeechEvent) => void): () => void {
  return onModuleEvent('ZorvSpeech', SPEECH_EVENT, onEvent);
}
