import { t as currentT, type TextKey, type Translate } from '@/i18n/translate';

import { languageName } from './voiceLanguages';

interface Circumstances {
  /** The voice language of the input. */
  language: string;
  /** The device has no network. */
  offline: boolean;
  /** The device should understand the language without a network. */
  offlinePack: boolean;
}

const MESSAGES: Partial<Record<string, TextKey>> = {
  denied: 'voice.errors.denied',
  permission: 'voice.errors.denied',
  blocked: 'voice.errors.blocked',
  unavailable: 'voice.errors.unavailable',
  network: 'voice.errors.network',
  language_not_supported: 'voice.errors.languageNotSupported',
  language_unavailable: 'voice.errors.languageUnavailable',
  no_speech: 'voice.errors.noSpeech',
  no_match: 'voice.errors.noMatch',
  audio: 'voice.errors.audio',
  busy: 'voice.errors.busy',
  too_long: 'voice.errors.tooLong',
  server: 'voice.errors.server',
  server_unavailable: 'voice.errors.serverUnavailable',
};

/** The reason why the server couldn't turn a recording into text, by the answer's status and code. */
export function transcribeError({ status, code }: { status?: number; code?: string }): string {
  if (status === 503 || code === 'voice.unavailable') return 'server_unavailable';
  if (status === 429) return 'busy';
  if (status === 413) return 'too_long';
  return status ? 'server' : 'network';
}

/** Tells the user why nothing was understood, and what to do instead. */
export function voiceMessage(
  code: string,
  { language, offline, offlinePack }: Circumstances,
  t: Translate,
): string {
  const name = languageName(language, t);
  if (code === 'network' && offline) {
    return t(offlinePack ? 'voice.errors.offlinePackUnused' : 'voice.errors.offlineNoPack', { name });
  }
  return t(MESSAGES[code] ?? 'voice.errors.stopped', { name });
}

/** The reason that the system shows when it asks for the microphone, in the present language. */
export const MIC_RATIONALE = {
  get title() {
    return currentT('voice.mic.title');
  },
  get message() {
    return currentT('voice.mic.message');
  },
  get buttonPositive() {
    return currentT('voice.mic.allow');
  },
  get buttonNegative() {
    return currentT('common.actions.notNow');
  },
};
