import { useEffect, useEffectEvent, useState } from 'react';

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
  onFound?: (found: Found, question: Question) => void;
}

export interface Search<Found> {
  /** The last answer. It stays while the next search runs, and when that fails. */
  found: Found | undefined;
  /** What the last answer, or failure, is about. */
  answeredTerm: string;
  error: Error | null;
  searching: boolean;
  searchAgain: () => void;
}

const TYPING_PAUSE_MS = 300;

/** Searches at once when it is switched on, and then whenever the typing pauses; only the latest answer counts. */
export function useSearch<Found>(
  text: string,
  find: (term: string) => Promise<Found>,
  { enabled = true, onFound }: SearchOptions<Found> = {},
): Search<Found> {
  const term = text.trim();
  const [asked, setAsked] = useState<Question>({ term, enabled, isTyped: false });
  const [answer, setAnswer] = useState<{ to?: Question; found?: Found; error: Error | null }>({
    error: null,
  });
  if (asked.term !== term || asked.enabled !== enabled) {
    setAsked({ term, enabled, isTyped: enabled && asked.enabled });
  }

  const search = useEffectEvent(async (isLatest: () => boolean) => {
    try {
      const found = await find(asked.term);
      if (!isLatest()) return;
      setAnswer({ to: asked, found, error: null });
      onFound?.(found, asked);
    } catch (error) {
      if (isLatest()) setAnswer(({ found }) => ({ to: asked, found, error: error as Error }));
    }
  });

  useEffect(() => {
    if (!asked.enabled) return;
    let isLatest = true;
    const timer = setTimeout(() => void search(() => isLatest), asked.isTyped ? TYPING_PAUSE_MS : 0);
    return () => {
      isLatest = false;
      clearTimeout(timer);
    };
  }, [asked]);

  return {
    found: answer.found,
    answeredTerm: answer.to?.term ?? '',
    error: answer.error,
    searching: enabled && answer.to !== asked,
    searchAgain: () => setAsked({ ...asked }),
  };
}
