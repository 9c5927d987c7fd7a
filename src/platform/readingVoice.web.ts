import { DeviceError } from './DeviceError';
import type { ReadingVoice } from './nativeModules';

const VOICES_TIMEOUT_MS = 5000;
/** What a reading ends with when it is stopped. */
const STOPPED = ['canceled', 'interrupted'];

let readings = 0;
/** A browser forgets to report the end of an utterance that nobody holds. */
let spoken: SpeechSynthesisUtterance | undefined;

const browserVoice: ReadingVoice = {
  async speak(text, language) {
    speechSynthesis.cancel();
    const reading = (readings += 1);
    const voice = await voiceFor(language);
    // Some voices fall silent within a long text, so they get it sentence by sentence.
    for (const sentence of text.split(/(?<=[.!?।])\s+/)) {
      if (reading !== readings) return;
      await say(sentence, voice);
    }
  },

  async stop() {
    readings += 1;
    speechSynthesis.cancel();
  },
};

/** The Indian voice of a language, and one that speaks on the device itself, come first. */
async function voiceFor(language: string): Promise<SpeechSynthesisVoice> {
  const [best] = (await knownVoices())
    .filter(({ lang }) => lang.toLowerCase().startsWith(language))
    .sort((one, other) => suitability(other) - suitability(one));
  if (!best) throw new DeviceError('language_missing', `This browser has no voice for "${language}"`);
  return best;
}

function suitability({ lang, localService }: SpeechSynthesisVoice): number {
  return (/IN$/i.test(lang) ? 2 : 0) + (localService ? 1 : 0);
}

/** Browsers look for their voices only once somebody asks for them. */
async function knownVoices(): Promise<SpeechSynthesisVoice[]> {
  if (speechSynthesis.getVoices().length === 0) {
    await new Promise((resolve) => {
      speechSynthesis.onvoiceschanged = resolve;
      setTimeout(resolve, VOICES_TIMEOUT_MS);
    });
  }
  return speechSynthesis.getVoices();
}

function say(sentence: string, voice: SpeechSynthesisVoice): Promise<void> {
  return new Promise((resolve, reject) => {
    const utterance = new SpeechSynthesisUtterance(sentence);
    utterance.voice = voice;
    utterance.lang = voice.lang;
    utterance.onend = () => resolve();
    utterance.onerror = ({ error }) =>
      STOPPED.includes(error) ? resolve() : reject(new DeviceError(error, 'The reading was cut short'));
    spoken = utterance;
    speechSynthesis.speak(spoken);
  });
}

export function readingVoice(): ReadingVoice | undefined {
  return 'speechSynthesis' in window ? browserVoice : undefined;
}
