import { message } from '@/i18n/message';

export const MIN_PASSWORD_LENGTH = 10;
export const MAX_PASSWORD_LENGTH = 128;
const MIN_DIFFERENT_CHARACTERS = 4;

/** Whether a password is long enough. Blanks at its ends count, too. */
export function isLongEnough(password: string): boolean {
  return password.length >= MIN_PASSWORD_LENGTH;
}

export function holdsUsername(password: string, username: string): boolean {
  return username !== '' && password.toLowerCase().includes(username.toLowerCase());
}

/** Why a password is too easy to guess; undefined when it is good. */
export function passwordFault(
  password: string,
  username: string,
): 'tooShort' | 'tooLong' | 'holdsUsername' | 'tooRepetitive' | undefined {
  if (!isLongEnough(password)) return 'tooShort';
  if (password.length > MAX_PASSWORD_LENGTH) return 'tooLong';
  if (holdsUsername(password, username)) return 'holdsUsername';
  return new Set(password).size < MIN_DIFFERENT_CHARACTERS ? 'tooRepetitive' : undefined;
}

/** The three fields of a form that changes one's own password. */
export interface Passwords {
  current: string;
  next: string;
  repeat: string;
}

export const NO_PASSWORDS: Passwords = { current: '', next: '', repeat: '' };

/** What is wrong in the form that changes one's own password, by field. The server checks the other rules. */
export function faultsOf({ current, next, repeat }: Passwords) {
  return {
    current: current === '' ? message('auth.password.enterCurrent') : undefined,
    next: isLongEnough(next) ? undefined : message('auth.password.tooShort', { min: MIN_PASSWORD_LENGTH }),
    repeat: repeat === next ? undefined : message('auth.password.mismatch'),
  };
}
