type Fields = Record<string, unknown>;

/**
 * The new answer, with the old objects in place of those that still hold the same values, so that only what
 * has changed is drawn again. Gives the old answer itself when nothing has changed.
 */
export function keepUnchanged<T>(before: unknown, after: T): T {
  if (saysTheSame(before, after)) return before as T;
  if (Array.isArray(before) && Array.isArray(after)) {
    const byId = new Map(before.map((item) => [idOf(item), item]));
    return after.map((item, index) => {
      const id = idOf(item);
      // A record keeps its id when others come in before it.
      return keepUnchanged(id === undefined ? before[index] : byId.get(id), item);
    }) as T;
  }
  if (isRecord(before) && isRecord(after)) {
    const fields = Object.entries(after).map(([name, value]) => [name, keepUnchanged(before[name], value)]);
    return Object.fromEntries(fields) as T;
  }
  return after;
}

/** Whether two answers hold the same values, even in different objects. */
export function saysTheSame(before: unknown, after: unknown): boolean {
  if (Object.is(before, after)) return true;
  if (Array.isArray(before) && Array.isArray(after)) {
    return before.length === after.length && before.every((item, index) => saysTheSame(item, after[index]));
  }
  if (!isRecord(before) || !isRecord(after)) return false;
  for (const name in after) {
    if (!(name in before) || !saysTheSame(before[name], after[name])) return false;
  }
  for (const name in before) {
    if (!(name in after)) return false;
  }
  return true;
}

function idOf(item: unknown): unknown {
  return isRecord(item) ? item.id : undefined;
}

/** Whether a value is an object as JSON makes them. */
export function isRecord(value: unknown): value is Fields {
  return typeof value === 'object' && value !== null && Object.getPrototypeOf(value) === Object.prototype;
}

/** Whether two lists of inputs hold the very same values. */
export function sameInputs(before: readonly unknown[], after: readonly unknown[]): boolean {
  return before.length === after.length && before.every((input, index) => Object.is(input, after[index]));
}
