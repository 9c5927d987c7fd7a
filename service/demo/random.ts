export interface Random {
  /** A whole number from the first to the last, both included. */
  between: (first: number, last: number) => number;
  pick: <Item>(items: readonly Item[]) => Item;
  /** True so many times out of a hundred. */
  chance: (percent: number) => boolean;
}

/** Always draws the same numbers for the same subject, whatever the others draw: every demo pharmacy is alike. */
export function createRandom(subject: string): Random {
  let state = [...subject].reduce((sum, letter) => Math.imul(sum, 31) + letter.charCodeAt(0), 20_260_401);

  function next(): number {
    state = (state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(state ^ (state >>> 15), state | 1);
    mixed ^= mixed + Math.imul(mixed ^ (mixed >>> 7), mixed | 61);
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32;
  }

  const between = (first: number, last: number) => first + Math.floor(next() * (last - first + 1));
  return {
    between,
    pick: <Item>(items: readonly Item[]) => items[between(0, items.length - 1)] as Item,
    chance: (percent) => next() * 100 < percent,
  };
}
