export function describedError(error: string | null, messageId: string) {
  return error ? { 'aria-invalid': true, 'aria-describedby': messageId } : {};
}
