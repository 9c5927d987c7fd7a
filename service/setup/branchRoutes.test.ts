/*
 * Drives the branch routes through a test pharmacy, mostly over its API and sometimes by changing
 * its state directly. Each test gets a freshly opened pharmacy, so what one closes, sells or
 * removes doesn't reach the next. Within a test the order of calls matters, because versions,
 * document numbers and readiness build on the earlier steps.
 */
import type { ReadinessReport } from '@/features/setup/readiness/readiness';

import { SHOWCASE } from '../demo/showcase';
import { openTestPharmacy } from '../testPharmacy';

/**
 * Assigned before each test and closed after it, so helpers must read it when called and not when
 * defined.
 */
let pharmacy: Awaited<ReturnType<typeof openTestPharmacy>>;
beforeEach(async () => {
  pharmacy = await openTestPharmacy();
});
afterEach(() => pharmacy.close());

/**
 * Gives only the body, for refusals as well, which is why tests read `code` from the answer. The
 * user 'baner' works in the branch of that name; anyone else has 'kothrud' selected, whichever
 * branch the path names.
 */
const ask = async (method: 'GET' | 'POST' | 'PUT', path: string, body?: object, as = 'owner') =>
  (await pharmacy.ask(method, path, { as, branch: as === 'baner' ? 'baner' : 'kothrud', body })).body;

const ADDRESS = {
  line1: '8 College Road',
  line2: null,
  city: 'Nashik',
  district: null,
  stateCode: '27',
  pinCode: '422005',
};
/**
 * Blank in all the parts that make an address, but still with a state: this is stored as no
 * address at all.
 */
const NO_ADDRESS = { ...ADDRESS, line1: ' ', city: '', pinCode: '' };
/**
 * A valid body that each test varies. It holds no code and no version, so creating must add the
 * first and editing the second.
 */
const NASHIK = {
  name: 'Nashik',
  phone: null,
  drugLicenceNumbers: null,
  address: ADDRESS,
  gstRegistrationId: null,
};

it('opens a branch step by step, and says at each what still stops it from billing', async () => {
  // Gives the keys of the checks that block, and on each call also proves that `ready` is true
  // exactly when there are none. Warnings don't count.
  const stops = async () => {
    const { checks, ready }: ReadinessReport = await ask('GET', '/branches/nashik/readiness');
    const blocking = checks.filter(({ status }) => status === 'Blocker').map(({ key }) => key);
    expect(ready).toBe(blocking.length === 0);
    return blocking;
  };
  expect(await stops()).toEqual([
    'gst_registration',
    'branch_address',
    'numbering.SalesInvoice',
    'locations',
  ]);

  const added = await ask('POST', '/document-numbering/standard', { branchId: 'nashik' });
  expect(added).toHaveLength(9);
  // One save clears two blockers, the missing registration and the missing address; the standard
  // numbering above has cleared the third.
  await ask('PUT', '/branches/nashik', { ...NASHIK, gstRegistrationId: 'gst-27', version: 1 });
  expect(await stops()).toEqual(['locations']);

  // Relies on Nashik being the last branch in the list.
  const listed = async () => (await ask('GET', '/branches')).at(-1);
  expect(await listed()).toMatchObject({ code: 'NSK', stateName: 'Maharashtra', profileComplete: false });
  await ask('POST', '/locations', {
    branchId: 'nashik',
    name: 'Store',
    kind: 'Store',
    code: null,
    parentId: null,
  });
  expect(await stops()).toEqual([]);
  expect(await listed()).toMatchObject({ profileComplete: true });
});

it('sells the first strip of a new store under a number of its own, and leaves the other stores alone', async () => {
  const branchId = 'nashik';
  await ask('POST', '/document-numbering/standard', { branchId });
  // Linking the registration here is what puts a GSTIN on the bill printed at the end.
  await ask('PUT', '/branches/nashik', { ...NASHIK, gstRegistrationId: 'gst-27', version: 1 });
  const place = { branchId, name: 'Store', kind: 'Store', code: null, parentId: null };
  const { id: locationId } = await ask('POST', '/locations', place);

  const { id: productId, packs } = pharmacy.state.products.find(({ name }) => name === SHOWCASE.everyday)!;
  const [batch] = pharmacy.state.batches.where({ productId });
  const inKothrud = () => pharmacy.state.stock.where({ branchId: 'kothrud', productId });
  // Taken before anything is stocked or sold in Nashik, to compare with afterwards.
  const before = inKothrud();
  const opening = { productId, locationId, quantity: 100, batchId: batch?.id, newBatch: null, note: null };
  const { id } = await ask('POST', '/inventory/adjustments', {
    branchId,
    reason: 'OpeningStock',
    notes: null,
    lines: [opening],
  });
  // The opening stock is approved before the sale, so that there are 100 to sell from.
  await ask('POST', `/inventory/adjustments/${id}/approve`);
  const bill = await ask('POST', '/sales/invoices', {
    branchId,
    customerId: null,
    lines: [{ productId, packId: packs[0]?.id, quantity: 1 }],
    prescription: null,
    payments: [{ paymentMethodId: 'nirogdhara-cash', amount: 21 }],
    expectedPayable: 21,
  });
  // The first number of its own series, with the branch code NSK in it.
  expect(bill.number).toBe('SINSK/2526/00001');
  expect(inKothrud()).toEqual(before);

  // The bill keeps the GSTIN that it was issued under.
  await ask('PUT', '/branches/nashik', { ...NASHIK, version: 2 });
  expect(await ask('GET', `/sales/invoices/${bill.id}/print/text?width=48`)).toContain(
    'GSTIN 27AAKCN4821F1ZG',
  );
});

it('keeps the HSN codes open until there is a rate to bill by', async () => {
  const { gstRateRules, products } = pharmacy.state;
  // The spread copies both lists before anything is removed, so the loop doesn't walk a list that
  // is shrinking. Each id is tried in both collections.
  for (const { id } of [...gstRateRules.all(), ...products.all()]) {
    gstRateRules.remove(id);
    products.remove(id);
  }
  const { checks }: ReadinessReport = await ask('GET', '/branches/kothrud/readiness');
  // Unlike the blockers above, this counts whatever isn't 'Ok', so warnings are included.
  const open = checks.filter(({ status }) => status !== 'Ok').map(({ key }) => key);
  expect(open).toEqual(['catalog', 'hsn_codes', 'gst_rates']);
});

it('wants longer HSN codes once the bills have to show more digits', async () => {
  const { products, settings } = pharmacy.state;
  const statusWith = async (hsnDigitsOnInvoice: 4 | 6) => {
    for (const { id } of settings.all()) settings.change(id, { hsnDigitsOnInvoice });
    const { checks }: ReadinessReport = await ask('GET', '/branches/kothrud/readiness');
    return checks.find(({ key }) => key === 'hsn_codes')?.status;
  };
  // Every product gets a code of four digits, which is enough for 4 and too short for 6.
  for (const { id } of products.all()) products.change(id, { hsnCode: '3004' });
  expect(await statusWith(4)).toBe('Ok');
  expect(await statusWith(6)).toBe('Warning');
});

it('words the checklist in the language of the reader', async () => {
  const headers = { 'accept-language': 'hi' };
  const { body } = await pharmacy.ask('GET', '/branches/nashik/readiness', { as: 'owner', headers });
  // Picks the check by position, so it depends on the address staying second in the list.
  expect(body.checks[1]).toMatchObject({ area: 'ब्रांच', title: 'पता' });
});

// Each case spoils one thing in a body that is otherwise valid. 'ktd ' becomes the taken 'KTD',
// 'K-1' has a hyphen, and '022005' begins with a zero. A city alone is enough to count as an
// address, so its first line is then required.
it.each([
  ['branch.code_taken', { code: 'ktd ' }],
  ['branch.code_invalid', { code: 'K-1' }],
  ['branch.name_required', { name: ' ' }],
  ['branch.phone_invalid', { phone: '12345' }],
  ['address.pin_code_invalid', { address: { ...ADDRESS, pinCode: '022005' } }],
  ['address.line1_required', { address: { ...NO_ADDRESS, city: 'Nashik' } }],
  ['branch.registration_cancelled', { gstRegistrationId: 'gst-24' }],
  [
    'branch.registration_state_mismatch',
    { address: { ...ADDRESS, stateCode: '30' }, gstRegistrationId: 'gst-27' },
  ],
])('refuses with %s a new branch with %j', async (code, changes) => {
  const { errors, ...refused } = await ask('POST', '/branches', { ...NASHIK, code: 'B1', ...changes });
  expect(refused.code).toBe(code);
  // The first error must name a field, either plain or under `address.`, so that a form can show
  // it in place.
  expect(Object.keys(errors)[0]).toMatch(/^(address\.)?\w+$/);
});

it('begins with no more than a state, and is edited by whoever manages it', async () => {
  const { id, version } = await ask('POST', '/branches', { ...NASHIK, code: 'b1', address: NO_ADDRESS });
  expect(await ask('GET', `/branches/${id}`)).toMatchObject({ code: 'B1', stateCode: '27', address: null });

  // The new branch sends the version it was given; the seeded ones start at 1.
  const rename = (branchId: string, as: string) =>
    ask(
      'PUT',
      `/branches/${branchId}`,
      { ...NASHIK, name: 'Market', version: branchId === id ? version : 1 },
      as,
    );
  // The manager of Baner may edit Baner but not the new branch. The rename that succeeds uses up
  // version 1, so the owner's request with the same version is then a conflict.
  expect((await rename(id, 'baner')).code).toBe('branch.outside_scope');
  expect((await rename('baner', 'baner')).name).toBe('Market');
  expect((await rename('baner', 'owner')).code).toBe('concurrency_conflict');
  expect((await ask('POST', '/branches', { ...NASHIK, code: 'B2' }, 'baner')).code).toBe(
    'auth.permission_denied',
  );
});

it('closes for everybody, but never the last one', async () => {
  const close = (id: string) => ask('POST', `/branches/${id}/deactivate`);
  // Closing these three leaves Kothrud as the only open branch, which the next line needs.
  for (const id of ['baner', 'hadapsar', 'nashik']) expect((await close(id)).isActive).toBe(false);
  expect((await close('kothrud')).code).toBe('branch.last_active');
  expect((await ask('GET', '/auth/me')).branches).toHaveLength(1);
  await ask('POST', '/branches/baner/activate');
  expect((await ask('GET', '/auth/me')).branches).toHaveLength(2);
});

// The owner has Kothrud selected throughout, so the refusals must come from the branch whose stock
// would move.
it('moves no stock of a closed branch, whichever branch is selected', async () => {
  const { transfers, invoices } = pharmacy.state;
  const [transfer] = transfers.where({ status: 'InTransit', toBranchId: 'hadapsar' });
  const [invoice] = invoices.where({ status: 'Posted', branchId: 'hadapsar', invoiceDate: '2026-03-10' });
  const receive = () =>
    ask('POST', `/inventory/transfers/${transfer?.id}/receive`, { toLocationId: 'hadapsar-shop' });
  const cancel = () => ask('POST', `/sales/invoices/${invoice?.id}/cancel`, { reason: 'Wrong medicine' });

  await ask('POST', '/branches/hadapsar/deactivate');
  for (const move of [receive, cancel]) expect((await move()).code).toBe('stock.branch_inactive');
  await ask('POST', '/branches/hadapsar/activate');
  // Both moves succeed once the branch is open again, so the refused attempts haven't used up the
  // transfer or the invoice.
  expect([(await receive()).status, (await cancel()).status]).toEqual(['Received', 'Cancelled']);
});
