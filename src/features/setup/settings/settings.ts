import type { ApiClient } from '@/api/createApiClient';

import type { InvoiceRounding } from './invoiceRounding';

/** How many digits of an HSN code bills can show. */
export const HSN_DIGITS = [4, 6, 8] as const;

/** The rules that every branch of a business follows when it sells and keeps stock. */
export interface Settings {
  /** Goes back to the server with every change. */
  version: number;
  creditSalesEnabled: boolean;
  /** What a new customer may owe. */
  defaultCreditLimit: number;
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
  loyaltyPointValue: number;
  /** The code under which delivery is billed; without it the business doesn't charge for delivery. */
  deliveryChargeSac: string | null;
  deliveryChargeDefault: number | null;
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

export type SettingsChanges = Partial<Omit<Settings, 'hsnDigitsGuidance' | 'eInvoicingGuidance'>>;

/** The least and the most that each can be: in rupees, in points or in days. */
export const SETTING_LIMITS = {
  defaultCreditLimit: [0, 99_999_999.99],
  nearExpiryDays: [0, 365],
  loyaltyPointsPer100: [0, 20],
  loyaltyPointValue: [0.01, 10],
  deliveryChargeDefault: [0, 10_000],
  reorderLeadTimeDays: [0, 60],
  reorderReviewDays: [1, 30],
} as const satisfies Partial<Record<keyof Settings, unknown>>;

/** How many days before its expiry most shops want to be warned of a batch. */
export const USUAL_EXPIRY_WARNINGS = [30, 60, 90, 180];

/** Services have codes of 4 to 8 digits. */
export function isSac(code: string): boolean {
  return /^\d{4,8}$/.test(code);
}

const PATH = '/api/v1/organization/settings';

export function fetchSettings(api: ApiClient): Promise<Settings> {
  return api.get(PATH);
}

/** What isn't sent stays as it is. */
export function saveSettings(api: ApiClient, changes: SettingsChanges): Promise<Settings> {
  return api.put(PATH, changes);
}
