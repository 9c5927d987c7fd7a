import type { ApiClient } from '@/api/createApiClient';
import { statusTable } from '@/components/display/statusTexts';
import type { PagedResult } from '@/components/lists/pagePaths';
import type { AccountPayment } from '@/features/ledger/accountPayment';
import type { Statement } from '@/features/ledger/statement';
import { fetchPaymentMethods, moneyMethods } from '@/features/setup/paymentMethods/paymentMethod';
import type { Rupees } from '@/format/money';
import { uncapitalized } from '@/format/words';
import { labelTable } from '@/i18n/labelTable';

/** What is owed to one supplier, over all branches. */
export interface SupplierStatement extends Statement {
  supplierName: string;
  /** Days until a bill is due. */
  paymentTermsDays: number;
}

/** The kinds of entries on a supplier's account. */
export const ENTRY_TYPES = labelTable(
  ['OpeningBalance', 'Purchase', 'Payment', 'PaymentCancelled', 'PurchaseReturn'],
  (type) => `purchasing.entryType.${uncapitalized(type)}`,
);

/** A payment to a supplier. */
export interface SupplierPayment {
  id: string;
  number: string;
  status: 'Posted' | 'Cancelled';
  /** YYYY-MM-DD */
  paidOn: string;
  amount: Rupees;
  paymentMethodId: string;
  paymentMethodName: string;
  /** UTR or cheque number. */
  reference: string | null;
  cancelReason: string | null;
}

export const PAYMENT_STATUS = statusTable({
  Posted: { label: 'purchasing.paymentStatus.paid', tone: 'success', icon: 'check-circle-outline' },
  Cancelled: {
    label: 'purchasing.paymentStatus.cancelled',
    tone: 'neutral',
    icon: 'close-circle-outline',
    variant: 'outline',
  },
});

type PaymentDay = Pick<SupplierPayment, 'paidOn'>;

/** Compares two payments, to sort the latest first, whenever it was written down. */
export function latestFirst(a: PaymentDay, b: PaymentDay): number {
  return b.paidOn.localeCompare(a.paidOn);
}

/** What was owed to a supplier, or paid in advance, before the accounts were kept here. */
export interface OpeningBalance {
  /** Negative for an advance. */
  amount: Rupees;
  /** YYYY-MM-DD */
  asOf: string;
  /** YYYY-MM-DD; null when it is due at once. */
  dueDate: string | null;
}

/** Whether an account has its opening balance, which can be entered only once. */
export function hasOpeningBalance({ lines }: Pick<SupplierStatement, 'lines'>): boolean {
  return lines.some(({ type }) => type === 'OpeningBalance');
}

export type AccountView = 'statement' | 'payments';

/** The section that an account shows first. */
export const USUAL_VIEW: AccountView = 'statement';

export type SupplierAccountData = Awaited<ReturnType<typeof fetchSupplierAccount>>;

const PAYMENTS = '/api/v1/purchasing/supplier-payments';

/** Loads all that a supplier's account shows, with the latest payments. */
export async function fetchSupplierAccount(api: ApiClient, supplierId: string) {
  const [statement, payments, methods] = await Promise.all([
    api.get<SupplierStatement>(`/api/v1/suppliers/${supplierId}/statement`),
    api.get<PagedResult<SupplierPayment>>(`${PAYMENTS}?supplierId=${supplierId}&pageSize=20`),
    fetchPaymentMethods(api),
  ]);
  return { supplierId, statement, payments: payments.items, methods: moneyMethods(methods) };
}

export function recordSupplierPayment(
  api: ApiClient,
  at: { branchId: string; supplierId: string },
  { date: paidOn, ...payment }: AccountPayment,
  idempotencyKey: string,
): Promise<SupplierPayment> {
  return api.post(PAYMENTS, { ...at, paidOn, ...payment, notes: null }, { idempotencyKey });
}

/** Takes a payment to a supplier back: the amount is owed again. */
export function cancelSupplierPayment(
  api: ApiClient,
  id: string,
  { reason, idempotencyKey }: { reason: string; idempotencyKey: string },
): Promise<true> {
  return api.send('POST', `${PAYMENTS}/${id}/cancel`, { reason }, { idempotencyKey });
}

export function setOpeningBalance(
  api: ApiClient,
  supplierId: string,
  opening: OpeningBalance,
): Promise<true> {
  return api.send('PUT', `/api/v1/suppliers/${supplierId}/opening-balance`, opening);
}
