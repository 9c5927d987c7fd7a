/*
 * Pins down how parts are sorted, coloured, folded and put into words. The `payments` helper turns
 * short tuples into segments for the tests of colours, folding and the summary. The expected
 * colours follow from `SERIES` and `PAYMENT_COLORS`, so a change to either shows up here.
 */
import { assignSeries, type ChartSegment } from './series';
import { compositionSummary, shareText, spokenShare } from './shareText';
import { valueFormatters, type ValueType } from '../drawing/valueFormats';

function payments(...amounts: [kind: string, value: number | string, series?: string][]): ChartSegment[] {
  // The index keeps the keys apart when a kind comes twice: Cash0 and Cash1.
  return amounts.map(([kind, value, series], index) => ({
    key: `${kind}${index}`,
    label: kind,
    kind,
    value,
    series,
  }));
}

// Wanted colours are claimed before the free ones are handed out: with two Cash parts Upi still
// gets its chart2, and the second Cash takes chart3. A wish that is no series colour, such as
// 'error', doesn't fall back to the colour of the kind; the part gets the first free one.
test.each([
  [
    'payment kinds have their own colours, the smallest are folded',
    payments(['Cash', 500], ['Card', 300], ['Upi', '300'], ['Wallet', 50], ['Cheque', 20], ['Upi', 0]),
    ['Cash 500 chart1', 'Card 300 chart4', 'Upi 300 chart2', 'Wallet 50 chart3', 'Other 20 chartOther'],
  ],
  [
    'the second of a kind takes a free colour',
    payments(['Cash', 500], ['Cash', 400], ['Upi', 100]),
    ['Cash 500 chart1', 'Cash 400 chart3', 'Upi 100 chart2'],
  ],
  [
    'a wish goes before the kind, if it is a series colour',
    payments(['Cash', 3, 'chart4'], ['Upi', 2, 'error'], ['Wallet', 1]),
    ['Cash 3 chart4', 'Upi 2 chart1', 'Wallet 1 chart2'],
  ],
  ['nothing above zero gives no parts', payments(['Cash', 0], ['Upi', -5], ['Card', 'none']), []],
])('%s', (_, segments, parts) => {
  expect(assignSeries(segments).map(({ label, value, color }) => `${label} ${value} ${color}`)).toEqual(
    parts,
  );
});

// Wallet 2 and Cheque 1 fall outside the four largest, so they make up the fifth part, worth 3.
test('"Other" keeps what was folded into it, the largest first', () => {
  const [cheque, , , , , wallet] = payments(
    ['Cheque', 1],
    ['A', 9],
    ['B', 8],
    ['C', 7],
    ['D', 6],
    ['Wallet', 2],
  );
  const parts = assignSeries(payments(['Cheque', 1], ['A', 9], ['B', 8], ['C', 7], ['D', 6], ['Wallet', 2]));
  expect(parts[4]).toMatchObject({ value: 3, items: [wallet, cheque] });
});

// The limits apply before rounding: 0.0005 is 0.05 percent and no longer under the lower one, and
// 0.0996 is 9.96 percent, which only the formatter turns into 10.
test.each([
  [0, '0%', '0 percent'],
  [0.00049, '<0.1%', 'under 0.1 percent'],
  [0.0005, '0.1%', '0.1 percent'],
  [0.0567, '5.7%', '5.7 percent'],
  [0.0996, '10%', '10 percent'],
  [0.1234, '12%', '12 percent'],
  [0.99499, '99%', '99 percent'],
  [0.995, '>99%', 'over 99 percent'],
  [1, '100%', '100 percent'],
  [-0.123, '-12.3%', '-12.3 percent'],
  [NaN, '', ''],
])('the share %p is written %p and read %p', (fraction, written, spoken) => {
  expect([shareText(fraction), spokenShare(fraction)]).toEqual([written, spoken]);
});

test('a whole is read part by part, without what is nothing', () => {
  const { exact } = valueFormatters('count');
  const segments = payments(['Cash', 7], ['Upi', 0], ['Card', 3]);
  expect(compositionSummary(segments, exact)).toBe('Cash 7, 70 percent; Card 3, 30 percent.');
  expect(compositionSummary([], exact)).toBe('No values');
});

// The unit is given to every type but shows only for a quantity.
test.each<[ValueType | undefined, number, string, string]>([
  ['inr', 123456, '₹1.2L', '₹1,23,456.00'],
  ['percent', 12.34, '12.3%', '12.3%'],
  ['quantity', 1, '1 strip', '1 strip'],
  ['quantity', 1250.5, '1,250.5 strips', '1,250.5 strips'],
  ['count', 12345.5, '12,346', '12,346'],
  [undefined, NaN, '', ''],
])('a chart of the type %p writes %p as %p and in full as %p', (valueType, value, short, full) => {
  const { label, exact } = valueFormatters(valueType, {
    unit: (count) => (count === 1 ? 'strip' : 'strips'),
  });
  expect([label(value), exact(value)]).toEqual([short, full]);
});
