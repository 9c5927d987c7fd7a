import { isRecord, saysTheSame } from './keepUnchanged';

/** A record that two people have changed from the same beginning. */
interface Edits<Fields> {
  before: Fields;
  /** What the user has typed. */
  mine: Fields;
  /** What a colleague has saved meanwhile. */
  now: Fields;
}

/** What the user has typed, over what a colleague has saved meanwhile; a group of fields is merged field by field. */
export function mergeEdits<Fields>({ before, mine, now }: Edits<Fields>): Fields {
  if (saysTheSame(mine, before)) return now;
  if (!isRecord(before) || !isRecord(mine) || !isRecord(now)) return mine;
  const fields = Object.keys({ ...now, ...mine }).map(
    (name) => [name, mergeEdits({ before: before[name], mine: mine[name], now: now[name] })] as const,
  );
  // Either of them may have taken something away.
  return Object.fromEntries(fields.filter(([, value]) => value !== undefined)) as Fields;
}

/**
 * By its path, each field for which a colleague has saved something else than the user has typed. What the user has
 * `sent` may have arrived without an answer, and is nobody else's.
 */
export function bothChanged(
  { before, mine, now, sent }: Edits<unknown> & { sent?: unknown },
  path = '',
): Record<string, unknown> {
  if (saysTheSame(mine, before) || [before, mine, sent].some((known) => saysTheSame(known, now))) return {};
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
