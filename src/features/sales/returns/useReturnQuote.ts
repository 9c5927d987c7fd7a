import { useSearch } from '@/data/useSearch';
import { useAuth } from '@/session/useAuth';

import { quoteReturn, type ReturnLineRequest, type ReturnQuote } from './salesReturn';

interface LiveQuote {
  /** The last answer. It stays while the next one is on its way. */
  quote: ReturnQuote | null;
  /** The answer is about these very lines. */
  isCurrent: boolean;
  error: Error | null;
  askAgain: () => void;
}

const TYPING_PAUSE_MS = 400;

/** The present worth of the goods that come back, asked anew whenever they change. */
export function useReturnQuote(invoiceId: string, lines: readonly ReturnLineRequest[]): LiveQuote {
  const { api } = useAuth();
  const isNothing = lines.length === 0;
  const asked = isNothing ? '' : JSON.stringify(lines);
  const answer = useSearch(
    asked,
    async (text) => (text ? quoteReturn(api, { invoiceId, lines: JSON.parse(text) }) : null),
    { pauseMs: TYPING_PAUSE_MS },
  );
  const { found = null, searching, searchAgain } = answer;
  const error = isNothing ? null : answer.error;
  const quote = isNothing || error ? null : found;
  return {
    quote,
    isCurrent: quote !== null && !searching,
    error,
    askAgain: searchAgain,
  };
}
