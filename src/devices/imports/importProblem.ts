import { sentenceOf } from '@/i18n/localizeError';

/** What the server finds wrong with an import. */
export interface ImportProblem {
  /** In the file that was sent, whose header is line 1; 0 for the file as a whole. */
  line?: number | null;
  /** The column's key in the import. */
  column?: string | null;
  /** The server's code for this kind of problem. */
  code?: string;
  message: string;
}

/** One problem of a list, with all rows that have it. */
export interface ProblemGroup {
  /** The first of the problems, which speaks for all. */
  problem: ImportProblem;
  /** Lines in the file that was sent; none when the problem concerns the whole file. */
  lines: number[];
  /** Whether the others name other values, so that no one value answers them all. */
  isMixed: boolean;
}

/** How many messages that differ only in a name or a value stand side by side; more become one. */
const MOST_OF_A_KIND = 2;

/** Each wrong value of these has an answer of its own. */
const ASKS_FOR_VALUE = [
  'product.hsn_too_short',
  'product.hsn_unknown',
  'validation.howManyAreInAPack',
  'validation.isNoneOf',
];
const MOST_VALUES = 30;

/** Groups problems by column and message, in the order in which they first appear. */
export function groupProblems(problems: readonly ImportProblem[]): ProblemGroup[] {
  const sentences = problems.map(({ code, message }) => sentenceOf(code, message));
  const kinds = problems.map(({ column }, index) => `${column} ${sentences[index]}`);
  const messages = new Map<string | undefined, Set<string>>();
  problems.forEach(({ message }, index) => {
    const kind = kinds[index];
    messages.set(kind, (messages.get(kind) ?? new Set()).add(message));
  });

  const groups = new Map<string | undefined, ProblemGroup>();
  problems.forEach((problem, index) => {
    const { line, column, message } = problem;
    const kind = kinds[index];
    const most = ASKS_FOR_VALUE.includes(sentences[index] ?? '') ? MOST_VALUES : MOST_OF_A_KIND;
    const isMixed = (messages.get(kind)?.size ?? 0) > most;
    const key = isMixed ? kind : `${column} ${message}`;
    const group = groups.get(key) ?? { problem, lines: [], isMixed };
    if (line) group.lines.push(line);
    groups.set(key, group);
  });
  return [...groups.values()];
}
