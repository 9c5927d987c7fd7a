import type { OrganizationSettings, SettingsChanges } from '@/features/setup/settings/organizationSettings';
import type { Language } from '@/i18n/languages';

import { checkSettings } from './checkSettings';
import { gstGuidance } from './gstGuidanceTexts';
import { offerPayments } from './offeredPayments';
import type { State } from '../records/state';
import { everywhere } from '../server/access';
import type { Api } from '../server/api';
import { nextVersion } from '../server/nextVersion';
import type { Service } from '../server/service';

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

export function settingsRoutes({ get, put }: Api, { state }: Service): void {
  const answer = ({ id, ...settings }: Settings, language: Language): OrganizationSettings => ({
    ...settings,
    ...gstGuidance(state.organizations.get(id)?.turnoverBand, language),
  });

  get('/organization/settings', 'signedIn', ({ user, language }) =>
    answer(settingsOf(state, user.organizationId), language),
  );

  put('/organization/settings', everywhere('settings.manage'), ({ user, body, language }) => {
    const before = settingsOf(state, user.organizationId);
    const version = nextVersion(before, body);
    const saved = state.settings.put({ ...checkSettings(before, body as SettingsChanges), version });
    offerPayments(state, before, saved);
    return answer(saved, language);
  });
}
