/*
 * Tests document numbering, the closing of financial years and GST registrations by sending
 * requests to a test pharmacy. Each test opens a pharmacy of its own, since the tests move its
 * clock and write straight into its records. Most checks read the code or sentence of a refusal.
 * Within a test the steps build on each other, so their order matters.
 */
import type { Numbering } from '@/features/setup/numbering/numbering';
import { gstinOf } from '@/format/gstin';

import { SHOWCASE } from '../demo/showcase';
import { openTestPharmacy } from '../testPharmacy';

let pharmacy: Awaited<ReturnType<typeof openTestPharmacy>>;
beforeEach(async () => {
  // 60 days in milliseconds, so that a token can outlive a jump of the clock within a test.
  pharmacy = await openTestPharmacy({ accessTokenMs: 60 * 24 * 60 * 60_000 });
});
afterEach(() => pharmacy.close());

/**
 * Gives only the body of the answer. A refusal is a body too, with its "code" and "detail", so it
 * has to be checked for and doesn't fail a test by itself.
 */
const ask = async (method: 'GET' | 'POST' | 'PUT', path: string, body?: object, as = 'owner') =>
  (await pharmacy.ask(method, path, { as, body })).body;

function strip(branchId = 'kothrud') {
  const { id: productId, packs } = pharmacy.state.products.find(({ name }) => name === SHOWCASE.everyday)!;
  const lines = [{ productId, packId: packs[0]?.id, quantity: 1 }];
  return { branchId, customerId: null, lines, prescription: null };
}

const quote = (branchId?: string) => ask('POST', '/sales/quote', strip(branchId));

/**
 * 21 is what the single pack of `strip` comes to; the payment and the expected total both have to
 * follow if its price changes.
 */
function sell() {
  const payments = [{ paymentMethodId: 'nirogdhara-cash', amount: 21 }];
  return ask('POST', '/sales/invoices', { ...strip(), payments, expectedPayable: 21 });
}

describe('the numbers of a branch', () => {
  const add = (changes: object) =>
    ask('POST', '/document-numbering', {
      branchId: 'kothrud',
      documentType: 'SalesInvoice',
      prefixTemplate: 'KTD/{FY}/',
      padWidth: 4,
      ...changes,
    });

  // Finds nothing once the numbering is retired, so `retire` works only while one is active.
  const invoiceNumbering = async (): Promise<Numbering> =>
    (await ask('GET', '/document-numbering')).find(
      ({ branchId, documentType, isActive }: Numbering) =>
        branchId === 'kothrud' && documentType === 'SalesInvoice' && isActive,
    );

  const retire = async () => ask('POST', `/document-numbering/${(await invoiceNumbering()).id}/retire`);

  it('are told before they are given, and begin as the business wants', async () => {
    const standard = await invoiceNumbering();
    expect((await sell()).number).toBe(standard.nextNumberThisYear);
    expect((await invoiceNumbering()).issuedThisYear).toBe(standard.issuedThisYear + 1);

    expect((await add({})).code).toBe('document_numbering.already_active');
    await retire();
    expect((await quote()).detail).toBe(
      "Numbering for sales invoices isn't set up for branch KTD. An administrator can add it under Business setup → Document numbering.",
    );
    // Clashes with the retired standard numbering, whose numbers begin with "SIKTD/2526/" this
    // year: neither retirement nor small letters make a prefix free again.
    expect((await add({ prefixTemplate: 'siKtd/2526/' })).code).toBe('document_numbering.prefix_clash');
    // "KOTHRUD/25-26/" has 14 characters, and four digits make 18, over the limit of 16.
    // "KTD/25-26/0001" has 14 in all.
    expect((await add({ prefixTemplate: 'KOTHRUD/{FY}/' })).code).toBe('document_numbering.too_long');
    expect(await add({})).toMatchObject({ nextNumberThisYear: 'KTD/25-26/0001', issuedThisYear: 0 });
    expect((await sell()).number).toBe('KTD/25-26/0001');
  });

  it('begin anew with the year when it is part of them, run on otherwise, and end with the 16th character', async () => {
    await retire();
    await add({ prefixTemplate: 'KothrudPune-', padWidth: 1 });
    // The prefix takes 12 of the 16 characters, which leaves four digits. Setting the counter to
    // 9998 makes the next sale the last one possible; 10000 would be a 17th character.
    pharmacy.state.numberSeries.put({ id: 'nirogdhara KOTHRUDPUNE-', lastNumber: 9998 });
    expect((await sell()).number).toBe('KOTHRUDPUNE-9999');
    expect((await quote()).code).toBe('document_numbering.exhausted');

    // Half past midnight in India, when it is still 31 March in UTC. The new financial year has
    // begun, but this prefix holds no year, so its counter doesn't start again.
    pharmacy.clock.now = Date.parse('2026-04-01T00:30:00+05:30');
    expect((await quote()).code).toBe('document_numbering.exhausted');
    await retire();
    // What was retired goes on where it stopped, here in a new year.
    const [resumed] = await ask('POST', '/document-numbering/standard', { branchId: 'kothrud' });
    expect(resumed).toMatchObject({ nextNumberThisYear: 'SIKTD/2627/00001', issuedThisYear: 0 });
  });
});

it('dates nothing in a closed year, until it is open again', async () => {
  const years = await ask('GET', '/financial-years');
  expect(years).toMatchObject([
    { code: '2025-26', startDate: '2025-04-01', endDate: '2026-03-31', status: 'Open', isCurrent: true },
    { code: '2024-25', status: 'Closed', isCurrent: false },
  ]);
  const collection = { branchId: 'kothrud', customerId: 'c-1', amount: 21, allowAdvance: true };
  const pay = (receivedOn: string) =>
    ask('POST', '/customers/collections', { ...collection, receivedOn, paymentMethodId: 'nirogdhara-cash' });
  // The last day of the closed year 2024-25 is refused, and the first day of the open year 2025-26
  // is taken.
  expect((await pay('2025-03-31')).code).toBe('financial_year.closed');
  expect((await pay('2025-04-01')).status).toBe('Posted');
  // Read while the year is still open. Its current version is sent along, so the refusal below
  // comes from the closed year and not from an outdated version.
  const [rent] = await ask('GET', '/accounts/expenses?branchId=kothrud&from=2026-02-01&to=2026-03-10');
  await ask('POST', '/financial-years/2025/close');
  const cancelRent = { reason: 'Typed twice', version: rent.version };
  expect((await ask('POST', `/accounts/expenses/${rent.id}/cancel`, cancelRent)).code).toBe(
    'financial_year.closed',
  );
  expect((await sell()).detail).toBe(
    'Financial year 2025-26 is closed. No new documents can be dated in it.',
  );
  expect((await ask('POST', '/financial-years/2025/close')).code).toBe('financial_year.already_closed');
  // A year is named by the one in which it starts, so 2027 means 2027-28, which isn't among the
  // years listed above.
  expect((await ask('POST', '/financial-years/2027/close')).code).toBe('financial_year.out_of_range');
  await ask('POST', '/financial-years/2025/reopen');
  expect((await sell()).payable).toBe(21);
});

describe('a GST registration', () => {
  const register = (gstin: string) =>
    ask('POST', '/gst-registrations', { gstin, legalName: 'Nirogdhara', effectiveFrom: '2020-01-01' });

  it('has to be in force before a branch can bill', async () => {
    expect((await quote('nashik')).detail).toBe(
      "Nashik isn't linked to a GST registration in force today. Link it in Business setup before billing.",
    );
  });

  it('is one of the business itself, and the only active one of its state', async () => {
    // Only the last character, the check digit, is wrong here. The numbers below come from
    // `gstinOf`, so each is refused for another reason: a different PAN, a state code no longer in
    // use, or a number already registered.
    expect((await register('27AAKCN4821F1Z0')).code).toBe('gst_registration.gstin_invalid');
    expect((await register(gstinOf('27', 'AAKFS6120K'))).code).toBe('gst_registration.pan_mismatch');
    expect((await register(gstinOf('25', 'AAKCN4821F'))).code).toBe('gst_registration.state_retired');
    expect((await register(gstinOf('24', 'AAKCN4821F'))).code).toBe('gst_registration.gstin_taken');
    const goa = gstinOf('30', 'AAKCN4821F');
    // Blanks around the number and small letters are accepted, and the number is kept in capitals.
    const added = await register(` ${goa.toLowerCase()} `);
    expect(added).toMatchObject({ gstin: goa, stateName: 'Goa', isActive: true, branchCount: 0 });

    const cancel = (id: string, version: number) =>
      ask('POST', `/gst-registrations/${id}/cancel`, { cancelledFrom: '2026-03-01', version });
    expect((await cancel('gst-27', 1)).code).toBe('gst_registration.in_use');
    // The new registration is at version 1, so 2 is refused. Each change that succeeds adds one:
    // cancelled 2, restored 3, cancelled again 4.
    expect((await cancel(added.id, 2)).code).toBe('concurrency_conflict');
    expect(await cancel(added.id, 1)).toMatchObject({ isActive: false, version: 2 });

    const restore = (id: string, version: number) =>
      ask('POST', `/gst-registrations/${id}/restore`, { version });
    expect(await restore(added.id, 2)).toMatchObject({ isActive: true, cancelledFrom: null, version: 3 });
    await cancel(added.id, 3);
    const { gstRegistrations } = pharmacy.state;
    const cancelled = gstRegistrations.get(added.id);
    // Puts a second, active registration for Goa straight into the records, so that restoring the
    // first would give the state two active ones.
    if (cancelled) gstRegistrations.put({ ...cancelled, id: 'goa-2', cancelledFrom: null });
    expect((await restore(added.id, 4)).code).toBe('gst_registration.state_has_active');
  });
});
