/*
 * Replaces the caller's password once the current one is proven, then ends sessions and answers
 * with new tokens for this one.
 */
import type { TokenPair } from '@/session/tokens';

import { endSessionsOf, nextTokens } from './sessions';
import { tryPassword } from './signIn';
import { checkNewPassword, hashPassword } from './user';
import type { Call } from '../server/api';
import { requiredTexts } from '../server/checkTexts';
import { fieldMessage, refuse } from '../server/refuse';
import type { Service } from '../server/service';

/** Changes the caller's own password, and signs them out on all other devices. */
export async function changePassword(
  service: Service,
  { body, user, session }: Pick<Call, 'body' | 'user' | 'session'>,
): Promise<TokenPair> {
  const { state } = service;
  const { currentPassword, newPassword } = requiredTexts(body, 'currentPassword', 'newPassword');
  if (!(await tryPassword(service, user, currentPassword))) refuse('auth.current_password_incorrect');
  checkNewPassword(newPassword, user.username, 'newPassword');
  // The current password is proven by now, so comparing the two texts is enough to tell that
  // nothing would change.
  if (newPassword === currentPassword) {
    refuse('validation_failed', {
      errors: { newPassword: [fieldMessage('newPasswordMustBeDifferentFrom')] },
    });
  }
  const password = await hashPassword(newPassword);
  // A manager may have reset the password meanwhile.
  if (!state.sessions.get(session.id)) refuse('auth.unauthenticated');
  // Nothing is awaited between the session check and this write, so no other request can end the
  // session in between.
  state.users.change(user.id, { password, mustChangePassword: false });
  endSessionsOf(service, user.id, session);
  return nextTokens(service, session);
}
