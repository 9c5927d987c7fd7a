/** Counted as typed; every other rule of a good password is the server's. */
export const MIN_PASSWORD_LENGTH = 10;

export function isLongEnough(password: string): boolean {
  return password.length >= MIN_PASSWORD_LENGTH;
}
