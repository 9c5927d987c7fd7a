/*
 * Runs document numbering through the API of a test pharmacy, opened anew for each test and asked
 * as its owner. The helpers find the active invoice numbering of one branch, retire it and add
 * another, while sales use up numbers. The order of steps matters, since a branch has to retire
 * its numbering before it can add one of the same type, and a retired one still holds its prefix.
 */
import type { NumberingSeries } from '@/features/setup/numbering/numberingSeries';

import { SHOWCASE } from '../demo/showcase';
import { openTestPharmacy } from '../testPharmacy';

let pharmacy: Awaited<ReturnType<typeof openTestPharmacy>>;
beforeEach(async () => {
  // Sixty days, so that the owner's access token outlasts the jump of the clock to 1 April in the
  // last test.
  pharmacy = await openTestPharmacy({ accessTokenMs: 60 * 24 * 60 * 60_000 });
});
afterEach(() => pharmacy.close());

const ask = async (method: 'GET' | 'POST', path: string, body?: object) =>
  (await pharmacy.ask(method, path, { as: 'owner', body })).body;

function strip() {
  const { id: productId, packs } = pharmacy.state.products.find(({ name }) => name === SHOWCASE.everyday)!;
  const lines = [{ productId, packId: packs[0]?.id, quantity: 1 }];
  return { branchId: 'kothrud', customerId: null, lines, prescription: null };
}

const quote = () => ask('POST', '/sales/quote', strip());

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

  // The list also holds retired numberings, hence the check of `isActive`. Between a retirement
  // and the next addition this finds nothing, so `retire` needs an active one.
  const invoiceNumbering = async (): Promise<NumberingSeries> =>
    (await ask('GET', '/document-numbering')).find(
      ({ branchId, documentType, isActive }: NumberingSeries) =>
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
    // Differs as a template from the retired standard one, so it isn't resumed, but with the year
    // filled in both read SIKTD/2526/.
    expect((await add({ prefixTemplate: 'siKtd/2526/' })).code).toBe('document_numbering.prefix_clash');
    // KOTHRUD/25-26/ has 14 characters and the padded count 4 more: 18, over the limit of 16.
    expect((await add({ prefixTemplate: 'KOTHRUD/{FY}/' })).code).toBe('document_numbering.too_long');
    expect(await add({})).toMatchObject({ nextNumberThisYear: 'KTD/25-26/0001', issuedThisYear: 0 });
    expect((await sell()).number).toBe('KTD/25-26/0001');
    await retire();
    // Capitals make this the template retired above, so its series goes on at 2, now padded to the
    // new width of 3.
    expect(await add({ prefixTemplate: 'ktd/{FY}/', padWidth: 3 })).toMatchObject({
      nextNumberThisYear: 'KTD/25-26/002',
      issuedThisYear: 1,
    });
  });

  // Digits alone set the two prefixes of each pair apart, in either direction, once {BRANCH} has
  // become KTD.
  it.each([
    ['X', 'X0'],
    ['X0', 'x'],
    ['{BRANCH}', 'KTD1'],
  ])('read like no others: where some begin with %s, none begin with %s', async (taken, prefixTemplate) => {
    await retire();
    await add({ prefixTemplate: taken });
    await retire();
    expect((await add({ prefixTemplate })).code).toBe('document_numbering.prefix_clash');
    // The letter ends the clash: what follows X in X0A is no longer only digits.
    expect(await add({ prefixTemplate: `${prefixTemplate}A` })).toMatchObject({ issuedThisYear: 0 });
  });

  it('begin anew with the year when it is part of them, run on otherwise, and end with the 16th character', async () => {
    await retire();
    await add({ prefixTemplate: 'KothrudPune-', padWidth: 1 });
    // The key is the organization, a space and the prefix in capitals. After 9998 comes 9999,
    // which fills 16 characters; 10000 would need 17.
    pharmacy.state.numberSeries.put({ id: 'nirogdhara KOTHRUDPUNE-', lastNumber: 9998 });
    expect((await sell()).number).toBe('KOTHRUDPUNE-9999');
    expect((await quote()).code).toBe('document_numbering.exhausted');

    // Half past midnight in India is still 31 March in UTC, so the new year has to follow Indian
    // time.
    pharmacy.clock.now = Date.parse('2026-04-01T00:30:00+05:30');
    // Without a year in the prefix the series is the same one, still at 9999.
    expect((await quote()).code).toBe('document_numbering.exhausted');
    await retire();
    // What was retired goes on where it stopped, here in a new year.
    const [resumed] = await ask('POST', '/document-numbering/standard', { branchId: 'kothrud' });
    expect(resumed).toMatchObject({ nextNumberThisYear: 'SIKTD/2627/00001', issuedThisYear: 0 });
  });
});
