import { nativeModule, onModuleEvent, type SpeechEvent, type SpeechModule } from './nativeModules';

/** Turns speech into text, or records it; undefined where the device can do neither. */
export function speechModule(): SpeechModule | undefined {
  return nativeModule('ZorvSpeech');
}

export function onSpeechEvent(onEvent: (event: SpeechEvent) => void): () => void {
  return onModuleEvent('ZorvSpeech', 'ZorvSpeechEvent', onEvent);
}
