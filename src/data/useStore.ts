import { useState, useSyncExternalStore } from 'react';

import { saysTheSame } from './keepUnchanged';

/** A part of a store's state. The component is drawn again only when that part says something else. */
export function useStore<State, Part>(
  { subscribe, get }: Pick<Store<State>, 'subscribe' | 'get'>,
  select: (state: State) => Part,
): Part {
  const [settled] = useState(() => keepWhileTheSame<Part>());
  return useSyncExternalStore(subscribe, () => settled(select(get())));
}

/** Answers the part it was given before for as long as new ones say the same. */
function keepWhileTheSame<Part>() {
  let kept: { part: Part } | undefined;
  return (part: Part): Part => {
    if (!kept || !saysTheSame(kept.part, part)) kept = { part };
    return kept.part;
  };
}

/** State that lives beside React, for what is read and changed faster than whole screens are drawn. */
export interface Store<State> {
  get: () => State;
  set: (state: State) => void;
  subscribe: (listener: () => void) => () => void;
}

export function createStore<State>(first: State): Store<State> {
  const listeners = new Set<() => void>();
  let current = first;
  return {
    get: () => current,
    set(state) {
      if (Object.is(state, current)) return;
      current = state;
      for (const listener of [...listeners]) listener();
    },
    subscribe(listener) {
      listeners.add(listener);
      return () => {
        listeners.delete(listener);
      };
    },
  };
}
