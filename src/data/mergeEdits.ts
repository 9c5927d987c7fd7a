import { newId } from '@/platform/newId';

import { isRecord, saysTheSame } from './keepUnchanged';

/** A record that two people have changed from the same beginning. */
interface Edits<Fields> {
  before: Fields;
  /** What the user has typed. */
  mine: Fields;
  /** What the server has by now. */
  now: Fields;
  /** What the user has sent without an answer, else `before`. Where the server has it, that is nobody else's work. */
  sent: Fields;
}

/**
 * Puts the user's edits over what a colleague has saved meanwhile. A group of fields is merged field by
 * field, a list line by line, where each line has its `key`. A line that one has removed and the other changed stays.
 */
export function mergeEdits<Fields>(edits: Edits<Fields>): Fields {
  const { before, mine, now } = edits;
  if (isUntouched(edits)) return mine;
  if (saysTheSame(mine, before)) return now;
  const lists = listsByKey(edits);
  if (lists) return Object.values(mergeEdits(lists)) as Fields;
  if (!areRecords(edits)) return mine === undefined && isLine(now) ? now : mine;
  const fields = Object.keys({ ...edits.now, ...edits.mine }).map(
    (name) => [name, mergeEdits(partOf(edits, name))] as const,
  );
  // Either of them may have taken something away.
  return Object.fromEntries(fields.filter(([, value]) => value !== undefined)) as Fields;
}

/**
 * The fields that a colleague has saved differently from what the user has typed, by their paths. A line that only one
 * of them has removed is named by its own.
 */
export function bothChanged(edits: Edits<unknown>, path = ''): Record<string, unknown> {
  const { before, mine, now } = edits;
  if (isUntouched(edits) || saysTheSame(mine, before) || meansTheSame(mine, now)) return {};
  const lists = listsByKey(edits);
  if (lists) return bothChanged(lists, path);
  if (!areRecords(edits)) return { [path]: now };
  const parts = Object.keys({ ...edits.before, ...edits.now }).map((name) =>
    bothChanged(partOf(edits, name), path ? `${path}.${name}` : name),
  );
  return Object.assign({}, ...parts) as Record<string, unknown>;
}

/** What the user knows of a record that is loaded again. */
export type Known<Fields> = Omit<Edits<Fields>, 'now'>;

interface KnownLines<Line> extends Known<readonly Line[]> {
  /** What tells a line from the others, the most exact first. */
  namesOf: (line: Line) => readonly string[];
}

/**
 * Gives lines that were loaded again the keys that they are known by, so that each is put together with itself. Whoever
 * corrects a batch number has changed a line, and not added one.
 */
export function withKnownKeys<Line extends Keyed>(
  now: readonly Line[],
  { before, mine, sent, namesOf }: KnownLines<Line>,
): Line[] {
  const keys = new Map<Line, string>();
  const recognise = (known: readonly Line[], exactness: number) => {
    const taken = new Set(keys.values());
    const left = known
      .filter(({ key }) => !taken.has(key))
      .map((line) => ({ key: line.key, name: namesOf(line)[exactness] }));
    for (const line of now) {
      const name = namesOf(line)[exactness];
      const at = keys.has(line) || !name ? -1 : left.findIndex((one) => one.name === name);
      const [same] = at < 0 ? [] : left.splice(at, 1);
      if (same) keys.set(line, same.key);
    }
  };
  recognise(sent, 0);
  recognise(before, 0);
  // Both may have added the same.
  recognise(mine, 0);
  recognise(before, 1);
  return now.map((line) => ({ ...line, key: keys.get(line) ?? newId() }));
}

/** Whether the server has nothing but what the user knows. */
function isUntouched({ before, now, sent }: Edits<unknown>): boolean {
  return saysTheSame(before, now) || (!saysTheSame(sent, before) && meansTheSame(sent, now));
}

type Parts = Record<string, unknown>;

function areRecords(edits: Edits<unknown>): edits is Edits<Parts> {
  return isRecord(edits.before) && isRecord(edits.mine) && isRecord(edits.now);
}

/** One of several fields or lines. What was added here and has arrived goes on from there. */
function partOf({ before, mine, now, sent }: Edits<Parts>, name: string): Edits<unknown> {
  const known = isRecord(sent) ? sent : before;
  const hasArrived = !(name in before) && name in now;
  return {
    before: (hasArrived ? known : before)[name],
    mine: mine[name],
    now: now[name],
    sent: known[name],
  };
}

/** "45.50" was typed, and comes back as "45.5". */
function meansTheSame(typed: unknown, saved: unknown): boolean {
  if (typeof typed !== 'string' || typeof saved !== 'string') return saysTheSame(typed, saved);
  return typed.trim() === saved || (saved !== '' && Number(typed) === Number(saved));
}

interface Keyed {
  key: string;
}

function isLine(value: unknown): value is Keyed {
  return isRecord(value) && typeof value.key === 'string';
}

function isKeyed(value: unknown): value is Keyed[] {
  return Array.isArray(value) && value.every(isLine);
}

function listsByKey({ before, mine, now, sent }: Edits<unknown>): Edits<Parts> | null {
  if (!isKeyed(before) || !isKeyed(mine) || !isKeyed(now)) return null;
  const known = isKeyed(sent) ? sent : before;
  return { before: byKey(before), mine: byKey(mine), now: byKey(now), sent: byKey(known) };
}

function byKey(lines: readonly Keyed[]): Record<string, Keyed> {
  return Object.fromEntries(lines.map((line) => [line.key, line]));
}
