/** From one letter of a scanner to the next; nobody types a code that fast. */
export const LETTER_MS = 50;
/** From its last letter to the return key. */
export const RETURN_MS = 100;

/** Where goes what a scanner types outside the fields that are meant for it. */
export interface ScanTaker {
  /** Makes the search's field ready for the letters that follow. */
  focus: () => void;
  take: (code: string) => void;
}

const takers: ScanTaker[] = [];

/** Names the taker of scans until the function that it gives is called. The latest one counts. */
export function takeScans(taker: ScanTaker): () => void {
  const own = { ...taker };
  takers.push(own);
  return () => void takers.splice(takers.indexOf(own), 1);
}

/** Takes what belongs to no search. */
export const NOBODY: ScanTaker = { focus: () => {}, take: () => {} };

export const scanTaker = (): ScanTaker => takers.at(-1) ?? NOBODY;
