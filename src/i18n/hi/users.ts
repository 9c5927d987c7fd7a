/*
 * Types the Hindi user texts after the English ones, imported for type only.
 */
import type { users as english } from '../en/users';

export const users: typeof english = {};
