import type { ApiClient } from '@/api/createApiClient';
import { createStore } from '@/data/useStore';
import type { Recording, SpeechEvent, SpeechResult } from '@/platform/nativeModules';

import type { SpeechRecognizer } from './speechRecognizer';
import { voiceHints } from './voiceHints';
import { serverLanguage } from './voiceLanguages';
import type { VoicePreferenceStore } from './voicePreferences';
import { MIC_RATIONALE, transcribeError } from './voiceTexts';

export type VoicePhase =
  | 'idle'
  /** Waits until the user allows the microphone. */
  | 'permission'
  /** Waits until the user agrees that the pharmacy's server may hear the recording. */
  | 'online'
  | 'starting'
  | 'listening'
  | 'processing'
  /** The server turns the recording into text. */
  | 'transcribing'
  | 'done'
  | 'error';

export interface VoiceAlternative {
  transcript: string;
  /** -1 when nobody rated it. */
  confidence: number;
}

export interface VoiceState {
  phase: VoicePhase;
  /** What has been understood so far. */
  partial: string;
  /** Best first; empty unless done. */
  results: readonly VoiceAlternative[];
  error: string | null;
  /** Loudness, from 0 to 1. */
  level: number;
  language: string | null;
}

/** What one voice input works with from its start to its end, whatever changes around it. */
export interface VoiceRequest {
  recognizer: SpeechRecognizer;
  preferences: VoicePreferenceStore | null;
  api?: ApiClient;
  /** What is expected to be said. */
  context?: 'products' | 'order';
  language: string;
}

/** A recording ends by itself after that. */
const MAX_SECONDS = 30;
const TRANSCRIBE_TIMEOUT_MS = 45_000;
const MAX_RESULTS = 5;

const IDLE: VoiceState = { phase: 'idle', partial: '', results: [], error: null, level: 0, language: null };

/**
 * Turns speech into text, one input at a time: permission, the notice about recordings, the recognizer, and the
 * server for what the device only recorded.
 */
export function createVoiceSession() {
  const state = createStore(IDLE);
  let request: VoiceRequest | null = null;
  /** Set from just before the recognizer starts until it has reported its end. */
  let stopHearing: (() => void) | null = null;
  let isMicOpen = false;
  /** Every step takes a number. An answer that arrives under an older one changes nothing. */
  let lastStep = 0;

  function update(change: Partial<VoiceState>): void {
    state.set({ ...state.get(), ...change });
  }

  function enter(phase: VoicePhase): void {
    update({ ...IDLE, phase, language: request?.language ?? null });
  }

  function fail(error: string): void {
    update({ phase: 'error', error, level: 0 });
  }

  function removeListener(): void {
    stopHearing?.();
    stopHearing = null;
  }

  async function listen(wanted: VoiceRequest): Promise<void> {
    const step = (lastStep += 1);
    request = wanted;
    removeListener();
    const isAllowed = await wanted.recognizer.checkPermission().catch(() => false);
    if (step !== lastStep) return;
    if (isAllowed) await askOnce(wanted);
    else enter('permission');
  }

  async function allow(): Promise<void> {
    if (!request || state.get().phase !== 'permission') return;
    const step = (lastStep += 1);
    const { recognizer } = request;
    const answer = await recognizer.requestPermission(MIC_RATIONALE).catch(() => 'denied');
    if (step !== lastStep) return;
    if (answer === 'granted') await askOnce(request);
    else fail(answer === 'never_ask_again' ? 'blocked' : 'denied');
  }

  /** Nothing is recorded in a language until the user has agreed to where the recording goes. */
  async function askOnce({ preferences, language }: VoiceRequest): Promise<void> {
    const step = (lastStep += 1);
    const hasAgreed = preferences ? await preferences.onlineNoticeShown(language).catch(() => false) : true;
    if (step !== lastStep) return;
    if (hasAgreed) await start();
    else enter('online');
  }

  async function acceptOnline(): Promise<void> {
    if (!request || state.get().phase !== 'online') return;
    request.preferences?.setOnlineNoticeShown(request.language).catch(() => undefined);
    await start();
  }

  async function start(): Promise<void> {
    if (!request) return;
    const step = (lastStep += 1);
    const { recognizer, api, context, language } = request;
    enter('starting');
    isMicOpen = false;
    stopHearing = recognizer.addListener(hear);
    const hints = api && context ? await voiceHints(api) : [];
    if (step !== lastStep) return;
    // The user has already switched the microphone off again.
    if (state.get().phase === 'processing') return cancel();
    isMicOpen = true;
    try {
      await recognizer.start({
        locale: language,
        partial: true,
        maxResults: MAX_RESULTS,
        maxSeconds: MAX_SECONDS,
        ...(hints.length > 0 && { hints }),
      });
    } catch (error) {
      if (step !== lastStep) return;
      removeListener();
      fail((error as { code?: string }).code ?? 'start_failed');
    }
  }

  function hear(event: SpeechEvent): void {
    switch (event.type) {
      case 'ready':
      case 'begin':
        return update({ phase: 'listening' });
      case 'volume':
        return update({ level: event.level ?? levelOf(event.rms) });
      case 'partial': {
        const [best] = alternatives(event.results);
        return best && update({ phase: 'listening', partial: best.transcript });
      }
      case 'speechEnd':
        return update({ phase: 'processing', level: 0 });
      case 'final':
        return finish(event.results);
      case 'recorded':
        return void transcribe(event.audio);
      case 'error':
        return fail(event.code ?? 'unknown');
      case 'end':
        removeListener();
        if (['starting', 'listening', 'processing'].includes(state.get().phase)) fail('no_match');
    }
  }

  function finish(heard: readonly SpeechResult[] | undefined): void {
    const results = alternatives(heard);
    const [best] = results;
    if (best) update({ phase: 'done', results, partial: best.transcript, level: 0 });
    else fail('no_match');
  }

  async function transcribe(audio: Recording): Promise<void> {
    if (!request) return;
    const step = (lastStep += 1);
    const { api, context, language } = request;
    update({ phase: 'transcribing', level: 0 });
    if (!api) return fail('server');
    try {
      const body = { language: serverLanguage(language), audio, context };
      const options = { asks: true, timeoutMs: TRANSCRIBE_TIMEOUT_MS };
      const answer = await api.post<{ text?: string } | null>('/api/v1/voice/transcribe', body, options);
      if (step === lastStep) finish([{ transcript: answer?.text ?? '' }]);
    } catch (error) {
      if (step === lastStep) fail(transcribeError(error as { status?: number; code?: string }));
    }
  }

  /** Ends listening; the result follows. */
  function stop(): void {
    if (state.get().phase !== 'starting' && state.get().phase !== 'listening') return;
    update({ phase: 'processing', level: 0 });
    if (isMicOpen) request?.recognizer.stop().catch(() => undefined);
  }

  /** Drops the input, however far it has come. */
  function cancel(): void {
    lastStep += 1;
    if (stopHearing) request?.recognizer.cancel().catch(() => undefined);
    removeListener();
    request = null;
    update(IDLE);
  }

  return {
    getState: state.get,
    subscribe: state.subscribe,
    listen,
    allow,
    acceptOnline,
    stop,
    cancel,
  };
}

/** Recognizers rate loudness from about -2 to 10. */
function levelOf(rms = -2): number {
  return Math.min(1, Math.max(0, (rms + 2) / 12));
}

/** What was understood, each wording once. */
function alternatives(results: readonly SpeechResult[] = []): VoiceAlternative[] {
  const byWording = new Map<string, VoiceAlternative>();
  for (const { transcript: heard, confidence } of results) {
    const transcript = String(heard ?? '').trim();
    const wording = transcript.toLowerCase().replace(/\s+/g, ' ');
    if (!wording || byWording.has(wording)) continue;
    byWording.set(wording, { transcript, confidence: typeof confidence === 'number' ? confidence : -1 });
  }
  return [...byWording.values()];
}
