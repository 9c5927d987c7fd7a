import { randomInt, randomUUID } from 'node:crypto';

import { checkNewPassword, hashPassword } from './passwords';
import { openSession } from './sessions';
import { checkAccount, checkCode, checkResend, isOver, type Signup } from './signup';
import { checkDisplayName } from './user';
import type { Api } from '../server/api';
import { refuse } from '../server/refuse';
import { requiredTexts } from '../server/requiredTexts';
import type { Service } from '../server/service';
import { checkPharmacy, createPharmacy } from '../setup/createPharmacy';

/** A new owner opens an account and a pharmacy: details, e-mailed code, first branch. */
export function signupRoutes({ get, post }: Api, service: Service): void {
  const { state, now, sendMail } = service;

  get('/meta', 'anyone', (): { signupEnabled: boolean } => ({ signupEnabled: true }));

  post('/signup/start', 'anyone', async ({ body }): Promise<{ signupKey: string }> => {
    const given = requiredTexts(body, 'email', 'username', 'fullName', 'password');
    const email = given.email.trim().toLowerCase();
    const username = given.username.trim().toLowerCase();
    const fullName = checkDisplayName(given.fullName, 'fullName');
    checkAccount(state, { email, username });
    checkNewPassword(given.password, username, 'password');

    const code = String(randomInt(1_000_000)).padStart(6, '0');
    const hashes = { password: await hashPassword(given.password), code: await hashPassword(code) };

    for (const { id } of state.signups.filter((other) => isOver(other, now()))) state.signups.remove(id);
    const earlier = state.signups.get(email);
    if (earlier) checkResend(earlier, now());
    const signup: Signup = {
      ...hashes,
      id: email,
      username,
      fullName,
      key: randomUUID(),
      codeSentAt: now(),
      codeTries: 0,
      token: null,
    };
    state.signups.put(signup);
    sendMail(email, `${code} is your Tarvelo sign-up code. It works for 10 minutes.`);
    return { signupKey: signup.key };
  });

  post('/signup/verify', 'anyone', async ({ body }): Promise<{ signupToken: string }> => {
    const { code, signupKey } = requiredTexts(body, 'email', 'code', 'signupKey');
    const signup = state.signups.find(({ key }) => key === signupKey) ?? refuse('signup.code_expired');
    await checkCode(state, signup, code, now());
    const signupToken = randomUUID();
    state.signups.change(signup.id, { token: signupToken });
    return { signupToken };
  });

  post('/signup/complete', 'anyone', ({ body }) => {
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
  });
}
