import { randomInt, randomUUID } from 'node:crypto';

import { usernameOf } from '@/features/staff/staffUser';
import { isEmail } from '@/format/phoneAndEmail';
import { CODE_LENGTH, RESEND_WAIT_S } from '@/session/signUp/signup';
import type { TokenPair } from '@/session/tokens';

import { openSession } from './sessions';
import {
  checkDisplayName,
  checkNewPassword,
  checkUsername,
  hashPassword,
  isPassword,
  type PasswordHash,
} from './user';
import type { State } from '../records/state';
import { requiredTexts } from '../server/checkTexts';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';
import { checkPharmacy, createPharmacy } from '../setup/createPharmacy';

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
const CODE_LASTS_MINUTES = 10;
const MAX_CODE_TRIES = 5;
/** Whoever takes longer after the last code begins anew. */
const FINISH_WITHIN_MINUTES = 60;

/**
 * Checks the account of a new owner, and mails a code that proves the address. Until then there is no user.
 */
export async function startSignup({ state, now, sendMail }: Service, body: unknown): Promise<Signup> {
  const given = requiredTexts(body, 'email', 'username', 'fullName', 'password');
  const email = given.email.trim().toLowerCase();
  const username = usernameOf(given.username);
  const fullName = checkDisplayName(given.fullName, 'fullName');
  checkAccount(state, { email, username });
  checkNewPassword(given.password, username, 'password');

  const code = String(randomInt(10 ** CODE_LENGTH)).padStart(CODE_LENGTH, '0');
  const hashes = { password: await hashPassword(given.password), code: await hashPassword(code) };

  for (const { id } of state.signups.filter((other) => isOver(other, now()))) state.signups.remove(id);
  const earlier = state.signups.get(email);
  if (earlier) checkResend(earlier, now());
  const signup = state.signups.put({
    ...hashes,
    id: email,
    username,
    fullName,
    key: randomUUID(),
    codeSentAt: now(),
    codeTries: 0,
    token: null,
  });
  sendMail(email, `${code} is your Tarvelo sign-up code. It works for ${CODE_LASTS_MINUTES} minutes.`);
  return signup;
}

/** Checks the mailed code, and gives the token with which the owner of the address opens a pharmacy. */
export async function verifySignup({ state, now }: Service, body: unknown): Promise<string> {
  const { code, signupKey } = requiredTexts(body, 'email', 'code', 'signupKey');
  const signup = state.signups.find(({ key }) => key === signupKey) ?? refuse('signup.code_expired');
  await checkCode(state, signup, code, now());
  const token = randomUUID();
  state.signups.change(signup.id, { token });
  return token;
}

/** Opens the pharmacy of an owner whose mailed code was checked, and signs the owner in. */
export function completeSignup(service: Service, body: unknown): TokenPair {
  const { state, now } = service;
  const { signupToken, deviceName } = requiredTexts(body, 'signupToken', 'deviceName');
  const signup = state.signups.find(({ token }) => token === signupToken);
  if (!signup || isOver(signup, now())) return refuse('signup.token_invalid');
  const { id: email, username, fullName: displayName, password } = signup;
  checkAccount(state, { email, username });
  const owner = createPharmacy(state, now(), {
    ...checkPharmacy(state, body),
    owner: { username, displayName, email, password },
  });
  state.signups.remove(signup.id);
  return openSession(service, owner, deviceName);
}

/** Whether the owner has stayed away so long that the sign-up has to begin anew. */
function isOver({ codeSentAt }: Signup, now: number): boolean {
  return now - codeSentAt > FINISH_WITHIN_MINUTES * MINUTE_MS;
}

function checkAccount(state: State, { email, username }: Record<'email' | 'username', string>): void {
  if (!isEmail(email)) refuse('signup.email_invalid', { field: 'email' });
  if (state.users.find((user) => user.email === email)) refuse('signup.email_registered', { field: 'email' });
  checkUsername(state, username);
}

/** Refuses to mail another code right after the last one. */
function checkResend({ codeSentAt }: Signup, now: number): void {
  const waitMs = codeSentAt + RESEND_WAIT_S * 1000 - now;
  if (waitMs > 0) {
    refuse('signup.code_too_soon', { extra: { retryAfterSeconds: Math.ceil(waitMs / 1000) } });
  }
}

/** Counts the try before the codes are compared, so that many at once don't slip through. */
async function checkCode({ signups }: State, signup: Signup, typed: string, now: number): Promise<void> {
  if (now - signup.codeSentAt > CODE_LASTS_MINUTES * MINUTE_MS) refuse('signup.code_expired');
  if (signup.codeTries >= MAX_CODE_TRIES) refuse('signup.code_locked');
  signups.change(signup.id, { codeTries: signup.codeTries + 1 });
  if (!(await isPassword(typed, signup.code))) refuse('signup.code_invalid', { field: 'code' });
}
