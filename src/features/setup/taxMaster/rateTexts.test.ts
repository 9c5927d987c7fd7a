/*
 * Checks the wording of a GST rate, first as a short label and then as the sentence built from a
 * form still being filled in.
 */
import { fieldsOf } from './gstRateRule';
import { describeRate, ruleSummary } from './rateTexts';

// A cess of -1 is left out because only one above zero is named, and a treatment without a known
// label is shown as it stands.
it.each([
  [null, 'No rate'],
  [{ treatment: 'Taxable', ratePercent: 12.5, cessPercent: -1 }, '12.5% GST'],
  [{ treatment: 'Taxable', ratePercent: 28, cessPercent: '1.5' }, '28% GST + 1.5% cess'],
  [{ treatment: 'NilRated', ratePercent: 5, cessPercent: 1 }, 'Nil-rated'],
  [{ treatment: 'Reverse', ratePercent: 5 }, 'Reverse'],
])('describes %j as "%s"', (rate, text) => {
  expect(describeRate(rate)).toBe(text);
});

const TYPED = {
  ...fieldsOf(undefined, '2026-03-10'),
  ratePercent: '12.5',
  effectiveFrom: '2026-04-01',
};

it('sums up a rate while it is typed', () => {
  // A taxable rule without a percentage gives no sentence, even though its start date is set.
  expect(ruleSummary({ ...TYPED, ratePercent: '' })).toBe('');
  expect(ruleSummary({ ...TYPED, verifiedBy: ' Sharayu ' })).toBe(
    '12.5% GST from 01 Apr 2026 · verified by Sharayu',
  );
  expect(ruleSummary({ ...TYPED, effectiveTo: '2027-03-31' })).toBe(
    '12.5% GST from 01 Apr 2026 to 31 Mar 2027',
  );
});
