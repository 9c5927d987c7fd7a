/** The middle one of some durations, in whole days: a single odd one doesn't change it. Without any, 0. */
export function medianDays(durations: readonly number[]): number {
  const sorted = durations.toSorted((a, b) => a - b);
  const middle = (sorted.length - 1) / 2;
  const [lower = 0, upper = 0] = [sorted[Math.floor(middle)], sorted[Math.ceil(middle)]];
  return Math.round((lower + upper) / 2);
}
