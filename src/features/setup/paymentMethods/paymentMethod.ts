import type { ApiClient } from '@/api/createApiClient';
import { PAYMENT_KIND_META, type IconName } from '@/components/display/icons';

/** The kinds of payment methods that a business can add. Loyalty points come with its loyalty scheme. */
export const PAYMENT_KINDS = [
  'Cash',
  'Upi',
  'Card',
  'BankTransfer',
  'Cheque',
  'Wallet',
  'Credit',
  'Other',
] as const;

export type PaymentKind = (typeof PAYMENT_KINDS)[number];

/** A way in which the pharmacy takes and gives money. */
export interface PaymentMethod {
  id: string;
  /** Goes back to the server with every change. */
  version: number;
  name: string;
  /** One of PAYMENT_KINDS, "Points", or one that we don't know. */
  kind: string;
  /** The number of the transfer, slip or cheque has to be written down. */
  requiresReference: boolean;
  /** From 0 to 999, the lowest first. */
  sortOrder: number;
  isActive: boolean;
}

/** The highest number for a method's place in the order. */
export const MAX_SORT_ORDER = 999;

export const LONGEST_NAME = 50;

/** The first values of the form for a payment method. */
export const USUAL_METHOD = { kind: 'Upi', requiresReference: true, sortOrder: 50 } as const;

/** The icon of a payment kind, also of one that we don't know. */
export function paymentIcon(kind: string): IconName {
  return PAYMENT_KIND_META[kind] ?? PAYMENT_KIND_META.Other;
}

export const PAYMENT_KIND_ICONS = Object.fromEntries(
  PAYMENT_KINDS.map((kind) => [kind, paymentIcon(kind)]),
) as Readonly<Record<PaymentKind, IconName>>;

/** Whether a method moves money. Debts can be paid neither with more credit nor with points. */
export function isMoney({ kind }: Pick<PaymentMethod, 'kind'>): boolean {
  return kind !== 'Credit' && kind !== 'Points';
}

export function moneyMethods(methods: readonly PaymentMethod[]): PaymentMethod[] {
  return methods.filter((method) => method.isActive && isMoney(method));
}

type Ordered = Pick<PaymentMethod, 'sortOrder' | 'name'>;

export function asOffered(one: Ordered, other: Ordered): number {
  return one.sortOrder - other.sortOrder || one.name.localeCompare(other.name);
}

/** Sorts payment methods: the active ones as the counter offers them, then the others. */
export function inOrder(methods: readonly PaymentMethod[]) {
  const sorted = [...methods].sort(asOffered);
  return {
    active: sorted.filter(({ isActive }) => isActive),
    inactive: sorted.filter(({ isActive }) => !isActive),
  };
}

/**
 * Moves one of the sorted methods up (-1) or down (1), past its neighbour. Gives the methods whose sort
 * number changes: the two swap theirs, and a method that then wouldn't follow the one before takes the next
 * number.
 */
export function movedMethods(
  ordered: readonly PaymentMethod[],
  id: string,
  direction: -1 | 1,
): PaymentMethod[] {
  const from = ordered.findIndex((method) => method.id === id);
  const [method, neighbour] = [ordered[from], ordered[from + direction]];
  if (!method || !neighbour) return [];

  const swapped = ordered.with(from, { ...neighbour, sortOrder: method.sortOrder });
  swapped[from + direction] = { ...method, sortOrder: neighbour.sortOrder };
  let renumbered = swapped.reduce<PaymentMethod[]>((before, next) => {
    const last = before.at(-1);
    const follows = !last || asOffered(last, next) < 0;
    return [...before, follows ? next : { ...next, sortOrder: last.sortOrder + 1 }];
  }, []);
  const isFull = renumbered.some(({ sortOrder }) => sortOrder > MAX_SORT_ORDER);
  if (isFull) renumbered = swapped.map((one, position) => ({ ...one, sortOrder: position }));
  return renumbered.filter(
    (one) => ordered.find(({ id: same }) => same === one.id)?.sortOrder !== one.sortOrder,
  );
}

type PaymentMethodInput = Pick<PaymentMethod, 'name' | 'requiresReference' | 'sortOrder'>;

/** Loads the payment methods in their order, on request with those that are off. */
export function fetchPaymentMethods(
  api: ApiClient,
  { includeInactive = false } = {},
): Promise<PaymentMethod[]> {
  return api.get(`/api/v1/payment-methods${includeInactive ? '?includeInactive=true' : ''}`);
}

export function addPaymentMethod(
  api: ApiClient,
  method: PaymentMethodInput & Pick<PaymentMethod, 'kind'>,
  idempotencyKey: string,
): Promise<true> {
  return api.send('POST', '/api/v1/payment-methods', method, { idempotencyKey });
}

export function savePaymentMethod(
  api: ApiClient,
  { id, version }: Pick<PaymentMethod, 'id' | 'version'>,
  { name, requiresReference, sortOrder }: PaymentMethodInput,
): Promise<true> {
  return api.send('PUT', `/api/v1/payment-methods/${id}`, { name, requiresReference, sortOrder, version });
}

/** Switches a payment method on or off. */
export function setPaymentMethodActive(api: ApiClient, id: string, isActive: boolean): Promise<true> {
  return api.send('POST', `/api/v1/payment-methods/${id}/${isActive ? 'activate' : 'deactivate'}`);
}
