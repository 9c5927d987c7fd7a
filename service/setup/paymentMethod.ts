import { randomUUID } from 'node:crypto';

import {
  LONGEST_NAME,
  MAX_SORT_ORDER,
  PAYMENT_KINDS,
  type PaymentKind,
} from '@/features/setup/paymentMethods/paymentMethod';

import type { Settings } from './settings';
import type { State } from '../records/state';
import { checkName } from '../server/checkName';
import { nextVersion } from '../server/nextVersion';
import { refuse } from '../server/refuse';

export interface PaymentMethod {
  id: string;
  organizationId: string;
  version: number;
  name: string;
  kind: PaymentKind | 'Points';
  requiresReference: boolean;
  /** Lower ones are offered first. */
  sortOrder: number;
  isActive: boolean;
}

const STANDARD: Pick<PaymentMethod, 'name' | 'kind' | 'requiresReference'>[] = [
  { name: 'Cash', kind: 'Cash', requiresReference: false },
  { name: 'UPI', kind: 'Upi', requiresReference: false },
  { name: 'Card', kind: 'Card', requiresReference: true },
  { name: 'Credit (khata)', kind: 'Credit', requiresReference: false },
  { name: 'Loyalty points', kind: 'Points', requiresReference: false },
];

/** The payment methods of a new business. */
export function standardPaymentMethods(organizationId: string): PaymentMethod[] {
  return STANDARD.map((method, position) => ({
    id: `${organizationId}-${method.kind.toLowerCase()}`,
    organizationId,
    version: 1,
    ...method,
    sortOrder: (position + 1) * 10,
    isActive: true,
  }));
}

/** Without any method the counter couldn't take money. */
function isLastActive(
  { paymentMethods }: State,
  { id, organizationId }: Pick<PaymentMethod, 'id' | 'organizationId'>,
): boolean {
  return !paymentMethods.where({ organizationId, isActive: true }).some((other) => other.id !== id);
}

/** Switches credit and points on or off as payment methods when the business's settings do so. */
export function switchCreditAndPoints(state: State, before: Settings, after: Settings): void {
  const offer = (kind: PaymentMethod['kind'], isOffered: boolean) => {
    const methods = state.paymentMethods.where({ organizationId: after.id, kind });
    // There is one way to buy on account: the newest takes the place of those that the business gave up.
    const method = methods.find(({ isActive }) => isActive) ?? methods.at(-1);
    if (!method || method.isActive === isOffered || (!isOffered && isLastActive(state, method))) return;
    state.paymentMethods.put({ ...method, isActive: isOffered, version: method.version + 1 });
  };
  if (before.creditSalesEnabled !== after.creditSalesEnabled) offer('Credit', after.creditSalesEnabled);
  if (before.loyaltyEnabled !== after.loyaltyEnabled) offer('Points', after.loyaltyEnabled);
}

export function addPaymentMethod(state: State, organizationId: string, given: PaymentMethod): PaymentMethod {
  const { kind } = given;
  if (!PAYMENT_KINDS.some((known) => known === kind))
    refuse('payment_method.kind_invalid', { field: 'kind' });
  const method = { id: randomUUID(), organizationId, version: 1, kind, isActive: true };
  const added = { ...method, ...checkPaymentMethod(state, method, given) };
  checkCreditMethod(state, added);
  return state.paymentMethods.put(added);
}

export function changePaymentMethod(
  state: State,
  method: PaymentMethod,
  given: PaymentMethod,
): PaymentMethod {
  const version = nextVersion(method, given);
  return state.paymentMethods.put({ ...method, ...checkPaymentMethod(state, method, given), version });
}

/** Switches a payment method on or off; the last active one stays on. */
export function setMethodActive(state: State, method: PaymentMethod, isActive: boolean): PaymentMethod {
  if (isActive) checkCreditMethod(state, method);
  else if (isLastActive(state, method)) refuse('payment_method.last_active');
  return state.paymentMethods.put({ ...method, isActive, version: method.version + 1 });
}

/** What is said about a way to pay, as it is kept. */
function checkPaymentMethod(
  { paymentMethods }: State,
  { id, organizationId }: Pick<PaymentMethod, 'id' | 'organizationId'>,
  given: PaymentMethod,
) {
  const name = checkName(given.name, 'payment_method', LONGEST_NAME);
  const isTaken = paymentMethods
    .where({ organizationId })
    .some((other) => other.id !== id && other.name.toLowerCase() === name.toLowerCase());
  if (isTaken) refuse('payment_method.name_taken', { field: 'name' });
  const { sortOrder, requiresReference } = given;
  if (!Number.isInteger(sortOrder) || sortOrder < 0 || sortOrder > MAX_SORT_ORDER) {
    refuse('payment_method.sort_order_invalid', { field: 'sortOrder' });
  }
  return { name, requiresReference: Boolean(requiresReference), sortOrder };
}

/** There is one way to buy on account, and only where the business gives credit. */
function checkCreditMethod(state: State, { id, organizationId, kind }: PaymentMethod): void {
  if (kind !== 'Credit') return;
  if (state.settings.get(organizationId)?.creditSalesEnabled === false) {
    refuse('payment_method.credit_sales_disabled');
  }
  const active = state.paymentMethods.where({ organizationId, kind, isActive: true });
  if (active.some((other) => other.id !== id)) refuse('payment_method.credit_exists');
}
