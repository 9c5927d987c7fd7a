import { fieldMessage, refuse } from '../server/refuse';

/** A name in Hindi that was saved in a character set without it arrives as question marks. */
const LOST_LETTERS = /\?\?|\uFFFD/;

export function checkReadable(name: string): string {
  return !name || (/\p{L}/u.test(name) && !LOST_LETTERS.test(name))
    ? name
    : refuse('validation_failed', { field: 'name', detail: fieldMessage('theLettersOfAreLost', { name }) });
}
