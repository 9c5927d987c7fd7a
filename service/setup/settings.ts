import type { State } from '../records/state';
import type { Api } from '../server/api';
import type { Service } from '../server/service';

/** The rules that every branch of a business follows when it sells and keeps stock. */
export interface Settings {
  /** The organization's id. */
  id: string;
  version: number;
  creditSalesEnabled: boolean;
  defaultCreditLimit: number;
  nearExpiryDays: number;
  hsnDigitsOnInvoice: 4 | 6 | 8;
  invoiceRounding: 'NearestRupee' | 'DownToRupee' | 'None';
  loyaltyEnabled: boolean;
  loyaltyPointsPer100: number;
  loyaltyPointValue: number;
  /** The code under which delivery is billed; without it the business doesn't charge for delivery. */
  deliveryChargeSac: string | null;
  deliveryChargeDefault: number | null;
  billAtSellPrice: boolean;
  /** Whoever may approve stock adjustments may approve their own. */
  allowSelfApprovedAdjustments: boolean;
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
    allowSelfApprovedAdjustments: false,
  };
}

export function settingsOf({ settings }: State, organizationId: string): Settings {
  return settings.get(organizationId) ?? standardSettings(organizationId);
}

export function settingsRoutes({ get }: Api, { state }: Service): void {
  get('/organization/settings', 'signedIn', ({ user }) => settingsOf(state, user.organizationId));
}
