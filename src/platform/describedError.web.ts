/**
 * Marks a browser's field invalid unless `error` is null, even for an empty string.
 */
export function describedError(error: string | null, messageId: string) {
  return { 'aria-invalid': error !== null, 'aria-describedby': messageId };
}
