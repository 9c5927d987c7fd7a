import { createContext, use } from 'react';

import type { Counter } from './createCounter';

export const CounterContext = createContext<Counter | null>(null);

/** The counter that a piece of its screen belongs to. Read its parts with `useStore`. */
export function useCounter(): Counter {
  const counter = use(CounterContext);
  if (!counter) throw new Error('There is no counter around this component.');
  return counter;
}
