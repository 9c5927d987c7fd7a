import { differenceOf, type StockCountLine } from './count';

/** Which lines of a count are shown. */
export type CountFilter = 'todo' | 'diff' | 'all';

export const isUncounted = ({ counted }: StockCountLine) => counted === null;
export const differs = (line: StockCountLine) => Boolean(differenceOf(line));

/** A counted line that is typed into once more (`recountedIds`) stays in sight until that is saved. */
export function filterLines(
  lines: readonly StockCountLine[],
  filter: CountFilter,
  recountedIds: readonly string[],
): readonly StockCountLine[] {
  if (filter === 'all') return lines;
  if (filter === 'diff') return lines.filter(differs);
  return lines.filter((line) => isUncounted(line) || recountedIds.includes(line.batchId));
}
