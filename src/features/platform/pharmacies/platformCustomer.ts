import type { ApiClient } from '@/api/createApiClient';

/** A pharmacy as the people who run the service see it. */
export interface PlatformCustomer {
  id: string;
  legalName: string;
  tradeName: string | null;
  ownerName: string | null;
  ownerUsername: string | null;
  phone: string | null;
  email: string | null;
  /** In Indian time; null when nobody noted it. */
  createdAt: string | null;
  /** Nobody of the pharmacy can sign in. */
  blocked: boolean;
  blockedAt: string | null;
  blockedMessage: string | null;
  activeUsers: number;
  branches: number;
  lastSignInAt: string | null;
  billsThisMonth: number;
  billsTotal: number;
  dataBytes: number;
  aiCallsThisMonth: number;
  aiCostThisMonthInr: number;
  aiCallsTotal: number;
  aiCostTotalInr: number;
  aiInputTokens: number;
  aiOutputTokens: number;
  aiByFeature: readonly { feature: string; calls: number; costInr: number }[];
}

export function shownName({ tradeName, legalName }: PlatformCustomer): string {
  return tradeName || legalName;
}

export const PHARMACY_FILTERS = ['all', 'active', 'blocked'] as const;

export type PharmacyFilter = (typeof PHARMACY_FILTERS)[number];

/** The pharmacies that a filter keeps and whose name or phone holds the search, in the server's order. */
export function matching(
  pharmacies: readonly PlatformCustomer[],
  filter: PharmacyFilter,
  search: string,
): PlatformCustomer[] {
  const wanted = search.trim().toLowerCase();
  return pharmacies.filter(
    ({ blocked, legalName, tradeName, ownerName, ownerUsername, phone }) =>
      (filter === 'all' || blocked === (filter === 'blocked')) &&
      [legalName, tradeName, ownerName, ownerUsername, phone].some((text) =>
        (text ?? '').toLowerCase().includes(wanted),
      ),
  );
}

const KB = 1024;
const MB = 1024 * KB;
const GB = 1024 * MB;

export function formatSize(bytes: number | null | undefined): string {
  const size = Number(bytes) || 0;
  if (size < MB) return `${Math.max(1, Math.round(size / KB))} KB`;
  return size < GB ? `${(size / MB).toFixed(1)} MB` : `${(size / GB).toFixed(2)} GB`;
}

/** The fields of a new pharmacy, in the order in which forms ask for them. */
export const PHARMACY_FIELDS = [
  'legalName',
  'tradeName',
  'pan',
  'branchCode',
  'branchName',
  'stateCode',
] as const;

export type PharmacyField = (typeof PHARMACY_FIELDS)[number];
export type PharmacyDetails = Partial<Record<PharmacyField, string>>;

export function isOptional(field: PharmacyField): boolean {
  return field === 'tradeName';
}

/**
 * The fields of the owner's account, which only the operator's form has: who signs up has an account already.
 */
export const OWNER_FIELDS = ['adminUsername', 'adminDisplayName', 'adminPassword'] as const;
export type OwnerField = (typeof OWNER_FIELDS)[number];

/** The fields that are written in capitals whatever the user types. */
export const IN_CAPITALS: readonly PharmacyField[] = ['pan', 'branchCode'];

/** The typed details as the server takes them. */
export function pharmacyPayload(fields: PharmacyDetails) {
  const codes = IN_CAPITALS.map((field) => [field, fields[field]?.trim().toUpperCase()] as const);
  return {
    ...fields,
    ...Object.fromEntries(codes),
    tradeName: fields.tradeName?.trim() || null,
  };
}

export function fetchPharmacies(api: ApiClient): Promise<PlatformCustomer[]> {
  return api.get('/api/v1/platform/customers');
}

/** Opens a pharmacy with its first branch and its owner. */
export function openPharmacy(
  api: ApiClient,
  typed: Partial<Record<PharmacyField | OwnerField, string>>,
  idempotencyKey: string,
): Promise<true> {
  return api.send('POST', '/api/v1/platform/organizations', pharmacyPayload(typed), { idempotencyKey });
}

/**
 * Blocks a pharmacy: everybody who works there is signed out, and reads `message` when they try to come back.
 */
export function blockPharmacy(
  api: ApiClient,
  { id }: PlatformCustomer,
  message: string,
  idempotencyKey: string,
): Promise<true> {
  const body = { message: message.trim() };
  return api.send('POST', `/api/v1/platform/organizations/${id}/block`, body, { idempotencyKey });
}

export function unblockPharmacy(
  api: ApiClient,
  { id }: PlatformCustomer,
  idempotencyKey: string,
): Promise<true> {
  return api.send('POST', `/api/v1/platform/organizations/${id}/unblock`, {}, { idempotencyKey });
}
