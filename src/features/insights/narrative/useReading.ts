import { useEffect, useRef, useState } from 'react';

import { outcomeOf } from '@/data/outcomeOf';
import { speak, stopSpeaking } from '@/devices/readAloud/readAloud';
import type { TextKey } from '@/i18n/translate';
import { DeviceError } from '@/platform/DeviceError';

/** Reads one text aloud at a time, until it ends, is stopped or its card goes away. */
export function useReading() {
  const [isReading, setIsReading] = useState(false);
  const [problem, setProblem] = useState<TextKey | null>(null);
  /** A reading that was stopped ends late; by then the next one may have begun. */
  const latest = useRef(0);

  const stop = async () => {
    latest.current += 1;
    await outcomeOf(stopSpeaking);
    setIsReading(false);
  };

  const read = async (text: string, language: string) => {
    latest.current += 1;
    const number = latest.current;
    setProblem(null);
    setIsReading(true);
    const { failure } = await outcomeOf(() => speak(text, language));
    if (number !== latest.current) return;
    setIsReading(false);
    if (failure) {
      const lacksVoice = failure instanceof DeviceError && failure.code === 'language_missing';
      setProblem(lacksVoice ? 'insights.narrative.noVoice' : 'insights.narrative.cantSpeak');
    }
  };

  useEffect(
    () => () => {
      latest.current += 1;
      void outcomeOf(stopSpeaking);
    },
    [],
  );

  return {
    isReading,
    problem,
    read,
    stop,
    /** For another text. */
    reset: () => {
      setProblem(null);
      return stop();
    },
  };
}
