/*
 * Tests the settings through the service's own routes, on a pharmacy opened anew for each test.
 * The helpers return the body of the answer, so a refusal is read from its code and errors instead
 * of being thrown. Each accepted save raises the version by one, which is why later saves in a
 * test pass a higher number.
 */
import type { SettingsChanges } from '@/features/setup/settings/organizationSettings';

import { openTestPharmacy } from '../testPharmacy';

let pharmacy: Awaited<ReturnType<typeof openTestPharmacy>>;
beforeEach(async () => {
  pharmacy = await openTestPharmacy();
});
afterEach(() => pharmacy.close());

const ask = async (method: 'GET' | 'PUT', path: string, body?: object, as = 'owner') =>
  (await pharmacy.ask(method, path, { as, branch: 'kothrud', body })).body;

/**
 * The version is written last and defaults to 1, the one that a newly opened pharmacy has.
 */
const change = (changes: SettingsChanges, version = 1) =>
  ask('PUT', '/organization/settings', { ...changes, version });

it('keeps the settings that a save leaves out, and takes no save of an old version', async () => {
  const before = await ask('GET', '/organization/settings');
  const saved = await change({ nearExpiryDays: 45, deliveryChargeSac: '' });
  expect(saved).toEqual({ ...before, nearExpiryDays: 45, deliveryChargeSac: null, version: 2 });
  // This still sends version 1, while the save above has moved the settings to 2.
  expect((await change({ nearExpiryDays: 60 })).code).toBe('concurrency_conflict');
  // The profile has a version of its own.
  const profile = await ask('GET', '/organization');
  expect(await ask('PUT', '/organization', { ...profile, phone: '98200 12345' })).toMatchObject({
    version: 2,
  });
  // Saving the profile left the settings at 2, so this save fits and makes them 3.
  expect((await change({ nearExpiryDays: 60 }, 2)).version).toBe(3);
});

it.each<[changes: object, code: string]>([
  [{ defaultCreditLimit: -1 }, 'settings.credit_limit_invalid'],
  [{ nearExpiryDays: 366 }, 'settings.near_expiry_days_invalid'],
  [{ hsnDigitsOnInvoice: 5 }, 'settings.hsn_digits_invalid'],
  [{ invoiceRounding: 'Up' }, 'settings.invoice_rounding_invalid'],
  [{ reorderLeadTimeDays: 61 }, 'settings.reorder_lead_time_invalid'],
  [{ reorderReviewDays: 0 }, 'settings.reorder_review_days_invalid'],
  [{ loyaltyPointsPer100: 1.5 }, 'validation_failed'],
  [{ loyaltyPointValue: 0 }, 'validation_failed'],
  [{ deliveryChargeSac: '99' }, 'validation_failed'],
  [{ deliveryChargeDefault: 10_000.01 }, 'validation_failed'],
  [{ creditSalesEnabled: 'no' }, 'validation_failed'],
])('refuses %j', async (changes, code) => {
  // Each row sends a single wrong field, so the errors must name that field and no other.
  const { errors, ...problem } = await change(changes);
  expect([problem.code, Object.keys(errors)]).toEqual([code, Object.keys(changes)]);
});

it('wants to know who said that e-invoicing applies', async () => {
  // A refused save doesn't raise the version, so the next one can send version 1 again.
  expect((await change({ eInvoicingEnabled: true })).errors).toHaveProperty('eInvoicingConfirmation');
  // The spaces around the text are there to show that it is trimmed before it is kept.
  const eInvoicingConfirmation = ' CA Kelkar, 2 March ';
  expect(await change({ eInvoicingEnabled: true, eInvoicingConfirmation })).toMatchObject({
    eInvoicingConfirmation: 'CA Kelkar, 2 March',
  });
});

it('offers credit and points only while they are given', async () => {
  const offered = async () =>
    (await ask('GET', '/payment-methods')).map(({ kind }: { kind: string }) => kind);
  expect(await offered()).toEqual(expect.arrayContaining(['Credit', 'Points']));
  await change({ creditSalesEnabled: false, loyaltyEnabled: false });
  const without = await offered();
  expect(without).not.toContain('Credit');
  expect(without).not.toContain('Points');
  // The switch-off above made version 2. Switching both on again must bring the methods back, not
  // just stop hiding them in the settings.
  await change({ creditSalesEnabled: true, loyaltyEnabled: true }, 2);
  expect(await offered()).toEqual(expect.arrayContaining(['Credit', 'Points']));
});

it('says what GST asks of a business of the declared size', async () => {
  const guidance = async (turnoverBand: string) => {
    // The profile is read anew each time because every save changes its version, and an old one
    // would be refused.
    const profile = await ask('GET', '/organization');
    await ask('PUT', '/organization', { ...profile, turnoverBand });
    return ask('GET', '/organization/settings');
  };
  // No settings are saved in this test: the guidance follows the turnover in the profile alone.
  expect((await guidance('Above150LakhUpTo5Crore')).hsnDigitsGuidance).toContain('4 HSN digits');
  const large = await guidance('Above5CroreUpTo10Crore');
  expect(large.hsnDigitsGuidance).toContain('6 HSN digits');
  expect(large.eInvoicingGuidance).toContain('need e-invoicing');
  const unknown = await guidance('NotDeclared');
  expect(unknown.hsnDigitsGuidance).toContain('Declare your turnover');
  expect(unknown.eInvoicingGuidance).toBe(unknown.hsnDigitsGuidance);
});
