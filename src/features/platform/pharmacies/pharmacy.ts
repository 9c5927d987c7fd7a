import type { ApiClient } from '@/api/createApiClient';
import { newId } from '@/platform/newId';

import { pharmacyPayload, type OwnerField, type PharmacyField } from './pharmacyFields';

/** A pharmacy as those see it who run the service. */
export interface Pharmacy {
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

export function shownName({ tradeName, legalName }: Pharmacy): string {
  return tradeName || legalName;
}

export const PHARMACY_FILTERS = ['all', 'active', 'blocked'] as const;

export type PharmacyFilter = (typeof PHARMACY_FILTERS)[number];

/** Those that the filter lets through and whose names or phone hold the search, in the server's order. */
export function matching(
  pharmacies: readonly Pharmacy[],
  filter: PharmacyFilter,
  search: string,
): Pharmacy[] {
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

export function fetchPharmacies(api: ApiClient): Promise<Pharmacy[]> {
  return api.get('/api/v1/platform/customers');
}

/** Opens a pharmacy with its first branch and its owner. */
export function openPharmacy(
  api: ApiClient,
  typed: Partial<Record<PharmacyField | OwnerField, string>>,
  idempotencyKey: string,
): Promise<unknown> {
  return api.post('/api/v1/platform/organizations', pharmacyPayload(typed), { idempotencyKey });
}

/** Signs out everybody who works there; `message` is what they read when they try to come back. */
export function blockPharmacy(
  api: ApiClient,
  { id }: Pharmacy,
  message: string,
  idempotencyKey = newId(),
): Promise<unknown> {
  const body = { message: message.trim() };
  return api.post(`/api/v1/platform/organizations/${id}/block`, body, { idempotencyKey });
}

export function unblockPharmacy(api: ApiClient, { id }: Pharmacy, idempotencyKey: string): Promise<unknown> {
  return api.post(`/api/v1/platform/organizations/${id}/unblock`, {}, { idempotencyKey });
}
