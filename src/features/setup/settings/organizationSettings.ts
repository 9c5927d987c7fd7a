import type { ApiClient } from '@/api/createApiClient';

import type { InvoiceRounding } from './invoiceRounding';

/** The rules that every branch of a business follows when it sells and keeps stock. */
export interface OrganizationSettings {
  /** Goes back to the server with every change. */
  version: number;
  creditSalesEnabled: boolean;
  /** What a new customer may owe. */
  defaultCreditLimit: number;
  /** 0 gives no warning. */
  nearExpiryDays: number;
  hsnDigitsOnInvoice: 4 | 6 | 8;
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

export type SettingsChanges = Partial<Omit<OrganizationSettings, 'hsnDigitsGuidance' | 'eInvoicingGuidance'>>;

export const MAX_DELIVERY_CHARGE = 10_000;

const PATH = '/api/v1/organization/settings';

export function fetchOrganizationSettings(api: ApiClient): Promise<OrganizationSettings> {
  return api.get(PATH);
}

/** What isn't sent stays as it is. */
export function saveOrganizationSettings(
  api: ApiClient,
  changes: SettingsChanges,
): Promise<OrganizationSettings> {
  return api.put(PATH, changes);
}
