/*
 * Keeps the settings of each organization and lets them be changed one save at a time. A read
 * falls back to the usual settings while nothing is stored. A change goes through the version
 * check, is merged over the settings kept so far, and is tested by the table of rules before it is
 * stored; then the payment methods are brought in line. The same table decides which sent fields
 * are taken over at all, so a new setting needs a rule there before it can be changed.
 */
import {
  HSN_DIGITS,
  isSac,
  INVOICE_ROUNDING,
  SETTING_LIMITS,
  type OrganizationSettings,
  type SettingsChanges,
} from '@/features/setup/settings/organizationSettings';
import { formatInr } from '@/format/money';
import { optional } from '@/format/typed';

import { switchCreditAndPoints } from './paymentMethod';
import { isAmount } from '../money/amounts';
import type { State } from '../records/state';
import { nextVersion } from '../server/nextVersion';
import { fieldMessage, refuse, type ErrorCode } from '../server/refuse';

/**
 * The settings of a business as they are kept; what follows from its turnover is worked out for each answer.
 */
export interface Settings extends Omit<OrganizationSettings, 'hsnDigitsGuidance' | 'eInvoicingGuidance'> {
  /** The organization's id. */
  id: string;
}

/** What a business begins with. */
const USUAL_SETTINGS: Omit<Settings, 'id'> = {
  version: 1,
  creditSalesEnabled: true,
  defaultCreditLimit: 5000,
  nearExpiryDays: 90,
  hsnDigitsOnInvoice: 4,
  invoiceRounding: 'NearestRupee',
  loyaltyEnabled: false,
  loyaltyPointsPer100: 1,
  loyaltyPointValue: 1,
  deliveryChargeSac: null,
  deliveryChargeDefault: null,
  billAtSellPrice: false,
  // Who works alone has nobody to approve the opening stock.
  allowSelfApprovedAdjustments: true,
  eInvoicingEnabled: false,
  eInvoicingConfirmation: null,
  reorderLeadTimeDays: 3,
  reorderReviewDays: 7,
  customerInsightsEnabled: false,
};

/** The values of settings that an older data file lacks. */
export const OLDER_SETTINGS = { ...USUAL_SETTINGS, allowSelfApprovedAdjustments: false };

export function usualSettings(organizationId: string): Settings {
  return { id: organizationId, ...USUAL_SETTINGS };
}

export function settingsOf({ settings }: State, organizationId: string): Settings {
  // The fallback isn't stored, so reading has no side effect. The first change is what puts a
  // record there, starting from version 1.
  return settings.get(organizationId) ?? usualSettings(organizationId);
}

/**
 * Changes the settings of a business. When it stops giving credit or points, customers can't pay with them
 * either.
 */
export function changeSettings(state: State, organizationId: string, given: SettingsChanges): Settings {
  const before = settingsOf(state, organizationId);
  // The version is settled before the values are checked: a save made from an old version is
  // refused as a conflict, whatever else is wrong with it.
  const version = nextVersion(before, given);
  // The version comes after the spread, so it replaces the one carried over from before. A refusal
  // in checkSettings happens ahead of the put and leaves the state untouched.
  const after = state.settings.put({ ...checkSettings(before, given), version });
  switchCreditAndPoints(state, before, after);
  return after;
}

/** An HSN code cut to the digits that the documents of a branch show. */
export function printedHsnCode(
  state: State,
  { branchId }: { branchId: string },
  code: string | null | undefined,
): string {
  const { hsnDigitsOnInvoice } = settingsOf(state, state.branches.get(branchId)?.organizationId ?? '');
  // With 4 digits, 30049099 prints as 3004; with 6, as 300490. A shorter code stays whole, and a
  // missing one gives an empty text.
  return code?.slice(0, hsnDigitsOnInvoice) ?? '';
}

/**
 * One test for one setting. The value is unknown to the test because it may come straight from a
 * request; a rule without a code is refused as validation_failed.
 */
interface Rule {
  field: keyof SettingsChanges;
  isFine: (value: unknown) => boolean;
  code?: ErrorCode;
  values?: Record<string, number>;
  /** A sentence for a code that has none of its own. */
  detail?: string;
}

const SWITCHES = [
  'creditSalesEnabled',
  'allowSelfApprovedAdjustments',
  'eInvoicingEnabled',
  'loyaltyEnabled',
  'billAtSellPrice',
  'customerInsightsEnabled',
] as const;

type Limits = readonly [least: number, most: number];

/**
 * Both ends are allowed. The amount test comes first, so the comparisons only ever see a value
 * that passed it.
 */
const amount =
  ([least, most]: Limits) =>
  (value: unknown) =>
    isAmount(value) && value >= least && value <= most;

/**
 * Number.isInteger is false for text and for fractions, so 1.5 days or points is refused even
 * between the limits.
 */
const count = (limits: Limits) => (value: unknown) => Number.isInteger(value) && amount(limits)(value);

const rupees = (sum: number) => formatInr(sum, { decimals: Number.isInteger(sum) ? 0 : 2 });

function between(propertyName: string, [from, to]: Limits, write: (limit: number) => string): string {
  // The limits in the message come from the same pair that the rule tests, so the text can't drift
  // from the check.
  return fieldMessage('inclusiveBetween', { propertyName, from: write(from), to: write(to) });
}

const RULES: Rule[] = [
  ...SWITCHES.map((field) => ({
    field,
    isFine: (value: unknown) => typeof value === 'boolean',
    detail: fieldMessage('enum', { propertyName: field }),
  })),
  {
    field: 'defaultCreditLimit',
    isFine: amount(SETTING_LIMITS.defaultCreditLimit),
    code: 'settings.credit_limit_invalid',
  },
  {
    field: 'nearExpiryDays',
    isFine: count(SETTING_LIMITS.nearExpiryDays),
    code: 'settings.near_expiry_days_invalid',
    values: { maxNearExpiryDays: SETTING_LIMITS.nearExpiryDays[1] },
  },
  {
    field: 'hsnDigitsOnInvoice',
    isFine: (digits) => HSN_DIGITS.some((known) => known === digits),
    code: 'settings.hsn_digits_invalid',
  },
  {
    field: 'invoiceRounding',
    isFine: (rule) => INVOICE_ROUNDING.some((known) => known === rule),
    code: 'settings.invoice_rounding_invalid',
  },
  {
    field: 'loyaltyPointsPer100',
    isFine: count(SETTING_LIMITS.loyaltyPointsPer100),
    detail: between('Points for every ₹100', SETTING_LIMITS.loyaltyPointsPer100, String),
  },
  {
    field: 'loyaltyPointValue',
    isFine: amount(SETTING_LIMITS.loyaltyPointValue),
    detail: between('Value of a point', SETTING_LIMITS.loyaltyPointValue, rupees),
  },
  {
    field: 'deliveryChargeSac',
    // Null means that no SAC is set. The rule sees the value after checkSettings has put it
    // through optional.
    isFine: (code) => code === null || isSac(String(code)),
    detail: fieldMessage('length', { propertyName: 'SAC', minLength: 4, maxLength: 8 }),
  },
  {
    field: 'deliveryChargeDefault',
    isFine: (charge) => charge === null || amount(SETTING_LIMITS.deliveryChargeDefault)(charge),
    detail: between('Delivery charge', SETTING_LIMITS.deliveryChargeDefault, rupees),
  },
  {
    field: 'reorderLeadTimeDays',
    isFine: count(SETTING_LIMITS.reorderLeadTimeDays),
    code: 'settings.reorder_lead_time_invalid',
    values: { maxReorderLeadTimeDays: SETTING_LIMITS.reorderLeadTimeDays[1] },
  },
  {
    field: 'reorderReviewDays',
    isFine: count(SETTING_LIMITS.reorderReviewDays),
    code: 'settings.reorder_review_days_invalid',
    values: { maxReorderReviewDays: SETTING_LIMITS.reorderReviewDays[1] },
  },
];

/** The settings with the changes; what isn't sent stays as it is. */
function checkSettings(before: Settings, given: SettingsChanges): Settings {
  // The request body is only cast to its type, so this is where other properties, such as an id,
  // drop out. Null counts as sent and can clear a setting; undefined keeps the old value.
  const names = RULES.map(({ field }) => field).filter((name) => given[name] !== undefined);
  const changes = Object.fromEntries(names.map((name) => [name, given[name]]));
  // This one has no rule in the table and so has to be picked up by itself. Only undefined falls
  // back to the earlier confirmation.
  const { eInvoicingConfirmation = before.eInvoicingConfirmation } = given;
  const settings: Settings = {
    ...before,
    ...changes,
    ...(given.deliveryChargeSac !== undefined && { deliveryChargeSac: optional(given.deliveryChargeSac) }),
    eInvoicingConfirmation: optional(eInvoicingConfirmation),
  };
  // The merged settings are tested, not just what was sent, so a kept value has to pass too. The
  // first rule that fails ends the save, and the rest of that rule travels along for the message.
  for (const { field, isFine, code = 'validation_failed', ...said } of RULES) {
    if (!isFine(settings[field])) refuse(code, { field, ...said });
  }
  // Tested on the merged result: a confirmation given earlier is enough to switch e-invoicing on,
  // and clearing it while e-invoicing stays on is refused.
  if (settings.eInvoicingEnabled && !settings.eInvoicingConfirmation) {
    refuse('settings.einvoicing_confirmation_required', { field: 'eInvoicingConfirmation' });
  }
  return settings;
}
