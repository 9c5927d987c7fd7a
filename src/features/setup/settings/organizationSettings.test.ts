/*
 * Checks how bills are rounded, which typed settings count as faulty and what a save sends. The
 * cases for faults and requests start from one stored record, turned into form fields with a few
 * of them replaced, and no server takes part.
 */
import {
  faultsOf,
  roundBill,
  settingsChanges,
  settingsFields,
  type OrganizationSettings,
  type SettingsFields,
} from './organizationSettings';

test.each([
  ['NearestRupee', 7149, 7100],
  ['NearestRupee', 7150, 7200],
  ['DownToRupee', 7199, 7100],
  ['None', 7149, 7149],
] as const)('rounds a bill by the rule %s: %d to %d', (rule, paise, rounded) => {
  expect(roundBill(paise, rule)).toBe(rounded);
});

const STORED: OrganizationSettings = {
  version: 7,
  creditSalesEnabled: true,
  defaultCreditLimit: 5000,
  nearExpiryDays: 90,
  hsnDigitsOnInvoice: 6,
  invoiceRounding: 'NearestRupee',
  allowSelfApprovedAdjustments: false,
  eInvoicingEnabled: false,
  eInvoicingConfirmation: null,
  loyaltyEnabled: false,
  loyaltyPointsPer100: 1,
  loyaltyPointValue: 1,
  deliveryChargeSac: '996813',
  deliveryChargeDefault: null,
  billAtSellPrice: false,
  reorderLeadTimeDays: 3,
  reorderReviewDays: 7,
  customerInsightsEnabled: true,
  hsnDigitsGuidance: '',
  eInvoicingGuidance: '',
};

/**
 * An untouched form has no faults, as the first case below shows, so a fault can only come from
 * the fields named in a case.
 */
const typed = (changes: Partial<SettingsFields>) => ({ ...settingsFields(STORED), ...changes });

it.each<[changes: Partial<SettingsFields>, faulty: boolean]>([
  [{}, false],
  [{ defaultCreditLimit: '5,000' }, true],
  [{ defaultCreditLimit: '' }, true],
  [{ nearExpiryDays: '30.5' }, true],
  [{ nearExpiryDays: '0' }, false],
  [{ deliveryChargeSac: '99' }, true],
  [{ deliveryChargeSac: ' 996813 ' }, false],
  [{ deliveryChargeDefault: '10000' }, false],
  [{ deliveryChargeDefault: '10000.01' }, true],
  [{ deliveryChargeDefault: '-1' }, true],
  [{ eInvoicingEnabled: true, eInvoicingConfirmation: ' ' }, true],
  [{ eInvoicingEnabled: true, eInvoicingConfirmation: 'CA Kelkar, 2 March' }, false],
])('looks at %j before the server does', (changes, faulty) => {
  // Each case spoils at most one field, so the number of faults is enough to tell.
  expect(Object.keys(faultsOf(typed(changes)))).toHaveLength(faulty ? 1 : 0);
});

it('sends what this form is about, and the delivery charge only when it changed', () => {
  const unchanged = settingsChanges(STORED, typed({}));
  expect(unchanged).toMatchObject({ version: 7, defaultCreditLimit: 5000, eInvoicingConfirmation: null });
  // The delivery settings are left out because they equal the stored ones; customerInsightsEnabled
  // has no field in this form at all.
  for (const other of ['deliveryChargeSac', 'deliveryChargeDefault', 'customerInsightsEnabled']) {
    expect(unchanged).not.toHaveProperty(other);
  }
  // An emptied code has to be sent as '', since a setting left out keeps its stored value. The
  // stored charge is null, which counts as 0, so 25 is a change.
  expect(
    settingsChanges(STORED, typed({ deliveryChargeSac: '', deliveryChargeDefault: '25' })),
  ).toMatchObject({
    deliveryChargeSac: '',
    deliveryChargeDefault: 25,
  });
});
