import type { Language } from '@/i18n/languages';
import { DeviceError } from '@/platform/DeviceError';
import { readingVoice } from '@/platform/readingVoice';

/** Whether the device can read a text aloud. */
export function canSpeak(): boolean {
  return readingVoice() !== undefined;
}

/**
 * Reads a text aloud in "en" or "hi" and resolves when the reading has ended or was stopped. Without a voice for
 * the language it fails with the code "language_missing".
 */
export async function speak(text: string, language: Language): Promise<void> {
  const voice = readingVoice();
  if (!voice) throw new DeviceError('unavailable', 'Reading aloud is not available');
  await voice.speak(text, language);
}

export async function stopSpeaking(): Promise<void> {
  await readingVoice()?.stop?.();
}
