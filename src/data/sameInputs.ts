/** Whether two lists of inputs hold the very same values. */
export function sameInputs(before: readonly unknown[], after: readonly unknown[]): boolean {
  return before.length === after.length && before.every((input, index) => Object.is(input, after[index]));
}
