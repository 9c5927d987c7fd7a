/** The longest time between two letters of a scanner; nobody types a code that fast. */
export const LETTER_MS = 50;
/** The longest time between a scanner's last letter and its return key. */
export const RETURN_MS = 100;

/** Takes what a scanner types outside the fields that are meant for codes. */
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

/** Takes scans while no search is in sight, and drops them. */
export const NOBODY: ScanTaker = { focus: () => {}, take: () => {} };

export const scanTaker = (): ScanTaker => takers.at(-1) ?? NOBODY;
