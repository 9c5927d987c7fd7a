import { nativeModule, type ReadingVoice } from './nativeModules';

/** Reads texts aloud; undefined where the device can't. */
export function readingVoice(): ReadingVoice | undefined {
  return nativeModule('ZorvSpeak');
}
