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

export function checkAccount(state: State, { email, username }: Record<'email' | 'username', string>): void {
  if (!isEmail(email)) refuse('signup.email_invalid', { field: 'email' });
  if (state.users.find((user) => user.email === email)) refuse('signup.email_registered', { field: 'email' });
  checkUsername(state, username);
}
