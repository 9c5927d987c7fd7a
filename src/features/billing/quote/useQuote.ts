import { useDeferredValue } from 'react';

import { useStore } from '@/data/useStore';

import type { QuoteState } from './createQuoteLoop';
import { useCounter } from '../counter/useCounter';

/**
 * What a part of the screen shows of the price. Every keystroke puts the price out of date in many places at
 * once; they follow as soon as the typed digit is on screen.
 */
export function useQuote<Part>(select: (state: QuoteState) => Part): Part {
  return useDeferredValue(useStore(useCounter().quote, select));
}
