/*
 * Lets a caller without an account open a pharmacy in three posts. Each answer carries what the
 * next step needs: start gives signupKey, verify trades it and the mailed code for signupToken,
 * and complete trades that for a signed-in owner.
 */
import { completeSignup, startSignup, verifySignup } from './signup';
import type { Api } from '../server/api';
import type { Service } from '../server/service';

/** A new owner opens an account and a pharmacy: details, e-mailed code, first branch. */
export function signupRoutes({ get, post }: Api, service: Service): void {
  get('/meta', 'anyone', (): { signupEnabled: boolean } => ({ signupEnabled: true }));

  post('/signup/start', 'anyone', async ({ body }): Promise<{ signupKey: string }> => {
    const { key } = await startSignup(service, body);
    return { signupKey: key };
  });

  post('/signup/verify', 'anyone', async ({ body }): Promise<{ signupToken: string }> => {
    return { signupToken: await verifySignup(service, body) };
  });

  post('/signup/complete', 'anyone', ({ body }) => completeSignup(service, body));
}
