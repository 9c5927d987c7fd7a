import { isRecord, saysTheSame } from './keepUnchanged';

/** A record that two people have changed from the same beginning. */
interface Edits<Fields> {
  before: Fields;
  /** What the user has typed. */
  mine: Fields;
  /** What a colleague has saved meanwhile. */
  now: Fields;
}

/**
 * Puts the user's edits over what a colleague has saved meanwhile. A group of fields is merged field by
 * field, a list line by line, where each line has its `key`.
 */
export function mergeEdits<Fields>({ before, mine, now }: Edits<Fields>): Fields {
  if (saysTheSame(mine, before)) return now;
  if (isKeyed(before) && isKeyed(mine) && isKeyed(now)) {
    return Object.values(mergeEdits({ before: byKey(before), mine: byKey(mine), now: byKey(now) })) as Fields;
  }
  if (!isRecord(before) || !isRecord(mine) || !isRecord(now)) return mine;
  const fields = Object.keys({ ...now, ...mine }).map(
    (name) => [name, mergeEdits({ before: before[name], mine: mine[name], now: now[name] })] as const,
  );
  // Either of them may have taken something away.
  return Object.fromEntries(fields.filter(([, value]) => value !== undefined)) as Fields;
}

/**
 * The fields that a colleague has saved differently from what the user has typed, by their paths. What the
 * user has `sent` may have arrived without an answer; it is nobody else's.
 */
export function bothChanged(edits: Edits<unknown> & { sent?: unknown }, path = ''): Record<string, unknown> {
  const { before, mine, now, sent } = edits;
  if (isKeyed(before) && isKeyed(mine) && isKeyed(now)) {
    const lists = { before: byKey(before), mine: byKey(mine), now: byKey(now) };
    return bothChanged({ ...lists, sent: isKeyed(sent) ? byKey(sent) : undefined }, path);
  }
  if (saysTheSame(mine, before) || [before, mine, sent].some((known) => meansTheSame(known, now))) return {};
  if (!isRecord(before) || !isRecord(mine) || !isRecord(now)) return { [path]: now };
  const parts = Object.keys(now).map((name) =>
    bothChanged(
      {
        before: before[name],
        mine: mine[name],
        now: now[name],
        sent: isRecord(sent) ? sent[name] : undefined,
      },
      path ? `${path}.${name}` : name,
    ),
  );
  return Object.assign({}, ...parts) as Record<string, unknown>;
}

/** "45.50" was typed, and comes back as "45.5". */
function meansTheSame(typed: unknown, saved: unknown): boolean {
  if (typeof typed !== 'string' || typeof saved !== 'string') return saysTheSame(typed, saved);
  return typed.trim() === saved || (saved !== '' && Number(typed) === Number(saved));
}

interface Keyed {
  key: string;
}

function isKeyed(value: unknown): value is Keyed[] {
  return Array.isArray(value) && value.every((item) => isRecord(item) && typeof item.key === 'string');
}

function byKey(lines: readonly Keyed[]): Record<string, Keyed> {
  return Object.fromEntries(lines.map((line) => [line.key, line]));
}
