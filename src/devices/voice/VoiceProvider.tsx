/*
 * Gives the voice controls beneath it one recognizer, the spoken language and what the device can
 * do. Two effects fill in availability and the stored language after the first render, so children
 * start with no voice input and the usual language. The supported locales wait until a control
 * calls loadLocales, and then extend the options.
 */
import { useEffect, useRef, useState, type ReactNode } from 'react';

import { createNativeRecognizer, type SpeechRecognizer } from './speechRecognizer';
import { VoiceContext } from './useVoice';
import { languageOptions, NO_LOCALES, normalizeTag, type DeviceLocales } from './voiceLanguages';
import { USUAL_LANGUAGE, voicePreferences, type VoicePreferenceStore } from './voicePreferences';

interface VoiceProviderProps {
  recognizer?: SpeechRecognizer;
  preferences?: VoicePreferenceStore;
  children: ReactNode;
}

/** Knows whether the device can hear, and in which language the user speaks to it. */
export function VoiceProvider({
  recognizer: given,
  preferences = voicePreferences,
  children,
}: VoiceProviderProps) {
  const [native] = useState(createNativeRecognizer);
  const recognizer = given ?? native;
  const [ability, setAbility] = useState({ available: false, onDevice: false });
  const [language, setSpokenLanguage] = useState(USUAL_LANGUAGE);
  const [deviceLocales, setDeviceLocales] = useState<DeviceLocales | null>(null);
  const hasAskedForLocales = useRef(false);

  useEffect(() => {
    // Cleared on cleanup, so a late answer from a replaced recognizer, or after unmounting,
    // changes no state.
    let isInUse = true;
    recognizer
      .isAvailable()
      .then(({ available, onDevice }) => {
        if (isInUse && available) setAbility({ available, onDevice: Boolean(onDevice) });
      })
      .catch(() => undefined);
    return () => {
      isInUse = false;
    };
  }, [recognizer]);

  useEffect(() => {
    let isInUse = true;
    preferences
      .getLanguage()
      .then((stored) => {
        if (isInUse && stored) setSpokenLanguage(normalizeTag(stored));
      })
      .catch(() => undefined);
    return () => {
      isInUse = false;
    };
  }, [preferences]);

  const setLanguage = (tag: string) => {
    // "hi_in" is kept as "hi-IN", and a blank tag becomes the usual language, so the state never
    // holds an empty tag.
    const chosen = normalizeTag(tag) || USUAL_LANGUAGE;
    setSpokenLanguage(chosen);
    preferences.setLanguage(chosen).catch(() => undefined);
  };

  const loadLocales = async () => {
    if (hasAskedForLocales.current) return;
    // Set before the await, so a second call during the request doesn't ask again. A failed
    // request isn't repeated either: it ends as NO_LOCALES, which leaves the pinned languages to
    // choose from.
    hasAskedForLocales.current = true;
    const reported = await recognizer.getSupportedLocales().catch(() => null);
    setDeviceLocales(reported ?? NO_LOCALES);
  };

  const options = languageOptions(deviceLocales ?? NO_LOCALES);
  return (
    <VoiceContext
      value={{
        recognizer,
        preferences,
        ...ability,
        language,
        setLanguage,
        deviceLocales,
        loadLocales,
        options,
      }}
    >
      {children}
    </VoiceContext>
  );
}
