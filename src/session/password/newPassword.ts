export const MIN_PASSWORD_LENGTH = 10;
export const MAX_PASSWORD_LENGTH = 128;
const MIN_DIFFERENT_CHARACTERS = 4;

/** Counted as typed. */
export function isLongEnough(password: string): boolean {
  return password.length >= MIN_PASSWORD_LENGTH;
}

export function holdsUsername(password: string, username: string): boolean {
  return username !== '' && password.toLowerCase().includes(username.toLowerCase());
}

/** Why a password is too easy to guess; nothing when it is good. */
export function passwordFault(
  password: string,
  username: string,
): 'tooShort' | 'tooLong' | 'holdsUsername' | 'tooRepetitive' | undefined {
  if (!isLongEnough(password)) return 'tooShort';
  if (password.length > MAX_PASSWORD_LENGTH) return 'tooLong';
  if (holdsUsername(password, username)) return 'holdsUsername';
  return new Set(password).size < MIN_DIFFERENT_CHARACTERS ? 'tooRepetitive' : undefined;
}
