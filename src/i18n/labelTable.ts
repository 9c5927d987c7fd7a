import { t, type TextKey } from './translate';

/** What the values of a closed list are called. A label is looked up when it is read, in the language of then. */
export function labelTable<Value extends string>(
  values: readonly Value[],
  keyOf: (value: Value) => TextKey,
): Readonly<Record<Value, string>> {
  const labels = {} as Record<Value, string>;
  for (const value of values) {
    Object.defineProperty(labels, value, { enumerable: true, get: () => t(keyOf(value)) });
  }
  return labels;
}
