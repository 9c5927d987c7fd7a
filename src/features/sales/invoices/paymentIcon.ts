import { PAYMENT_KIND_META, type IconName } from '@/components/display/icons';

/** The icon of a payment method's kind, those that we don't know included. */
export function paymentIcon(kind: string): IconName {
  return (PAYMENT_KIND_META[kind] ?? PAYMENT_KIND_META.Other).icon;
}
