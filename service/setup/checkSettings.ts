/*
 * Merges sent changes into the stored settings and checks the result against a table of rules.
 * Each rule pairs a field with a test and with what to say when it fails. The rules also decide
 * which sent fields are taken over, so a new setting needs a rule here before it can be changed.
 * Nothing is stored; the caller gets a new object, and `before` stays untouched.
 */
import { INVOICE_ROUNDING } from '@/features/setup/settings/invoiceRounding';
import { MAX_DELIVERY_CHARGE, type SettingsChanges } from '@/features/setup/settings/organizationSettings';
import { formatInr } from '@/format/money';
import { optional } from '@/format/typed';

import type { Settings } from './settings';
import { isAmount } from '../money/amounts';
import { fieldMessage, refuse, type ErrorCode } from '../server/refuse';

interface Rule {
  field: keyof SettingsChanges;
  /**
   * Takes an unknown value, because what was sent may be of any type.
   */
  isFine: (value: unknown) => boolean;
  /**
   * Without a code the refusal is 'validation_failed', and `detail` then carries the sentence.
   */
  code?: ErrorCode;
  values?: Record<string, number>;
  /** Where the code has no sentence of its own. */
  detail?: string;
}

const MAX_NEAR_EXPIRY_DAYS = 365;
const MAX_LEAD_TIME_DAYS = 60;
const MAX_REVIEW_DAYS = 30;

/**
 * `as const` keeps the exact names, so that each fits as a field of a rule.
 */
const SWITCHES = [
  'creditSalesEnabled',
  'allowSelfApprovedAdjustments',
  'eInvoicingEnabled',
  'loyaltyEnabled',
  'billAtSellPrice',
  'customerInsightsEnabled',
] as const;

/**
 * Makes a test for an amount between two bounds, both allowed. `isAmount` runs first, so the
 * comparisons only see real amounts.
 */
const amount = (least: number, most: number) => (value: unknown) =>
  isAmount(value) && value >= least && value <= most;

/**
 * As `amount`, but whole numbers only: `count(1, 30)` takes 1 and 30 and refuses 0, 31 and 1.5.
 */
const count = (least: number, most: number) => (value: unknown) =>
  Number.isInteger(value) && amount(least, most)(value);

/**
 * Checked in this order, so with several bad values the first in the list is the one reported.
 */
const RULES: Rule[] = [
  ...SWITCHES.map((field) => ({
    field,
    isFine: (value: unknown) => typeof value === 'boolean',
    detail: fieldMessage('enum', { propertyName: field }),
  })),
  { field: 'defaultCreditLimit', isFine: amount(0, 99_999_999.99), code: 'settings.credit_limit_invalid' },
  {
    field: 'nearExpiryDays',
    isFine: count(0, MAX_NEAR_EXPIRY_DAYS),
    code: 'settings.near_expiry_days_invalid',
    values: { maxNearExpiryDays: MAX_NEAR_EXPIRY_DAYS },
  },
  {
    field: 'hsnDigitsOnInvoice',
    // Compares strictly, so the text '6' is refused where the number 6 passes.
    isFine: (digits) => [4, 6, 8].includes(digits as number),
    code: 'settings.hsn_digits_invalid',
  },
  {
    field: 'invoiceRounding',
    isFine: (rule) => Object.keys(INVOICE_ROUNDING).some((known) => known === rule),
    code: 'settings.invoice_rounding_invalid',
  },
  {
    field: 'loyaltyPointsPer100',
    isFine: count(0, 20),
    detail: fieldMessage('inclusiveBetween', { propertyName: 'Points for every ₹100', from: 0, to: 20 }),
  },
  {
    field: 'loyaltyPointValue',
    isFine: amount(0.01, 10),
    detail: fieldMessage('inclusiveBetween', { propertyName: 'Value of a point', from: '₹0.01', to: '₹10' }),
  },
  {
    field: 'deliveryChargeSac',
    // Null means that no code is set; otherwise it takes four to eight digits and nothing else.
    isFine: (code) => code === null || /^\d{4,8}$/.test(String(code)),
    detail: fieldMessage('length', { propertyName: 'SAC', minLength: 4, maxLength: 8 }),
  },
  {
    field: 'deliveryChargeDefault',
    isFine: (charge) => charge === null || amount(0, MAX_DELIVERY_CHARGE)(charge),
    detail: fieldMessage('inclusiveBetween', {
      propertyName: 'Delivery charge',
      from: '₹0',
      to: formatInr(MAX_DELIVERY_CHARGE, { decimals: 0 }),
    }),
  },
  {
    field: 'reorderLeadTimeDays',
    isFine: count(0, MAX_LEAD_TIME_DAYS),
    code: 'settings.reorder_lead_time_invalid',
    values: { maxReorderLeadTimeDays: MAX_LEAD_TIME_DAYS },
  },
  {
    field: 'reorderReviewDays',
    isFine: count(1, MAX_REVIEW_DAYS),
    code: 'settings.reorder_review_days_invalid',
    values: { maxReorderReviewDays: MAX_REVIEW_DAYS },
  },
];

/** The settings with the changes; what isn't sent stays as it is. */
export function checkSettings(before: Settings, given: SettingsChanges): Settings {
  // Only fields with a rule are picked, so unknown keys in the request are dropped. A field sent
  // as null does count as a change.
  const names = RULES.map(({ field }) => field).filter((name) => given[name] !== undefined);
  const changes = Object.fromEntries(names.map((name) => [name, given[name]]));
  // The default applies only when nothing was sent; null gets through and clears the stored
  // confirmation.
  const { eInvoicingConfirmation = before.eInvoicingConfirmation } = given;
  // The order matters: the changes cover the old values, and the tidied SAC then covers the one
  // just sent. If no SAC was sent, that spread adds nothing.
  const settings: Settings = {
    ...before,
    ...changes,
    ...(given.deliveryChargeSac !== undefined && { deliveryChargeSac: optional(given.deliveryChargeSac) }),
    eInvoicingConfirmation: optional(eInvoicingConfirmation),
  };
  // Tests the merged settings and not just the changes, so a stored value that breaks a rule also
  // stops a save that doesn't touch it.
  for (const { field, isFine, code = 'validation_failed', ...said } of RULES) {
    if (!isFine(settings[field])) refuse(code, { field, ...said });
  }
  // Depends on two fields, so it can't be a rule in the table. A confirmation stored earlier is
  // enough.
  if (settings.eInvoicingEnabled && !settings.eInvoicingConfirmation) {
    refuse('settings.einvoicing_confirmation_required', { field: 'eInvoicingConfirmation' });
  }
  return settings;
}
