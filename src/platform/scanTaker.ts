/** Where goes what a scanner types outside the fields that are meant for it. */
export interface ScanTaker {
  /** Makes the search's field ready for the letters that follow. */
  focus: () => void;
  take: (code: string) => void;
}

const takers: ScanTaker[] = [];

/** Names the taker of scans for as long as it is in sight; ends with the function that it gives. The latest one counts. */
export function takeScans(taker: ScanTaker): () => void {
  const own = { ...taker };
  takers.push(own);
  return () => void takers.splice(takers.indexOf(own), 1);
}

/** Takes what belongs to no search. */
export const NOBODY: ScanTaker = { focus: () => {}, take: () => {} };

export const scanTaker = (): ScanTaker => takers.at(-1) ?? NOBODY;
