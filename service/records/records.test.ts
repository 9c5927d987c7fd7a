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
  expect(found({ isPaid: false })).toEqual(['1']);

  bills.put({ id: '3', branchId: 'kothrud', day: 5, isPaid: false });
  bills.change('1', { isPaid: true });
  bills.remove('2');
  expect(found({ isPaid: false })).toEqual(['3']);
  expect(found({ day: 4 })).toEqual(['1']);
  expect(found({ branchId: 'kothrud', day: 4 })).toEqual(['1']);
  expect(found({ branchId: 'baner', day: 4 })).toEqual([]);
});
