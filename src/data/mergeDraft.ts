import { isRecord, saysTheSame } from './keepUnchanged';

/** What the user has typed, over what a colleague has saved meanwhile; a group of fields is merged field by field. */
export function mergeDraft<Fields>(before: Fields, mine: Fields, now: Fields): Fields {
  if (saysTheSame(mine, before)) return now;
  if (!isRecord(before) || !isRecord(mine) || !isRecord(now)) return mine;
  const merged = Object.keys({ ...now, ...mine }).map(
    (name) => [name, mergeDraft(before[name], mine[name], now[name])] as const,
  );
  // Either of them may have taken something away.
  return Object.fromEntries(merged.filter(([, value]) => value !== undefined)) as Fields;
}

interface Versions {
  before: unknown;
  mine: unknown;
  now: unknown;
  /** What was sent last: when that is there now, it isn't a colleague's. */
  sent: unknown;
}

/** By its path, each field for which a colleague has saved something else than the user has typed. */
export function overlapsOf({ before, mine, now, sent }: Versions, path = ''): Record<string, unknown> {
  if (saysTheSame(mine, before) || [before, mine, sent].some((known) => saysTheSame(known, now))) return {};
  if (!isRecord(before) || !isRecord(mine) || !isRecord(now)) return { [path]: now };
  const parts = Object.keys(now).map((name) =>
    overlapsOf(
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
