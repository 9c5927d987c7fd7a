import type { ApiClient } from '@/api/createApiClient';
import {
  isOptional,
  PHARMACY_FIELDS,
  pharmacyPayload,
  type PharmacyDetails,
  type PharmacyField,
} from '@/features/platform/pharmacies/platformCustomer';
import { message, type MessageDescriptor } from '@/i18n/message';

import { isLongEnough, MIN_PASSWORD_LENGTH } from '../password/newPassword';
import type { TokenPair } from '../tokens';

export const SIGNUP_STEPS = ['account', 'code', 'pharmacy'] as const;
export type SignupStep = (typeof SIGNUP_STEPS)[number];

export const ACCOUNT_FIELDS = ['fullName', 'email', 'username', 'password', 'confirm'] as const;
export type AccountField = (typeof ACCOUNT_FIELDS)[number];
type AccountDetails = Record<AccountField, string>;

export const BLANK_ACCOUNT: AccountDetails = {
  fullName: '',
  email: '',
  username: '',
  password: '',
  confirm: '',
};

export const CODE_LENGTH = 6;
/** The wait in seconds until another code can be mailed. */
export const RESEND_WAIT_S = 60;

const REQUIRED = message('auth.signup.required');

/** What is wrong with the details of a sign-up, by field. */
export type Faults = Partial<Record<AccountField | PharmacyField, MessageDescriptor>>;

/** What is wrong with the account that a new owner has typed, by field. */
export function accountFaults({ fullName, email, username, password, confirm }: AccountDetails): Faults {
  const found: Faults = {};
  if (!fullName.trim()) found.fullName = REQUIRED;
  if (!email.trim()) found.email = REQUIRED;
  if (!username.trim()) found.username = REQUIRED;
  if (!isLongEnough(password))
    found.password = message('auth.password.tooShort', { min: MIN_PASSWORD_LENGTH });
  else if (confirm !== password) found.confirm = message('auth.password.mismatch');
  return found;
}

/** What a new owner still has to tell of the pharmacy, by field. */
export function pharmacyFaults(pharmacy: PharmacyDetails): Faults {
  const missing = PHARMACY_FIELDS.filter((field) => !isOptional(field) && !pharmacy[field]?.trim());
  return Object.fromEntries(missing.map((field) => [field, REQUIRED]));
}

/**
 * A text that stays the same as long as a mailed code still proves these details. It holds the password, so
 * it must not be stored.
 */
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
