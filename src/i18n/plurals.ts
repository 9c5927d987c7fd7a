/** Hindi counts everything up to and including 1 as "one", English only 1 itself. */
export function pluralCategory(language: string, count: number): 'one' | 'other' {
  const size = Math.abs(count);
  const isOne = size === 1 || (language === 'hi' && Math.trunc(size) === 0);
  return isOne ? 'one' : 'other';
}
