import { useState, useSyncExternalStore } from 'react';

import type { Store } from './createStore';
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
