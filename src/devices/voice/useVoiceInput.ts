import { useEffect, useEffectEvent, useState, useSyncExternalStore } from 'react';

import { useT } from '@/i18n/useLanguage';
import { openAppSettings } from '@/platform/openLink';
import { useIsOffline } from '@/platform/useIsOffline';
import { useAuth } from '@/session/useAuth';

import {
  createVoiceSession,
  type VoiceAlternative,
  type VoicePhase,
  type VoiceRequest,
  type VoiceState,
} from './createVoiceSession';
import { useVoice } from './useVoice';
import { normalizeTag } from './voiceLanguages';
import { voiceMessage } from './voiceTexts';

interface VoiceInputOptions extends Pick<VoiceRequest, 'context'> {
  /** Called once for each input that was understood, the best result first. */
  onResult?: (results: readonly VoiceAlternative[]) => void;
}

/** One microphone of a screen: what it is doing, and what the user can do next. */
export interface VoiceInput extends VoiceState {
  language: string;
  /** Why nothing was understood. */
  message: string | null;
  active: boolean;
  /** Listens in the given language, or in the one that the user speaks. */
  listen: (language?: string) => void;
  allow: () => void;
  acceptOnline: () => void;
  /** Ends listening; the result follows. */
  stop: () => void;
  cancel: () => void;
  openSettings: () => void;
}

const ACTIVE: readonly VoicePhase[] = ['permission', 'starting', 'listening', 'processing', 'transcribing'];

/** Voice input for one part of a screen; it ends when that part goes away. */
export function useVoiceInput({ onResult, context }: VoiceInputOptions = {}): VoiceInput {
  const t = useT();
  const voice = useVoice();
  const { api } = useAuth();
  const offline = useIsOffline();
  const [session] = useState(createVoiceSession);
  const state = useSyncExternalStore(session.subscribe, session.getState);
  const { recognizer, preferences } = voice;
  const { phase, error, results } = state;
  const language = state.language ?? voice.language;

  const deliver = useEffectEvent((understood: readonly VoiceAlternative[]) => onResult?.(understood));
  useEffect(() => {
    if (results.length > 0) deliver(results);
  }, [results]);

  useEffect(() => session.cancel, [session, recognizer]);

  const listen = (tag?: string) => {
    if (!recognizer) return;
    voice.loadLocales();
    const spoken = normalizeTag(tag) || normalizeTag(voice.language);
    void session.listen({ recognizer, preferences, api, context, language: spoken });
  };

  function message(code: string): string {
    const installed = voice.deviceLocales?.installed ?? [];
    const offlinePack = installed.map(normalizeTag).includes(normalizeTag(language));
    return voiceMessage(code, { language, offline, offlinePack }, t);
  }

  return {
    ...state,
    language,
    message: phase === 'error' && error !== null ? message(error) : null,
    active: ACTIVE.includes(phase),
    listen,
    allow: session.allow,
    acceptOnline: session.acceptOnline,
    stop: session.stop,
    cancel: session.cancel,
    openSettings: () => void openAppSettings?.().catch(() => undefined),
  };
}

/** How the microphone button, the panel and the language picker of one voice input work together. */
export function useVoiceControls(voice: VoiceInput) {
  const [isPicking, setIsPicking] = useState(false);
  const isListening = voice.active && voice.phase !== 'permission';
  return {
    isListening,
    mic: { listening: isListening, onPress: () => (isListening ? voice.stop() : voice.listen()) },
    panel: {
      voice,
      onChangeLanguage: () => {
        voice.cancel();
        setIsPicking(true);
      },
    },
    picker: {
      visible: isPicking,
      onDismiss: () => setIsPicking(false),
      onPick: (language: string) => {
        setIsPicking(false);
        voice.listen(language);
      },
    },
  };
}
