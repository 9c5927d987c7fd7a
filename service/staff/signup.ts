import { isEmail } from '@/format/contact';

import { checkUsername, type PasswordHash } from './user';
import type { State } from '../records/state';
import { refuse } from '../server/refuse';

export interface Signup {
  /** The e-mail address: each has one sign-up at a time. */
  id: string;
  username: string;
  fullName: string;
  password: PasswordHash;
  key: string;
  code: PasswordHash;
  codeSentAt: number;
  codeTries: number;
  /** Given out once the e-mailed code was right. */
  token: string | null;
}

const FINISH_WITHIN_MS = 60 * 60_000;

/** Its owner has gone away, and would have to begin anew. */
export function isOver({ codeSentAt }: Signup, now: number): boolean {
  return now - codeSentAt > FINISH_WITHIN_MS;
}

export function checkAccount(state: State, { email, username }: Record<'email' | 'username', string>): void {
  if (!isEmail(email)) refuse('signup.email_invalid', { field: 'email' });
  if (state.users.find((user) => user.email === email)) refuse('signup.email_registered', { field: 'email' });
  checkUsername(state, username);
}
