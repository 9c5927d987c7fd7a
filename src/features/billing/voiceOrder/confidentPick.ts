import { isAnotherMedicine } from '@/features/catalog/products/isAnotherMedicine';
import { plainWords } from '@/format/words';

import { searchSpellings } from './searchSpellings';

interface Candidate {
  name: string;
  /** Absent on rows that are active. */
  isActive?: boolean;
}

/** The one product that a heard or read name can only mean; null when somebody has to choose. */
export function confidentPick<Found extends Candidate>(
  name: string,
  candidates: readonly Found[] | null | undefined,
): Found | null {
  const active = candidates?.filter(({ isActive }) => isActive !== false) ?? [];
  const said = searchSpellings(name);
  const possible = active.filter(
    (candidate) => !said.some((text) => isAnotherMedicine(text, candidate.name)),
  );
  if (active.length === 1) return possible[0] ?? null;

  const spellings = said.map(wordsOf).filter(Boolean);
  const hits = possible.filter((candidate) => {
    const words = `${wordsOf(candidate.name)} `;
    return spellings.some((spelling) => words.startsWith(`${spelling} `));
  });
  return hits.length === 1 ? (hits[0] ?? null) : null;
}

function wordsOf(text: string): string {
  return plainWords(text).join(' ');
}
