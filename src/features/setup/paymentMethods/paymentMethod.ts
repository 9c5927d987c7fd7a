import type { ApiClient } from '@/api/createApiClient';
import { PAYMENT_KIND_META, type IconName } from '@/components/display/icons';

/** A way in which the pharmacy takes and gives money. */
export interface PaymentMethod {
  id: string;
  /** Goes back to the server with every change. */
  version: number;
  name: string;
  /** "Cash", "Upi", "Card", "BankTransfer", "Cheque", "Wallet", "Credit", "Points" or "Other". */
  kind: string;
  /** The number of the transfer, slip or cheque has to be written down. */
  requiresReference: boolean;
  /** From 0 to 999, the lowest first. */
  sortOrder: number;
  isActive: boolean;
}

/** The methods in the order in which they are offered. */
export function fetchPaymentMethods(api: ApiClient): Promise<PaymentMethod[]> {
  return api.get('/api/v1/payment-methods');
}

/** The icon of a method's kind, those that we don't know included. */
export function paymentIcon(kind: string): IconName {
  return (PAYMENT_KIND_META[kind] ?? PAYMENT_KIND_META.Other).icon;
}

/** The methods by which money changes hands: a debt is paid neither with more credit nor with points. */
export function moneyMethods(methods: readonly PaymentMethod[]): PaymentMethod[] {
  return methods.filter(({ isActive, kind }) => isActive && kind !== 'Credit' && kind !== 'Points');
}
