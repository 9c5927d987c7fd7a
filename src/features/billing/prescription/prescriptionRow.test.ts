/*
 * Follows a prescription from the server's reading to the lines that go on the bill. Rows are
 * built by reviewRows and handed to readyLines, so the tests cover both the sorting by status and
 * the conditions for billing. The last test covers the texts that describe a line to the user.
 * Small builders supply only the fields that matter to a case.
 */
import type { Product } from '@/features/catalog/products/product';

import type { PrescriptionReading, ReadingCandidate, ReadingLine } from './prescriptionReading';
import { readyLines, reviewRows, type PrescriptionRow } from './prescriptionRow';
import { lineSummary, scheduleLabel } from './prescriptionTexts';

/**
 * The cast allows a candidate without name or stock. The defaults describe a medicine that needs
 * no pharmacist, so a case has to ask for that through the flags.
 */
const candidate = (productId: string, flags: Partial<ReadingCandidate> = {}) =>
  ({
    productId,
    schedule: 'NotScheduled',
    pharmacistConfirmationRequired: false,
    ...flags,
  }) as ReadingCandidate;

const reading = (lines: ReadingLine[], more: Partial<PrescriptionReading> = {}): PrescriptionReading => ({
  matched: 0,
  ambiguous: 0,
  unmatched: 0,
  lines,
  ...more,
});

const dolo = candidate('dolo');
const crocin = candidate('crocin');

// A match counts only together with a product, and alternatives are kept only for an ambiguous
// line: crocin is dropped in the first case. The upper-case status shows that case is ignored.
test.each<
  [string, Partial<ReadingLine>, PrescriptionRow['status'], ReadingCandidate | null, ReadingCandidate[]]
>([
  ['found', { status: 'matched', match: dolo, alternatives: [crocin] }, 'matched', dolo, []],
  ['found without a product', { status: 'matched' }, 'unmatched', null, []],
  ['to be chosen', { status: 'AMBIGUOUS', alternatives: [dolo, crocin] }, 'ambiguous', null, [dolo, crocin]],
  ['without a status', {}, 'unmatched', null, []],
])('a line that is %s is reviewed as such', (_case, line, status, chosen, candidates) => {
  // The key comes from the line's own index, so the first row here has the key "3" and not "0".
  const [row] = reviewRows(reading([{ index: 3, ...line }]));
  expect(row).toMatchObject({ key: '3', status, chosen, candidates, include: false });
});

test("only the server's quantity for the same line and product is taken", () => {
  const draft = {
    lineIndex: 0,
    productId: 'dolo',
    quantity: 2,
    quantityMode: 'Packs',
    packId: null,
  } as const;
  // Each call after the first breaks one half of the pair that must agree: crocin has another
  // product, and index 1 is another line than the draft's 0.
  const read = (match: ReadingCandidate, index = 0) =>
    reviewRows(reading([{ index, status: 'matched', match }], { draftLines: [draft] }))[0]?.draft;
  expect([read(dolo), read(crocin), read(dolo, 1)]).toEqual([draft, null, null]);
});

describe('what goes on the bill', () => {
  const product = { id: 'dolo', schedule: 'NotScheduled', allowLooseSale: false } as Product;
  // Starts from a real row, which is unticked and has no product yet, and then sets what opening
  // the product and ticking the row would add. The mode stays "pack" unless a case changes it.
  const row = (change: Partial<PrescriptionRow>) => ({
    ...(reviewRows(reading([{ index: 0, status: 'matched', match: dolo }]))[0] as PrescriptionRow),
    product,
    include: true,
    quantity: '2',
    ...change,
  });

  // The two numbers tell how many lines come through for each user. The quantity 2.5 is refused
  // for packs but accepted for loose units of a product that allows them. "1e3" is refused even
  // though JavaScript's Number would read it as 1000.
  test.each<[string, Partial<PrescriptionRow>, byCashier: number, byPharmacist: number]>([
    ['a ticked line', {}, 1, 1],
    ['a line without a tick', { include: false }, 0, 0],
    ['a line whose product still loads', { product: null }, 0, 0],
    ['half a pack', { quantity: '2.5' }, 0, 0],
    ['nothing', { quantity: '0' }, 0, 0],
    ['no number', { quantity: '1e3' }, 0, 0],
    ['loose units of what is sold whole', { mode: 'loose' }, 0, 0],
    [
      'part of a unit that is sold loose',
      { mode: 'loose', quantity: '2.5', product: { ...product, allowLooseSale: true } },
      1,
      1,
    ],
    ['a Schedule H1 medicine', { product: { ...product, schedule: 'ScheduleH1' } }, 0, 1],
    ['a flagged medicine', { chosen: candidate('dolo', { pharmacistConfirmationRequired: true }) }, 0, 1],
  ])('%s', (_case, change, byCashier, byPharmacist) => {
    // Without options nobody may confirm scheduled medicines, so this is the cashier's result.
    // Either the product or the chosen candidate is enough to hold a line back.
    expect(readyLines([row(change)])).toHaveLength(byCashier);
    expect(readyLines([row(change)], { canConfirmScheduled: true })).toHaveLength(byPharmacist);
  });
});

test('a medicine is summed up by what the prescription says of it', () => {
  // The dose has both forms to show that the pattern wins over the text. The duration has no text,
  // so it is put together from 5 and "days".
  const line: ReadingLine = {
    index: 0,
    strength: { text: '500 mg' },
    dose: { pattern: '1-0-1', text: 'twice a day' },
    duration: { value: 5, unit: 'days' },
    quantity: { value: 10, unit: 'tablet', source: 'Calculated' },
  };
  expect(lineSummary(line)).toBe('500 mg · 1-0-1 · 5 days · 10 tablets (worked out from the dose and days)');
  expect(lineSummary({ index: 0, dose: { pattern: '1-0-1' } })).toBe('1-0-1');
  // A schedule without a known label is shown by its code, and a missing item gives an empty text.
  expect([dolo, { schedule: 'ScheduleZ' }, null].map(scheduleLabel)).toEqual([
    'Not scheduled',
    'ScheduleZ',
    '',
  ]);
});
