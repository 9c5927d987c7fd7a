import { nativeModule } from './nativeModules';

export interface ReadingVoice {
  /** Resolves when the reading has ended or was stopped; fails with "language_missing" without a voice for it. */
  speak: (text: string, language: string) => Promise<void>;
  stop?: () => Promise<void>;
}

/** Reads texts aloud; undefined where the device can't. */
export function readingVoice(): ReadingVoice | undefined {
  return nativeModule('ZorvSpeak');
}
