/*
 * Tests the tax master through its HTTP routes: which rate counts for a code, how a rate is
 * replaced, who may change it, and how a rate sheet is checked and imported. Each test opens its
 * own demo pharmacy, so rules added or removed in one don't reach the next. The helpers ask as the
 * cashier to read and sell, and as the owner to change, unless a test names someone else. Refusals
 * are compared by their code.
 */
import type { HsnCode, HsnCodeDetail } from '@/features/setup/taxMaster/hsnCode';

import { SHOWCASE } from '../demo/showcase';
import { openTestPharmacy } from '../testPharmacy';

/**
 * Has to agree with the test pharmacy's clock, which starts at 09:00 UTC on this day, 14:30 in
 * India. Rules and checks that depend on today are built around it.
 */
const TODAY = '2026-03-10';
const YESTERDAY = '2026-03-09';
/**
 * The id that `hsnCodeId` makes from organization and code. This code has its own rules, so its
 * heading 3004 doesn't step in.
 */
const MEDICINES = 'nirogdhara-30049099';

/**
 * A complete rule to start from; each test overrides only the fields it is about. Its 18% differs
 * from the 5% in force, so a quote shows which of the two was used.
 */
const RULE = {
  treatment: 'Taxable',
  ratePercent: 18,
  cessPercent: 0,
  effectiveFrom: TODAY,
  effectiveTo: null,
  sourceReference: 'Notification 2/2026',
  verifiedBy: 'Sharayu Kelkar',
  verifiedOn: TODAY,
  notes: null,
};

let pharmacy: Awaited<ReturnType<typeof openTestPharmacy>>;
beforeEach(async () => {
  pharmacy = await openTestPharmacy();
});
afterEach(() => pharmacy.close());

const read = async (path: string) => (await pharmacy.ask('GET', path, { as: 'cashier' })).body;

const addRule = async (changes: object, as = 'owner') =>
  (await pharmacy.ask('POST', `/hsn-codes/${MEDICINES}/rules`, { as, body: { ...RULE, ...changes } })).body;

/**
 * Quotes one pack of the showcase product. The totals show which rate the sale really uses, not
 * just what the tax master lists.
 */
async function quoteStrip() {
  const { id: productId, packs } = pharmacy.state.products.find(({ name }) => name === SHOWCASE.everyday)!;
  const lines = [{ productId, packId: packs[0]?.id, quantity: 1 }];
  const body = { branchId: 'kothrud', customerId: null, lines, prescription: null };
  return (await pharmacy.ask('POST', '/sales/quote', { as: 'cashier', body })).body;
}

// The cases are a rule of its own, one taken from the heading (300490 has none, 3004 has), no rule
// at all, and a rule of 0%, which must not be mistaken for none.
it.each([
  ['30049099', '30049099', 5],
  ['30049011', '3004', 5],
  ['33061010', undefined, undefined],
  ['96190010', '96190010', 0],
])('%s is taxed by the rule of %s at %s%%', async (code, matchedCode, ratePercent) => {
  const { items } = await read(`/hsn-codes?search=${code}`);
  const [{ effectiveRate, linkable }] = items as [HsnCode];
  expect(effectiveRate?.matchedCode).toBe(matchedCode);
  expect(effectiveRate?.ratePercent).toBe(ratePercent);
  expect(linkable).toBe(true);
});

it('goes on with the rate of the heading until a rate of its own begins', async () => {
  const path = '/hsn-codes/nirogdhara-30049011/rules';
  await pharmacy.ask('POST', path, { as: 'owner', body: { ...RULE, effectiveFrom: '2026-04-01' } });
  const [{ effectiveRate }] = (await read('/hsn-codes?search=30049011')).items;
  expect(effectiveRate).toMatchObject({ matchedCode: '3004', ratePercent: 5 });
});

it('changes a rate from a day on: the old rule ends first, and a day without any rule sells nothing', async () => {
  // The price includes the tax: 21 / 1.05 = 20, and the remaining 1 is split into two halves of
  // 0.5.
  expect(await quoteStrip()).toMatchObject({ payable: 21, taxableTotal: 20, cgstTotal: 0.5, sgstTotal: 0.5 });
  expect(await addRule({})).toMatchObject({
    code: 'gst_rate_rule.overlap',
    detail: "Overlaps the rule effective 22 Sep 2025. Set that rule's end date first.",
  });

  const { rules } = (await read(`/hsn-codes/${MEDICINES}`)) as HsnCodeDetail;
  // The rule without an end is the 5% one since 22 September 2025; the 12% one before it is closed
  // already.
  const old = rules.find(({ effectiveTo }) => !effectiveTo);
  const end = (effectiveTo: string) =>
    pharmacy.ask('PUT', `/gst-rates/rules/${old?.id}`, {
      as: 'owner',
      body: { ...old, effectiveTo },
    });
  // Yesterday is the last day of the old rule, so today has none until the new one is added.
  expect((await end(YESTERDAY)).status).toBe(200);
  // `old` is sent again as it was first read, though the call before has changed the rule, so this
  // one counts as overtaken.
  expect((await end(TODAY)).body.code).toBe('concurrency_conflict');
  // Heading 3004 still has 5% today, but it isn't used, because the code has rules of its own.
  expect((await quoteStrip()).detail).toBe(
    `Line 1: no verified GST rate for HSN 30049099. An administrator must add it before ${SHOWCASE.everyday} can be sold.`,
  );

  await addRule({});
  // The same price at 18%: 21 / 1.18 = 17.80, and the remaining 3.20 gives two halves of 1.60.
  expect(await quoteStrip()).toMatchObject({
    payable: 21,
    taxableTotal: 17.8,
    cgstTotal: 1.6,
    sgstTotal: 1.6,
  });
});

it.each([
  ['gst_rate_rule.rate_invalid', { ratePercent: 0 }],
  ['gst_rate_rule.rate_invalid', { ratePercent: 5.0001 }],
  ['gst_rate_rule.rate_not_applicable', { treatment: 'Exempt' }],
  ['gst_rate_rule.effective_from_invalid', { effectiveFrom: '2026-02-30' }],
  ['gst_rate_rule.effective_to_invalid', { effectiveTo: YESTERDAY }],
  ['gst_rate_rule.verified_on_invalid', { effectiveTo: TODAY, verifiedOn: '2026-03-11' }],
])('refuses with %s a rule with %j', async (code, changes) => {
  const { state } = pharmacy;
  // Without this the open 5% rule would be in the way, and a case could end in an overlap instead
  // of the refusal it is about.
  for (const { id } of state.gstRateRules.where({ hsnCodeId: MEDICINES })) state.gstRateRules.remove(id);
  expect((await addRule(changes)).code).toBe(code);
});

it('leaves the tax master to whoever manages the whole business', async () => {
  expect((await addRule({}, 'manager')).code).toBe('auth.permission_denied');
  const add = (code: string) =>
    pharmacy.ask('POST', '/hsn-codes', { as: 'owner', body: { code, description: 'Vaccines' } });
  expect((await add('300')).body.code).toBe('hsn_code.code_invalid');
  expect((await add('3004')).body.code).toBe('hsn_code.exists');
  // The spaces around the code are dropped before it is checked and stored. It starts without a
  // rule, so it has no current one.
  expect((await add(' 30022020 ')).body).toMatchObject({ code: '30022020', currentRule: null });
});

describe('a rate sheet', () => {
  // The other columns are left out on purpose of the test rows: no cess then reads as 0 and no end
  // date as an open end.
  const HEADER = 'hsn_code,gst_rate,effective_from';

  const send = async (rows: string[], dryRun = true) => {
    const body = {
      fileName: 'rates.csv',
      csv: [HEADER, ...rows].join('\r\n'),
      sourceDescription: 'Rate sheet of March 2026',
      verifiedBy: 'Sharayu Kelkar',
      verifiedOn: TODAY,
      dryRun,
    };
    return (await pharmacy.ask('POST', '/tax/hsn/imports', { as: 'owner', body })).body;
  };

  it('adds what is new and leaves alone what is there, however days and rates are written', async () => {
    // One new code, four spellings of 22 September 2025 (the last is a spreadsheet's day number)
    // for a rate that is there already, and one new code at 0%. That makes two rules created and
    // four rows unchanged.
    const rows = [
      '30041000,5,2025-09-22',
      ...['22/9/2025', '22-Sep-25', '22 September 2025 00:00', '45922'].map((day) => `3004 90 99,5%,${day}`),
      '96190020,0%,2025-09-22',
    ];
    const found = { rowCount: 6, hsnCodesCreated: 2, rulesCreated: 2, rowsUnchanged: 4, errors: [] };
    // A check counts exactly what the import will, but leaves nothing behind, as the search after
    // it shows.
    expect(await send(rows)).toMatchObject({ ...found, imported: false });
    expect((await read('/hsn-codes?search=30041000')).totalCount).toBe(0);
    expect(await send(rows, false)).toMatchObject({ ...found, imported: true });
    const { items } = await read('/hsn-codes?search=30041000');
    // The sheet gives no description, so the new code takes that of 3004, the nearest heading on
    // record.
    expect(items).toMatchObject([
      { description: 'Medicaments, packed for retail sale', currentRule: { ratePercent: 5 } },
    ]);
  });

  it('saves nothing when a row contradicts a rate or can not be read, and doubts half rates', async () => {
    const rows = ['30049099,12,2026-01-01', '3004909,5,2026-01-01', '30022020,2.5,2026-01-01', '3002,5,soon'];
    const { errors, warnings, imported } = await send(rows, false);
    expect(imported).toBe(false);
    expect(errors).toMatchObject([
      { line: 2, column: 'gst_rate' },
      { line: 3, column: 'hsn_code' },
      { line: 5, column: 'effective_from' },
    ]);
    expect(warnings).toMatchObject([{ line: 4, column: 'gst_rate' }]);
    expect((await read('/hsn-codes?search=30022020')).totalCount).toBe(0);
  });
});
