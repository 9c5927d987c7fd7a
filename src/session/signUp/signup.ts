import type { ApiClient } from '@/api/createApiClient';
import { pharmacyPayload, type PharmacyDetails } from '@/features/platform/pharmacies/pharmacyFields';

import type { TokenPair } from '../tokenRefresh';

export const SIGNUP_STEPS = ['account', 'code', 'pharmacy'] as const;
export type SignupStep = (typeof SIGNUP_STEPS)[number];

export const ACCOUNT_FIELDS = ['fullName', 'email', 'username', 'password', 'confirm'] as const;
export type AccountField = (typeof ACCOUNT_FIELDS)[number];
export type AccountDetails = Record<AccountField, string>;

export const CODE_LENGTH = 6;

/** Equal exactly when a code sent for the one also proves the other. */
export function fingerprintOf({ email, username, fullName, password }: AccountDetails): string {
  return JSON.stringify([
    email.trim().toLowerCase(),
    username.trim().toLowerCase(),
    fullName.trim(),
    password,
  ]);
}

/** Has the server mail a code to the address; every call of a sign-up goes without credentials. */
export function requestCode(api: ApiClient, { email, username, fullName, password }: AccountDetails) {
  const body = { email: email.trim(), username: username.trim(), fullName: fullName.trim(), password };
  return api.post<{ signupKey?: string }>('/api/v1/signup/start', body, { auth: false });
}

export function verifyCode(api: ApiClient, email: string, code: string, signupKey: string | undefined) {
  const body = { email: email.trim(), code: code.trim(), signupKey };
  return api.post<{ signupToken: string }>('/api/v1/signup/verify', body, { auth: false });
}

export function createPharmacy(
  api: ApiClient,
  signupToken: string | undefined,
  pharmacy: PharmacyDetails,
  deviceName: string,
) {
  const body = { signupToken, ...pharmacyPayload(pharmacy), deviceName };
  return api.post<TokenPair>('/api/v1/signup/complete', body, { auth: false });
}
