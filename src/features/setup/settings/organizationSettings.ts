import type { ApiClient } from '@/api/createApiClient';
import type { Rupees, Paise } from '@/format/money';
import { decimalText, optional, parseDecimal } from '@/format/typed';
import { uncapitalized } from '@/format/words';
import { message, type Message } from '@/i18n/message';
import type { Translate } from '@/i18n/translate';

/** The numbers of digits of an HSN code that bills can show. */
export const HSN_DIGITS = [4, 6, 8] as const;

export const INVOICE_ROUNDING = ['NearestRupee', 'DownToRupee', 'None'] as const;

/** The rules for the paise of a bill's total. */
export type InvoiceRounding = (typeof INVOICE_ROUNDING)[number];

/** The rules that every branch of a business follows when it sells and keeps stock. */
export interface OrganizationSettings {
  /** Goes back to the server with every change. */
  version: number;
  creditSalesEnabled: boolean;
  /** What a new customer may owe. */
  defaultCreditLimit: Rupees;
  /** 0 gives no warning. */
  nearExpiryDays: number;
  hsnDigitsOnInvoice: (typeof HSN_DIGITS)[number];
  invoiceRounding: InvoiceRounding;
  /** Whoever may approve stock adjustments may approve their own. */
  allowSelfApprovedAdjustments: boolean;
  eInvoicingEnabled: boolean;
  /** Who confirmed that e-invoicing applies, and when. */
  eInvoicingConfirmation: string | null;
  loyaltyEnabled: boolean;
  loyaltyPointsPer100: number;
  loyaltyPointValue: Rupees;
  /** The code under which delivery is billed; without it the business doesn't charge for delivery. */
  deliveryChargeSac: string | null;
  deliveryChargeDefault: Rupees | null;
  billAtSellPrice: boolean;
  /** How long suppliers take when past deliveries don't show it. */
  reorderLeadTimeDays: number;
  /** How long an order should last until the next one. */
  reorderReviewDays: number;
  customerInsightsEnabled: boolean;
  /** What the declared turnover asks for, in the server's words. */
  hsnDigitsGuidance: string;
  eInvoicingGuidance: string;
}

/** The least and the highest value of each setting: in rupees, points or days. */
export const SETTING_LIMITS = {
  defaultCreditLimit: [0, 99_999_999.99],
  nearExpiryDays: [0, 365],
  loyaltyPointsPer100: [0, 20],
  loyaltyPointValue: [0.01, 10],
  deliveryChargeDefault: [0, 10_000],
  reorderLeadTimeDays: [0, 60],
  reorderReviewDays: [1, 30],
} as const satisfies Partial<Record<keyof OrganizationSettings, unknown>>;

/** The usual days before its expiry on which a batch is warned of. */
export const USUAL_EXPIRY_WARNINGS = [30, 60, 90, 180];

/** Whether a text is a code for services (SAC), which has 4 to 8 digits. */
export function isSac(code: string): boolean {
  return /^\d{4,8}$/.test(code);
}

/** Rounds the total of a bill by the business's rule. */
export function roundBill(total: Paise, rule: InvoiceRounding): Paise {
  if (rule === 'None') return total;
  const round = rule === 'DownToRupee' ? Math.floor : Math.round;
  return 100 * round(total / 100);
}

/** The total with which the settings show what a rule does. */
export const ROUNDING_EXAMPLE = 12_365;

export function roundingOptions(t: Translate) {
  return INVOICE_ROUNDING.map((value) => ({ value, label: t(`setup.rounding.${uncapitalized(value)}`) }));
}

/** The settings as they are typed and switched. */
export interface SettingsFields extends Pick<
  OrganizationSettings,
  | 'creditSalesEnabled'
  | 'loyaltyEnabled'
  | 'hsnDigitsOnInvoice'
  | 'invoiceRounding'
  | 'billAtSellPrice'
  | 'allowSelfApprovedAdjustments'
  | 'eInvoicingEnabled'
> {
  defaultCreditLimit: string;
  loyaltyPointsPer100: string;
  loyaltyPointValue: string;
  nearExpiryDays: string;
  deliveryChargeSac: string;
  deliveryChargeDefault: string;
  eInvoicingConfirmation: string;
}

/** The settings that are typed, from top to bottom. */
export const TYPED_SETTINGS = [
  'defaultCreditLimit',
  'loyaltyPointsPer100',
  'loyaltyPointValue',
  'nearExpiryDays',
  'deliveryChargeSac',
  'deliveryChargeDefault',
  'eInvoicingConfirmation',
] as const;

export type TypedSetting = (typeof TYPED_SETTINGS)[number];

export function settingsFields(settings: OrganizationSettings): SettingsFields {
  return {
    creditSalesEnabled: settings.creditSalesEnabled,
    defaultCreditLimit: decimalText(settings.defaultCreditLimit),
    loyaltyEnabled: settings.loyaltyEnabled,
    loyaltyPointsPer100: decimalText(settings.loyaltyPointsPer100),
    loyaltyPointValue: decimalText(settings.loyaltyPointValue),
    nearExpiryDays: decimalText(settings.nearExpiryDays),
    hsnDigitsOnInvoice: settings.hsnDigitsOnInvoice,
    invoiceRounding: settings.invoiceRounding,
    deliveryChargeSac: settings.deliveryChargeSac ?? '',
    deliveryChargeDefault: decimalText(settings.deliveryChargeDefault || null),
    billAtSellPrice: settings.billAtSellPrice,
    allowSelfApprovedAdjustments: settings.allowSelfApprovedAdjustments,
    eInvoicingEnabled: settings.eInvoicingEnabled,
    eInvoicingConfirmation: settings.eInvoicingConfirmation ?? '',
  };
}

/** What is wrong with the typed business settings, by field. Most limits are the server's to check. */
export function faultsOf(fields: SettingsFields): Partial<Record<TypedSetting, Message>> {
  const faults: Partial<Record<TypedSetting, Message>> = {};
  for (const name of ['defaultCreditLimit', 'loyaltyPointsPer100', 'loyaltyPointValue'] as const) {
    if (!Number.isFinite(parseDecimal(fields[name]) ?? NaN))
      faults[name] = message('setup.settings.enterAmount');
  }
  if (!Number.isInteger(parseDecimal(fields.nearExpiryDays))) {
    faults.nearExpiryDays = message('setup.settings.enterDays');
  }
  const sac = optional(fields.deliveryChargeSac);
  if (sac && !isSac(sac)) {
    faults.deliveryChargeSac = message('setup.settings.invoices.sacInvalid');
  }
  const [, highestCharge] = SETTING_LIMITS.deliveryChargeDefault;
  if (!((parseDecimal(fields.deliveryChargeDefault) ?? 0) <= highestCharge)) {
    faults.deliveryChargeDefault = message('setup.settings.invoices.deliveryDefaultInvalid');
  }
  if (fields.eInvoicingEnabled && !optional(fields.eInvoicingConfirmation)) {
    faults.eInvoicingConfirmation = message('setup.settings.einvoicingConfirmRequired');
  }
  return faults;
}

export type SettingsChanges = Partial<Omit<OrganizationSettings, 'hsnDigitsGuidance' | 'eInvoicingGuidance'>>;

/**
 * The request that saves the typed settings, which must have no faults. Delivery settings are sent only when
 * they have changed.
 */
export function settingsChanges(stored: OrganizationSettings, fields: SettingsFields): SettingsChanges {
  const amount = (typed: string) => parseDecimal(typed) ?? 0;
  const sac = fields.deliveryChargeSac.trim();
  const charge = amount(fields.deliveryChargeDefault);
  return {
    creditSalesEnabled: fields.creditSalesEnabled,
    defaultCreditLimit: amount(fields.defaultCreditLimit),
    nearExpiryDays: amount(fields.nearExpiryDays),
    hsnDigitsOnInvoice: fields.hsnDigitsOnInvoice,
    invoiceRounding: fields.invoiceRounding,
    allowSelfApprovedAdjustments: fields.allowSelfApprovedAdjustments,
    eInvoicingEnabled: fields.eInvoicingEnabled,
    eInvoicingConfirmation: optional(fields.eInvoicingConfirmation),
    loyaltyEnabled: fields.loyaltyEnabled,
    loyaltyPointsPer100: amount(fields.loyaltyPointsPer100),
    loyaltyPointValue: amount(fields.loyaltyPointValue),
    ...(sac !== (stored.deliveryChargeSac ?? '') && { deliveryChargeSac: sac }),
    ...(charge !== (stored.deliveryChargeDefault ?? 0) && { deliveryChargeDefault: charge }),
    billAtSellPrice: fields.billAtSellPrice,
    version: stored.version,
  };
}

const PATH = '/api/v1/organization/settings';

export function fetchSettings(api: ApiClient): Promise<OrganizationSettings> {
  return api.get(PATH);
}

/** Saves settings; those that aren't sent stay as they are. */
export function saveSettings(api: ApiClient, changes: SettingsChanges): Promise<OrganizationSettings> {
  return api.put(PATH, changes);
}
