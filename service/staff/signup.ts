import { isEmail } from '@/format/phoneAndEmail';
import { RESEND_WAIT_S } from '@/session/signUp/signup';

import { isPassword } from './passwords';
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

const MINUTE_MS = 60_000;
const CODE_LASTS_MS = 10 * MINUTE_MS;
const MAX_CODE_TRIES = 5;
const FINISH_WITHIN_MS = 60 * MINUTE_MS;

/** Its owner has gone away, and would have to begin anew. */
export function isOver({ codeSentAt }: Signup, now: number): boolean {
  return now - codeSentAt > FINISH_WITHIN_MS;
}

export function checkAccount(state: State, { email, username }: Record<'email' | 'username', string>): void {
  if (!isEmail(email)) refuse('signup.email_invalid', { field: 'email' });
  if (state.users.find((user) => user.email === email)) refuse('signup.email_registered', { field: 'email' });
  checkUsername(state, username);
}

/** Refuses to mail another code right after the last one. */
export function checkResend({ codeSentAt }: Signup, now: number): void {
  const waitMs = codeSentAt + RESEND_WAIT_S * 1000 - now;
  if (waitMs > 0) {
    refuse('signup.code_too_soon', { extra: { retryAfterSeconds: Math.ceil(waitMs / 1000) } });
  }
}

/** Counts the try before the codes are compared, so that many at once don't slip through. */
export async function checkCode(
  { signups }: State,
  signup: Signup,
  typed: string,
  now: number,
): Promise<void> {
  if (now - signup.codeSentAt > CODE_LASTS_MS) refuse('signup.code_expired');
  if (signup.codeTries >= MAX_CODE_TRIES) refuse('signup.code_locked');
  signups.change(signup.id, { codeTries: signup.codeTries + 1 });
  if (!(await isPassword(typed, signup.code))) refuse('signup.code_invalid', { field: 'code' });
}
