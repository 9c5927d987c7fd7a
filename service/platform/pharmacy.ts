import { OWNER_FIELDS, type PlatformCustomer } from '@/features/platform/pharmacies/platformCustomer';
import { usernameOf } from '@/features/staff/staffUser';
import { todayIst, toIstText } from '@/format/dates';

import type { Records } from '../records/records';
import type { State } from '../records/state';
import { requiredTexts } from '../server/checkTexts';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';
import { checkPharmacy, createPharmacy } from '../setup/createPharmacy';
import { pharmaciesOf, type Organization } from '../setup/organization';
import { isOwner } from '../staff/rights';
import { endForSafety } from '../staff/sessions';
import { checkDisplayName, checkNewPassword, checkUsername, hashPassword } from '../staff/user';

/** A pharmacy in which nobody can sign in until the operator lifts the block; its records stay as they are. */
export interface Block {
  /** The pharmacy's id. */
  id: string;
  /** The operator's own words, for those who try to sign in. */
  message: string;
  blockedAt: string;
}

export function checkNotBlocked({ blocks }: State, organizationId: string): void {
  const block = blocks.get(organizationId);
  if (block) refuse('auth.pharmacy_blocked', { values: { message: block.message }, status: 403 });
}

/** Blocks a pharmacy: everybody who works there is signed out at once. */
export function blockPharmacy(service: Service, pharmacyId: string | undefined, body: unknown): void {
  const { state, now } = service;
  const { id } = pharmacyOf(state, pharmacyId);
  const { message } = requiredTexts(body, 'message');
  state.blocks.put({ id, message: message.trim(), blockedAt: new Date(now()).toISOString() });
  for (const user of state.users.where({ organizationId: id })) endForSafety(service, user.id);
}

export function unblockPharmacy({ state }: Service, pharmacyId: string | undefined): void {
  state.blocks.remove(pharmacyOf(state, pharmacyId).id);
}

function pharmacyOf(state: State, id: string | undefined): Organization {
  return pharmaciesOf(state).find((pharmacy) => pharmacy.id === id) ?? refuse('organization.not_found');
}

/** Opens a pharmacy with an account for its owner, who changes the password at once. */
export async function openPharmacy({ state, now }: Service, body: unknown): Promise<void> {
  const { adminUsername, adminDisplayName, adminPassword } = requiredTexts(body, ...OWNER_FIELDS);
  const password = await hashPassword(adminPassword);
  const pharmacy = checkPharmacy(state, body);
  const username = usernameOf(adminUsername);
  checkUsername(state, username, 'adminUsername');
  const displayName = checkDisplayName(adminDisplayName, 'adminDisplayName');
  checkNewPassword(adminPassword, username, 'adminPassword');
  createPharmacy(state, now(), {
    ...pharmacy,
    owner: { username, displayName, password, mustChangePassword: true },
  });
}

/** Every pharmacy with what it uses. */
export function allPharmacies({ state, now }: Service): PlatformCustomer[] {
  const month = todayIst(now()).slice(0, 7);
  const bytes = bytesByPharmacy(state);
  return pharmaciesOf(state).map((pharmacy) => ({
    ...identityOf(state, pharmacy),
    ...usageOf(state, pharmacy.id, month),
    dataBytes: bytes.get(pharmacy.id) ?? 0,
  }));
}

function identityOf(state: State, { id, legalName, tradeName, phone, email, createdAt }: Organization) {
  const staff = state.users.where({ organizationId: id });
  const owner = staff.find((user) => isOwner(state, user));
  const block = state.blocks.get(id);
  return {
    id,
    legalName,
    tradeName,
    ownerName: owner?.displayName ?? null,
    ownerUsername: owner?.username ?? null,
    phone,
    email: email ?? owner?.email ?? null,
    createdAt: createdAt && toIstText(createdAt),
    blocked: block !== undefined,
    blockedAt: block?.blockedAt ?? null,
    blockedMessage: block?.message ?? null,
    activeUsers: staff.filter(({ isActive }) => isActive).length,
    lastSignInAt:
      staff
        .map(({ lastLoginAt }) => lastLoginAt ?? '')
        .sort()
        .at(-1) || null,
  };
}

function usageOf(state: State, organizationId: string, month: string) {
  const branches = state.branches.where({ organizationId });
  const bills = branches.flatMap(({ id }) => state.invoices.where({ branchId: id }));
  const ai = state.aiCalls.where({ organizationId });
  return {
    branches: branches.filter(({ isActive }) => isActive).length,
    billsThisMonth: bills.filter(({ invoiceDate }) => invoiceDate.startsWith(month)).length,
    billsTotal: bills.length,
    aiCallsThisMonth: callsOf(ai.filter((counted) => counted.month === month)),
    aiCallsTotal: callsOf(ai),
    ...NOT_PAID,
    aiByFeature: [...new Set(ai.map(({ feature }) => feature))].map((feature) => ({
      feature,
      calls: callsOf(ai.filter((counted) => counted.feature === feature)),
      costInr: 0,
    })),
  };
}

/** On this machine nobody is paid for answering, and nobody counts tokens. */
const NOT_PAID = { aiCostThisMonthInr: 0, aiCostTotalInr: 0, aiInputTokens: 0, aiOutputTokens: 0 };

function callsOf(counted: AiCalls[]): number {
  return counted.reduce((sum, { calls }) => sum + calls, 0);
}

interface Row {
  id: string;
  [field: string]: unknown;
}

/** A record is never changed in place, so its length is worked out once. */
const lengths = new WeakMap<Row, number>();

/** How much each pharmacy's records take, written as JSON. */
function bytesByPharmacy(state: State): Map<string, number> {
  const ownerOf = new Map<unknown, string>(state.organizations.all().map(({ id }) => [id, id]));
  const bytes = new Map<string, number>();
  for (const records of Object.values(state) as unknown as Records<Row>[]) {
    for (const row of records.all()) {
      // Most records name their pharmacy by a branch, a person or a product.
      const field = Object.keys(row).find((name) => /^id$|Id$/.test(name) && ownerOf.has(row[name]));
      const owner = field && ownerOf.get(row[field]);
      if (!owner) continue;
      ownerOf.set(row.id, owner);
      bytes.set(owner, (bytes.get(owner) ?? 0) + lengthOf(row));
    }
  }
  return bytes;
}

function lengthOf(row: Row): number {
  const length = lengths.get(row) ?? Buffer.byteLength(JSON.stringify(row));
  lengths.set(row, length);
  return length;
}

/** How often a pharmacy asked a model for one thing in one month. */
export interface AiCalls {
  id: string;
  organizationId: string;
  feature: AiFeature;
  /** "2027-01", in India. */
  month: string;
  calls: number;
}

/** What an AI model is asked for. Plain text recognition needs no model, and isn't counted. */
type AiFeature = 'assistant' | 'prescription.image' | 'purchasing.invoice_photo';

/** Counts a request for the operator, who pays for the models. */
export function countAiCall({ state, now }: Service, organizationId: string, feature: AiFeature): void {
  const month = todayIst(now()).slice(0, 7);
  const id = `${organizationId} ${month} ${feature}`;
  const { calls } = state.aiCalls.get(id) ?? { calls: 0 };
  state.aiCalls.put({ id, organizationId, feature, month, calls: calls + 1 });
}
