import type { OrganizationSettings } from '@/features/setup/settings/organizationSettings';

import type { State } from '../records/state';

/** As the app knows them; what the turnover asks for is worked out for each answer. */
export interface Settings extends Omit<OrganizationSettings, 'hsnDigitsGuidance' | 'eInvoicingGuidance'> {
  /** The organization's id. */
  id: string;
}

/** What a business begins with. */
const FIRST_SETTINGS: Omit<Settings, 'id'> = {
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

/** For what the settings of an older data file lack. */
export const OLDER_SETTINGS = { ...FIRST_SETTINGS, allowSelfApprovedAdjustments: false };

export function firstSettings(organizationId: string): Settings {
  return { id: organizationId, ...FIRST_SETTINGS };
}

export function settingsOf({ settings }: State, organizationId: string): Settings {
  return settings.get(organizationId) ?? firstSettings(organizationId);
}

/** How much of an HSN code the documents of a branch show. */
export function hsnDigitsAt(state: State, branchId: string): number {
  return settingsOf(state, state.branches.get(branchId)?.organizationId ?? '').hsnDigitsOnInvoice;
}
