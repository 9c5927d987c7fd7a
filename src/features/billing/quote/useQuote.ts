import { startTransition, useEffect, useState } from 'react';

import { saysTheSame } from '@/data/keepUnchanged';

import type { QuoteState } from './createQuoteLoop';
import { useCounter } from '../counter/useCounter';

/**
 * What a part of the screen shows of the price. Every keystroke and every new line puts the price out of date in
 * many places at once; they follow as soon as the digit or the line is on screen.
 */
export function useQuote<Part>(select: (state: QuoteState) => Part): Part {
  const { get, subscribe } = useCounter().quote;
  const [state, setState] = useState(get);

  useEffect(() => {
    const follow = () => {
      const now = get();
      startTransition(() => setState((shown) => (saysTheSame(select(shown), select(now)) ? shown : now)));
    };
    follow();
    return subscribe(follow);
  }, [get, subscribe, select]);

  return select(state);
}
