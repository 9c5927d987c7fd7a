import type { PlatformCustomer } from '@/features/platform/pharmacies/platformCustomer';
import { toIstText, todayIst } from '@/format/dates';

import type { AiCalls } from './aiCalls';
import { bytesByPharmacy } from './bytesByPharmacy';
import type { State } from '../records/state';
import { everywhere } from '../server/access';
import type { Api } from '../server/api';
import { refuse } from '../server/refuse';
import { requiredTexts } from '../server/requiredTexts';
import type { Service } from '../server/service';
import { checkPharmacy, createPharmacy } from '../setup/createPharmacy';
import { pharmaciesOf, type Organization } from '../setup/organization';
import { checkNewPassword, hashPassword } from '../staff/passwords';
import { isOwner } from '../staff/rights';
import { endSessionsOf } from '../staff/sessions';
import { checkUsername } from '../staff/user';

const OPERATOR = everywhere('platform.organizations.manage');

/** For those who run the service: every pharmacy with what it uses, new ones, and who may not come in. */
export function pharmacyRoutes({ get, post }: Api, service: Service): void {
  const { state, now } = service;

  get('/platform/customers', OPERATOR, (): PlatformCustomer[] => {
    const month = todayIst(now()).slice(0, 7);
    const bytes = bytesByPharmacy(state);
    return pharmaciesOf(state).map((pharmacy) => ({
      ...identityOf(state, pharmacy),
      ...usageOf(state, pharmacy.id, month),
      dataBytes: bytes.get(pharmacy.id) ?? 0,
    }));
  });

  post('/platform/organizations', OPERATOR, async ({ body }) => {
    const { adminUsername, adminDisplayName, adminPassword } = requiredTexts(
      body,
      'adminUsername',
      'adminDisplayName',
      'adminPassword',
    );
    const password = await hashPassword(adminPassword);
    const pharmacy = checkPharmacy(state, body);
    const username = adminUsername.trim().toLowerCase();
    checkUsername(state, username, 'adminUsername');
    checkNewPassword(adminPassword, username, 'adminPassword');
    createPharmacy(state, now(), {
      ...pharmacy,
      owner: { username, displayName: adminDisplayName.trim(), password, mustChangePassword: true },
    });
  });

  post('/platform/organizations/:id/block', OPERATOR, ({ params, body }) => {
    const { id } = pharmacyOf(state, params.id);
    const { message } = requiredTexts(body, 'message');
    state.blocks.put({ id, message: message.trim(), blockedAt: new Date(now()).toISOString() });
    for (const user of state.users.where({ organizationId: id })) endSessionsOf(service, user.id);
  });

  post('/platform/organizations/:id/unblock', OPERATOR, ({ params }) =>
    state.blocks.remove(pharmacyOf(state, params.id).id),
  );
}

function pharmacyOf(state: State, id: string | undefined): Organization {
  return pharmaciesOf(state).find((pharmacy) => pharmacy.id === id) ?? refuse('organization.not_found');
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
