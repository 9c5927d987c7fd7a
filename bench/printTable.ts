/*
 * Turns the results into lines of text with equally wide columns, and judges each figure against
 * its goal. The first column is aligned left, the others right.
 */
import type { Result } from './scene';

const HEADINGS = ['', 'app', 'yardstick', 'ratio', 'goal', ''];

/** One table of all results. */
export function printTable(results: Result[]): void {
  const rows = [HEADINGS, ...results.map(rowOf)];
  const widths = HEADINGS.map((_, column) => Math.max(...rows.map((row) => row[column]?.length ?? 0)));
  const pad = (cell: string, column: number) =>
    column === 0 ? cell.padEnd(widths[column] ?? 0) : cell.padStart(widths[column] ?? 0);
  console.log(`\n${rows.map((row) => row.map(pad).join('   ')).join('\n')}\n`);
}

function rowOf({ feeling, unit, app, yardstick, goal }: Result): string[] {
  // 4.26 ms prints as "4.3 ms" and 142.6 ms as "143 ms"; megabytes keep their decimal at any size.
  const figure = (value: number) => `${value.toFixed(unit === 'MB' || value < 10 ? 1 : 0)} ${unit}`;
  const ratio = `${(app / yardstick).toFixed(2)}`;
  return [feeling, figure(app), figure(yardstick), ratio, ...judge()];

  // Compares the unrounded figures. A goal in `more` looks at the difference, so it also works
  // with a yardstick of 0, where a ratio can't.
  function judge(): [goal: string, mark: string] {
    if (!goal) return ['', ''];
    if ('times' in goal) return [`at most ${goal.times} times`, mark(app / yardstick <= goal.times)];
    if ('more' in goal) return [`at most ${figure(goal.more)} more`, mark(app - yardstick <= goal.more)];
    return [`at most ${figure(goal.most)}`, mark(app <= goal.most)];
  }
}

function mark(isMet: boolean): string {
  return isMet ? 'met' : 'NOT MET';
}
