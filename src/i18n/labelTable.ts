import { t, type TextKey } from './translate';

/** The labels of a closed list of values, always in the present language. */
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
