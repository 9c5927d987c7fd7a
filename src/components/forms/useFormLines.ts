import { useEffect, useEffectEvent, useState } from 'react';

import { isUnanswered } from '@/api/ApiError';
import { changesByLine, errorsByLine, fieldErrors } from '@/api/formErrors';
import { saysTheSame } from '@/data/keepUnchanged';
import { bothChanged, mergeEdits, withKnownKeys } from '@/data/mergeEdits';
import { outcomeOf } from '@/data/outcomeOf';
import { createStore, useStore, type Store } from '@/data/useStore';
import type { Message } from '@/i18n/message';

import type { AppTextInputProps } from '../fields/AppTextInput';

/** One line of a document that is being written. */
export interface FormLine {
  /** The line's own key, whatever stands above it: from `newId`, and from `savedLines` where it was loaded. */
  readonly key: string;
}

/** What is wrong with a line: a message by the name of each field, in the order of the fields on screen. */
export type LineProblems = Readonly<Record<string, Message>>;

/** The properties that tie a text field to one text of a line. */
export interface LineField extends Pick<
  AppTextInputProps,
  'returnKeyType' | 'submitBehavior' | 'onSubmitEditing'
> {
  value: string;
  error: string | null;
  onChangeText: (text: string) => void;
  ref: (input: { focus: () => void } | null) => void;
}

export type TextName<Line> = string &
  { [Name in keyof Line]: Line[Name] extends string ? Name : never }[keyof Line];

/** What has to be known of lines that two people can change. */
export interface LineKind<Line> {
  /** The text fields. */
  typed: readonly TextName<Line>[];
  /** What tells a line from the others, the most exact first. */
  namesOf: (line: Line) => readonly string[];
}

interface LinesState<Line> {
  /** What the form began with. */
  first: readonly Line[];
  lines: readonly Line[];
  /** What is wrong with each line, by its key; also for lines that are gone, as they may come back. */
  problems: Readonly<Record<string, LineProblems>>;
  folded: readonly string[];
  /** The lines as they were last sent without an answer, else `first`. */
  sent: readonly Line[];
  /** What is to come into sight, and how often something was. */
  wanted: { key: string; field?: string; times: number };
}

/** The lines of a form. Read them with `useStore`: a typed digit then draws what shows it, and nothing else. */
export interface FormLines<Line extends FormLine> extends Pick<Store<LinesState<Line>>, 'get' | 'subscribe'> {
  /** Adds a line at the end and brings it into sight. */
  add: (line: Line) => void;
  change: (key: string, changes: Partial<Line>) => void;
  /** Changes several lines at once. */
  update: (next: (lines: readonly Line[]) => readonly Line[]) => void;
  /** Removes a line and gives the way back: the line returns to its old place, or to the end when fewer are left. */
  remove: (key: string) => () => void;
  fold: (key: string, isFolded: boolean) => void;
  /**
   * Takes in the lines as a colleague has saved them meanwhile, with what was typed here on top. Where both have
   * changed a field, it says so under it, and to what if its text is one of the `typed`.
   */
  follow: (saved: readonly Line[], kind: LineKind<Line>) => void;
  /** Puts under each line what is wrong with it, and tells whether nothing is. */
  check: (problemsOf: (line: Line, lines: readonly Line[]) => LineProblems) => boolean;
  /**
   * Ties a text field to a text of a line. It is the same object for as long as it says the same, so that a typed
   * digit draws one field. The keyboard's own key leads on to `next`.
   */
  field: (line: Line, name: TextName<Line>, error: string | null, next?: TextName<Line>) => LineField;
  focus: (key: string, field: string) => void;
  /** Brings a line into sight and goes to its field, also when the line is yet to be drawn. */
  goTo: (key: string, field: string) => void;
  /** Unfolds the first line with a problem and goes to it. */
  showProblem: () => void;
  /**
   * Sends the lines as they are now. What the server says of one stays under it, and the failure goes on to the
   * caller. `fieldOf` translates the server's names of fields where the form has others.
   */
  send: <Answer>(
    request: (lines: readonly Line[]) => Promise<Answer>,
    fieldOf?: (name: string) => string,
  ) => Promise<Answer>;
}

/** The lines of a saved document, with keys that stay the same at the next load. */
export function savedLines<Line extends FormLine>(lines: readonly Line[]): Line[] {
  return lines.map((line, at) => ({ ...line, key: `saved ${at}` }));
}

/** Whether the lines differ from those that the form began with. */
export function areLinesChanged<Line extends FormLine>({
  first,
  lines,
}: Pick<LinesState<Line>, 'first' | 'lines'>): boolean {
  const isSame = (line: Line, at: number) => saysTheSame({ ...first[at], key: '' }, { ...line, key: '' });
  return lines !== first && (lines.length !== first.length || !lines.every(isSame));
}

export function createFormLines<Line extends FormLine>(
  first: readonly Line[],
  mostOpen = Infinity,
): FormLines<Line> {
  const store = createStore<LinesState<Line>>({
    first,
    lines: first,
    problems: {},
    folded: first.slice(mostOpen).map(({ key }) => key),
    sent: first,
    wanted: { key: '', times: 0 },
  });
  const { get, subscribe } = store;
  let followed = first;
  const fields = new Map<string, LineField>();
  const inputs = new Map<string, Parameters<LineField['ref']>[0]>();
  const set = (changes: Partial<LinesState<Line>>) => store.set({ ...get(), ...changes });
  const want = (key: string, field?: string) => ({ key, field, times: get().wanted.times + 1 });

  const focus = (key: string, field: string) => inputs.get(`${key}.${field}`)?.focus();

  const update: FormLines<Line>['update'] = (next) => set({ lines: next(get().lines) });

  const change: FormLines<Line>['change'] = (key, changes) =>
    update((lines) => lines.map((line) => (line.key === key ? { ...line, ...changes } : line)));

  const fold: FormLines<Line>['fold'] = (key, isFolded) => {
    const others = get().folded.filter((folded) => folded !== key);
    set({ folded: isFolded ? [...others, key] : others });
  };

  const goTo = (key: string, field?: string) => {
    fold(key, false);
    set({ wanted: want(key, field) });
  };

  const showProblem = () => {
    const { lines, problems } = get();
    const line = lines.find(({ key }) => problems[key]);
    if (line) goTo(line.key, Object.keys(problems[line.key] ?? {})[0]);
  };

  return {
    get,
    subscribe,
    update,
    fold,
    showProblem,
    focus,
    goTo,
    field(line, name, error, next) {
      const id = `${line.key}.${name}.${next}`;
      const value = line[name] as string;
      const known = fields.get(id);
      if (known?.value === value && known.error === error) return known;
      const field: LineField = {
        onChangeText: (text) => change(line.key, { [name]: text } as Partial<Line>),
        ref: (input) => void inputs.set(`${line.key}.${name}`, input),
        ...(next && {
          returnKeyType: 'next',
          submitBehavior: 'submit',
          onSubmitEditing: () => focus(line.key, next),
        }),
        ...known,
        value,
        error,
      };
      fields.set(id, field);
      return field;
    },
    add: (line) => set({ lines: [...get().lines, line], wanted: want(line.key) }),
    change,
    remove(key) {
      const at = get().lines.findIndex((line) => line.key === key);
      const removed = get().lines.slice(at, at + 1);
      update((lines) => lines.filter((line) => line.key !== key));
      return () =>
        update((lines) =>
          // A colleague's change may have brought it back already.
          lines.some((line) => line.key === key)
            ? lines
            : [...lines.slice(0, at), ...removed, ...lines.slice(at)],
        );
    },
    follow(saved, { typed, namesOf }) {
      if (saved === followed) return;
      followed = saved;
      const { first, lines: mine, sent } = get();
      const now = withKnownKeys(saved, { before: first, mine, sent, namesOf });
      const isIn = (lines: readonly Line[], line: Line) => lines.some(({ key }) => key === line.key);
      // Where both have added the same, both began with empty fields.
      const begun = now
        .filter((line) => isIn(mine, line) && !isIn(first, line))
        .map((line) => ({ ...line, ...Object.fromEntries(typed.map((name) => [name, ''])) }));
      const edits = { before: [...first, ...begun], mine, now, sent };
      set({
        first: now,
        lines: mergeEdits<readonly Line[]>(edits),
        sent: saysTheSame(now, first) ? sent : now,
        problems: changesByLine(bothChanged(edits), typed),
      });
      showProblem();
    },
    check(problemsOf) {
      const { lines } = get();
      const problems = lines
        .map((line) => [line.key, problemsOf(line, lines)] as const)
        .filter(([, ofLine]) => Object.keys(ofLine).length > 0);
      set({ problems: Object.fromEntries(problems) });
      return problems.length === 0;
    },
    async send(request, fieldOf) {
      const { lines, sent } = get();
      set({ sent: lines });
      try {
        return await request(lines);
      } catch (error) {
        set({
          ...(!isUnanswered(error) && get().sent === lines && { sent }),
          problems: errorsByLine(fieldErrors(error as Error), lines, fieldOf),
        });
        showProblem();
        throw error;
      }
    },
  };
}

/**
 * The lines of a receipt, order, return, adjustment or transfer while it is being written. Up to `mostOpen`
 * of the lines that it begins with are open, the others folded.
 */
export function useFormLines<Line extends FormLine>(
  begin: () => readonly Line[],
  mostOpen?: number,
): FormLines<Line> {
  const [lines] = useState(() => createFormLines(begin(), mostOpen));
  return lines;
}

/**
 * Keeps the lines of a saved draft up with what it says on the server; a new document has nothing `saved`. When no
 * answer came to a save and its lines are then corrected, `reload` finds out what has arrived.
 */
export function useSavedLines<Line extends FormLine>(
  lines: FormLines<Line>,
  saved: readonly Line[] | undefined,
  { reload, ...kind }: LineKind<Line> & { reload: () => Promise<unknown> },
): void {
  const isCorrected = useStore(lines, (state) => state.sent !== state.first && state.sent !== state.lines);
  const follow = useEffectEvent(() => saved && lines.follow(saved, kind));
  const findOut = useEffectEvent(() => saved && outcomeOf(reload));
  useEffect(() => void follow(), [saved]);
  useEffect(() => {
    if (isCorrected) void findOut();
  }, [isCorrected]);
}
