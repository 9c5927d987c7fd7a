/*
 * Holds the fixed words of purchasing: statuses with label, tone and icon, and label tables for
 * tax treatments, return reasons and account entries. The keys are the values as the data carries
 * them, and the label tables derive their translation keys from them. Two functions turn such
 * tables into options for choice fields, in the order of the underlying list.
 */
import { statusTable } from '@/components/display/statusTexts';
import type { StatusTone } from '@/components/display/statusTone';
import type { ChoiceOption } from '@/components/fields/choiceOption';
import { uncapitalized } from '@/format/words';
import { labelTable } from '@/i18n/labelTable';

export const ORDER_STATUS = statusTable({
  Draft: { label: 'purchasing.orderStatus.draft', tone: 'warning', icon: 'pencil-outline' },
  Sent: { label: 'purchasing.orderStatus.sent', tone: 'info', icon: 'send-outline' },
  PartlyReceived: {
    label: 'purchasing.orderStatus.partlyReceived',
    tone: 'primary',
    icon: 'truck-delivery-outline',
  },
  Received: { label: 'purchasing.orderStatus.received', tone: 'success', icon: 'check-circle-outline' },
  Closed: { label: 'purchasing.orderStatus.closed', tone: 'neutral', icon: 'lock-outline' },
  Cancelled: {
    label: 'purchasing.orderStatus.cancelled',
    tone: 'neutral',
    icon: 'close-circle-outline',
    variant: 'outline',
  },
});

/**
 * The stored value is `Posted`, but its label key says paid.
 */
export const PAYMENT_STATUS = statusTable({
  Posted: { label: 'purchasing.paymentStatus.paid', tone: 'success', icon: 'check-circle-outline' },
  Cancelled: {
    label: 'purchasing.paymentStatus.cancelled',
    tone: 'neutral',
    icon: 'close-circle-outline',
    variant: 'outline',
  },
});

/**
 * The order here is the order of the options, and `as const` keeps the literal names for the
 * option type.
 */
const TREATMENTS = ['Taxable', 'Exempt', 'NilRated', 'NonGst'] as const;

/**
 * `NilRated` leads to the key `purchasing.gstTreatment.nilRated`, so a new treatment also needs a
 * translation under its uncapitalized name.
 */
export const GST_TREATMENTS = labelTable(
  TREATMENTS,
  (treatment) => `purchasing.gstTreatment.${uncapitalized(treatment)}`,
);

export function treatmentOptions(): ChoiceOption<(typeof TREATMENTS)[number]>[] {
  return TREATMENTS.map((value) => ({ value, label: GST_TREATMENTS[value] }));
}

/** Why goods go back, in the order in which the reasons are offered. */
export const RETURN_REASON_LOOK = {
  Expired: { icon: 'clock-alert-outline', status: 'error' },
  NearExpiry: { icon: 'calendar-clock', status: 'warning' },
  Damaged: { icon: 'package-variant-remove', status: 'warning' },
  WrongItem: { icon: 'swap-horizontal', status: 'neutral' },
  Excess: { icon: 'package-up', status: 'neutral' },
  Recall: { icon: 'alert-octagon-outline', status: 'error' },
  Other: { icon: 'dots-horizontal-circle-outline', status: 'neutral' },
} as const satisfies Record<string, { icon: string; status: StatusTone }>;

/**
 * Derived from the look table, so a reason added there joins the type, the labels and the options
 * together.
 */
export type ReturnReason = keyof typeof RETURN_REASON_LOOK;

/**
 * `Object.keys` returns these names in the order they are written, which the options rely on. It
 * is typed as plain strings, hence the cast.
 */
const REASONS = Object.keys(RETURN_REASON_LOOK) as ReturnReason[];

export const RETURN_REASONS = labelTable(
  REASONS,
  (reason) => `purchasing.returnReason.${uncapitalized(reason)}`,
);

/**
 * Unlike the tax treatments, each option also carries its icon; the `status` of the look is not
 * passed on.
 */
export function returnReasonOptions(): ChoiceOption<ReturnReason>[] {
  return REASONS.map((value) => ({
    value,
    label: RETURN_REASONS[value],
    icon: RETURN_REASON_LOOK[value].icon,
  }));
}

/** The kinds of entries on a supplier's account. */
export const ENTRY_TYPES = labelTable(
  ['OpeningBalance', 'Purchase', 'Payment', 'PaymentCancelled', 'PurchaseReturn'],
  (type) => `purchasing.entryType.${uncapitalized(type)}`,
);
