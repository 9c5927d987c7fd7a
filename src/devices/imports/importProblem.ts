import { sentenceOf } from '@/i18n/localizeError';

/** What the server finds wrong with an import. */
export interface ImportProblem {
  /** In the file that was sent, whose header is line 1; 0 for the file as a whole. */
  line?: number | null;
  /** The column's key in the import. */
  column?: string | null;
  /** What the server calls it. */
  code?: string;
  message: string;
}

/** One thing that is wrong with a list, in as many of its rows as it stands. */
export interface ProblemGroup {
  /** The first of them says it for all. */
  problem: ImportProblem;
  /** In the file that was sent; none when it concerns the whole file. */
  lines: number[];
}

/** So many messages that differ only in a name or a value stand side by side; more become one. */
const MOST_OF_A_KIND = 2;

/** One group for each column and message, in the order in which they first appear. */
export function groupProblems(problems: readonly ImportProblem[]): ProblemGroup[] {
  const kinds = problems.map(({ column, code, message }) => `${column} ${sentenceOf(code, message)}`);
  const messages = new Map<string | undefined, Set<string>>();
  problems.forEach(({ message }, index) => {
    const kind = kinds[index];
    messages.set(kind, (messages.get(kind) ?? new Set()).add(message));
  });

  const groups = new Map<string | undefined, ProblemGroup>();
  problems.forEach((problem, index) => {
    const { line, column, message } = problem;
    const kind = kinds[index];
    const key = (messages.get(kind)?.size ?? 0) > MOST_OF_A_KIND ? kind : `${column} ${message}`;
    const group = groups.get(key) ?? { problem, lines: [] };
    if (line) group.lines.push(line);
    groups.set(key, group);
  });
  return [...groups.values()];
}
