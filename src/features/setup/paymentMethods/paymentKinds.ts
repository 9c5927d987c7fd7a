/*
 * Derives the type, the labels, the icons and the options of payment kinds from one list, so a
 * kind added there reaches them all.
 */
import { PAYMENT_ICONS, type IconName } from '@/components/display/icons';
import { uncapitalized } from '@/format/words';
import { labelTable } from '@/i18n/labelTable';
import type { Translate } from '@/i18n/translate';

/** Those that a business can add; loyalty points come with its loyalty scheme. */
const KINDS = ['Cash', 'Upi', 'Card', 'BankTransfer', 'Cheque', 'Wallet', 'Credit', 'Other'] as const;

export type PaymentKind = (typeof KINDS)[number];

export const PAYMENT_KINDS = labelTable(KINDS, (kind) => `setup.paymentKind.${uncapitalized(kind)}`);

/**
 * A kind without its own icon takes that of Other. The cast restores the exact keys, which
 * fromEntries widens to strings.
 */
export const PAYMENT_KIND_ICONS = Object.fromEntries(
  KINDS.map((kind) => [kind, PAYMENT_ICONS[kind] ?? PAYMENT_ICONS.Other]),
) as Readonly<Record<PaymentKind, IconName>>;

export function paymentKindOptions(t: Translate) {
  return KINDS.map((value) => ({ value, label: t(`setup.paymentKind.${uncapitalized(value)}`) }));
}
