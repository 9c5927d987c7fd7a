/** Counted as typed; the server has the other rules of a good password. */
export const MIN_PASSWORD_LENGTH = 10;

export function isLongEnough(password: string): boolean {
  return password.length >= MIN_PASSWORD_LENGTH;
}
