import { useEffect, useEffectEvent, useState } from 'react';

import { outcomeOf } from './outcomeOf';
import { useAnotherTry } from './useAnotherTry';
import { TYPING_PAUSE_MS } from './useDebouncedValue';

/** What is looked for; every change makes another question. */
interface Question {
  term: string;
  enabled: boolean;
  /** The text was changed since the search was switched on. */
  isTyped: boolean;
}

interface SearchOptions<Found> {
  /** While off, nothing is searched, and answers that are still on their way are dropped. */
  enabled?: boolean;
  /** Searches once before it is switched on, to have something to show at once. */
  ahead?: boolean;
  /** How long typing has to rest. */
  pauseMs?: number;
  onFound?: (found: Found, question: Question) => void;
}

export interface Search<Found> {
  /** The last answer. It stays while the next search runs, and when that fails. */
  found: Found | undefined;
  /** What the last answer, or failure, is about. */
  answeredTerm: string;
  error: Error | null;
  /** The answer is still to come; while the search is off, that to the next one. */
  searching: boolean;
  searchAgain: () => void;
}

/** Searches at once when it is switched on, and then whenever the typing pauses; only the latest answer counts. */
export function useSearch<Found>(
  text: string,
  find: (term: string) => Promise<Found>,
  { enabled: isOn = true, ahead = false, pauseMs = TYPING_PAUSE_MS, onFound }: SearchOptions<Found> = {},
): Search<Found> {
  const term = text.trim();
  const [answer, setAnswer] = useState<{ to?: Question; found?: Found; error: Error | null }>({
    error: null,
  });
  const isAhead = ahead && !isOn && !answer.to;
  const enabled = isOn || isAhead;
  const [asked, setAsked] = useState<Question>({ term, enabled, isTyped: false });
  if (asked.term !== term || asked.enabled !== enabled) {
    setAsked({ term, enabled, isTyped: enabled && asked.enabled });
  }

  const search = useEffectEvent(async (isLatest: () => boolean) => {
    const { result, failure } = await outcomeOf(() => find(asked.term));
    if (!isLatest()) return;
    // Nobody has asked yet for what was searched ahead, so nobody hears of its failure.
    setAnswer(({ found }) => ({ to: asked, found: failure ? found : result, error: isOn ? failure : null }));
    if (!failure) onFound?.(result, asked);
  });

  useEffect(() => {
    if (!asked.enabled) return;
    let isLatest = true;
    const ask = () => void search(() => isLatest);
    const canWait = asked.isTyped || !isOn;
    if (!canWait) ask();
    const timer = canWait ? setTimeout(ask, pauseMs) : undefined;
    return () => {
      isLatest = false;
      clearTimeout(timer);
    };
  }, [asked, isOn, pauseMs]);

  const searchAgain = () => setAsked({ ...asked });
  useAnotherTry(asked.enabled ? answer.error : null, searchAgain);

  return {
    found: answer.found,
    answeredTerm: answer.to?.term ?? '',
    error: answer.error,
    searching: answer.to !== asked,
    searchAgain,
  };
}
