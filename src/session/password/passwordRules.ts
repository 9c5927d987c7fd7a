import { message, type MessageDescriptor } from '@/i18n/message';

export const MIN_PASSWORD_LENGTH = 10;
const MAX_LENGTH = 128;
const MIN_DIFFERENT_CHARACTERS = 4;

/** All that a form checks itself; the other rules are told by the server. */
export function isLongEnough(password: string): boolean {
  return password.length >= MIN_PASSWORD_LENGTH;
}

/** Why the server doesn't take a new password; null for a good one. */
export function passwordFault(password: string, username: string): MessageDescriptor | null {
  if (!isLongEnough(password)) {
    return message('errors.validation.passwordMustBeAtLeastCharacters', { minLength: MIN_PASSWORD_LENGTH });
  }
  if (password.length > MAX_LENGTH) {
    return message('errors.validation.passwordMustBeAtMostCharacters', { maxLength: MAX_LENGTH });
  }
  if (password.toLowerCase().includes(username)) {
    return message('errors.validation.passwordMustNotContainTheUsername');
  }
  const isRepetitive = new Set(password).size < MIN_DIFFERENT_CHARACTERS;
  return isRepetitive ? message('errors.validation.passwordIsTooRepetitive') : null;
}
