import { sentenceOf } from '@/i18n/localizeError';

import type { ImportProblem } from './ImportProblems';

/** One thing that is wrong with a list, in as many of its rows as it stands. */
export interface ProblemGroup {
  /** The first of them says it for all. */
  problem: ImportProblem;
  /** In the file that was sent; none when it concerns the whole file. */
  lines: number[];
}

/** One group for each column and kind of fault, in the order in which they first appear. */
export function groupProblems(problems: readonly ImportProblem[]): ProblemGroup[] {
  const groups = new Map<string, ProblemGroup>();
  for (const problem of problems) {
    const { line, column, code, message } = problem;
    const key = line ? `${column} ${sentenceOf(code, message)}` : message;
    const group = groups.get(key) ?? { problem, lines: [] };
    if (line) group.lines.push(line);
    groups.set(key, group);
  }
  return [...groups.values()];
}
