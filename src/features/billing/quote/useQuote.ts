import { startTransition, useEffect, useState } from 'react';

import { isRefusal } from '@/api/ApiError';
import { saysTheSame } from '@/data/keepUnchanged';
import { useAnotherTry } from '@/data/useAnotherTry';
import { useEachFocus } from '@/data/useEachFocus';
import { useStore } from '@/data/useStore';
import { todayIst } from '@/format/dates';
import { useNow } from '@/format/useNow';
import { useNotificationEffect } from '@/live/useNotificationEffect';
import { useIsOffline } from '@/platform/useIsOffline';

import type { QuoteLoop, QuoteState } from './createQuoteLoop';
import { useCounter } from '../counter/useCounter';

/**
 * The part of the price that a piece of the screen shows. It follows a moment after the typed digit or the
 * new line, which many pieces at once would hold up.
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

/** Lets the bill on screen be priced again when somebody else may have changed its price. */
export function useFreshQuote(quote: QuoteLoop): void {
  const isOffline = useIsOffline();
  const error = useStore(quote, (state) => state.error);
  const today = todayIst(useNow());

  useEffect(() => quote.setOnline(!isOffline), [quote, isOffline]);
  useEffect(() => quote.stop, [quote]);
  // At midnight a batch may have expired that a bill still names.
  useEffect(() => void quote.askAgain(), [quote, today]);
  useAnotherTry(error, () => void quote.askAgain());
  useNotificationEffect(['stock.changed'], ({ payload }) =>
    quote.stockChanged((payload.productIds ?? []) as string[]),
  );
  // What was refused may have been put right on another screen: a closed year, a rate, a customer's limit.
  useEachFocus(() => {
    if (isRefusal(quote.get().error)) void quote.askAgain();
  });
}
