import type { OrganizationSettings } from '@/features/setup/settings/organizationSettings';

import type { State } from '../records/state';

/** As the app knows them; what the turnover asks for is worked out for each answer. */
export interface Settings extends Omit<OrganizationSettings, 'hsnDigitsGuidance' | 'eInvoicingGuidance'> {
  /** The organization's id. */
  id: string;
}

/** How a business begins. */
export function standardSettings(organizationId: string): Settings {
  return {
    id: organizationId,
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
    ...LATER_SETTINGS,
    // Who works alone has nobody to approve the opening stock.
    allowSelfApprovedAdjustments: true,
  };
}

/** Those that the settings of an older data file lack. */
export const LATER_SETTINGS = {
  allowSelfApprovedAdjustments: false,
  eInvoicingEnabled: false,
  eInvoicingConfirmation: null,
  reorderLeadTimeDays: 3,
  reorderReviewDays: 7,
  customerInsightsEnabled: false,
};

export function settingsOf({ settings }: State, organizationId: string): Settings {
  return settings.get(organizationId) ?? standardSettings(organizationId);
}
