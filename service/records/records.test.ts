/*
 * Tests how a table of records finds and sums up its rows while they change. The lookups are asked
 * before and after changes, because an index is built at the first question and must be kept up
 * from then on.
 */
import { createRecords } from './records';

interface Bill {
  id: string;
  branchId: string;
  day: number;
  isPaid: boolean;
}

it('finds records by their values, also after they were changed, removed or read from an older file', () => {
  const bills = createRecords<Bill>({ isPaid: false });
  bills.load([
    { id: '1', branchId: 'kothrud', day: 4 },
    { id: '2', branchId: 'baner', day: 4, isPaid: true },
  ] as Bill[]);
  const found = (values: Partial<Bill>) => bills.where(values).map(({ id }) => id);
  expect(found({ day: 4 })).toEqual(['1', '2']);
  // Bill 1 was loaded without `isPaid` and got the false given to createRecords; bill 2 kept its
  // own true.
  expect(found({ isPaid: false })).toEqual(['1']);

  bills.put({ id: '3', branchId: 'kothrud', day: 5, isPaid: false });
  bills.change('1', { isPaid: true });
  bills.remove('2');
  expect(found({ isPaid: false })).toEqual(['3']);
  expect(found({ day: 4 })).toEqual(['1']);
  expect(found({ branchId: 'kothrud', day: 4 })).toEqual(['1']);
  expect(found({ branchId: 'baner', day: 4 })).toEqual([]);
});

it('finds records by keys that are worked out of them, as they stand now', () => {
  const bills = createRecords<Bill>();
  const branchLetters = ({ branchId }: Bill) => [...branchId];
  const found = (letter: string) => bills.under(branchLetters, letter).map(({ id }) => id);
  bills.put({ id: '1', branchId: 'kothrud', day: 4, isPaid: true });
  expect([found('k'), found('b')]).toEqual([['1'], []]);
  bills.put({ id: '2', branchId: 'baner', day: 4, isPaid: true });
  bills.change('1', { branchId: 'hadapsar' });
  // Hadapsar has several a's but lists bill 1 once, as a group is keyed by id. Bill 2 comes first:
  // it was under "a" before bill 1 moved there.
  expect([found('k'), found('b'), found('a')]).toEqual([[], ['2'], ['2', '1']]);
  bills.remove('2');
  expect(found('a')).toEqual(['1']);
});

it('sums up records once, and again when one of them has changed', () => {
  const bills = createRecords<Bill>();
  const count = jest.fn((rows: Bill[]) => rows.filter(({ isPaid }) => isPaid).length);
  const paid = (day: number) => bills.digest({ branchId: 'kothrud', day }, count);
  bills.put({ id: '1', branchId: 'kothrud', day: 4, isPaid: true });
  expect([paid(4), paid(4), paid(5)]).toEqual([1, 1, 0]);
  // Day 4 is counted once and then remembered; the empty day 5 is counted too.
  expect(count).toHaveBeenCalledTimes(2);

  bills.change('1', { day: 5 });
  expect([paid(4), paid(5)]).toEqual([0, 1]);
  bills.change('1', { isPaid: false });
  expect([paid(4), paid(5)]).toEqual([0, 0]);
  // Moving the bill made both days stale, which adds two counts. Paying it back touched day 5
  // only, which adds one: 2 + 2 + 1.
  expect(count).toHaveBeenCalledTimes(5);
});
