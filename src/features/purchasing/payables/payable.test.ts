/*
 * Checks the order of the payables and the parts of the ageing chart on plain data, without a
 * screen or a server. The sample suppliers are built so that each tie-break of the urgency order
 * decides at least one place.
 */
import { ageingSegments } from './ageingTexts';
import { arranged, bucketOf, type Payable } from './payable';
import { ageingOf } from '../../ledger/ageing';

/**
 * The name serves as the id too, and dues are zero unless given, so a case states just what
 * matters to it.
 */
const payable = (supplierName: string, balance: number, dues: Partial<Payable> = {}): Payable => ({
  supplierId: supplierName,
  supplierName,
  balance,
  overdue: 0,
  dueWithin7Days: 0,
  oldestUnpaidDueDate: null,
  ...dues,
});

/**
 * 'Ahead' has 20 overdue but a negative balance, which bucketOf looks at first. 'Late' and 'Late
 * small' share a date, so 60 goes before 50. 'Undated' comes after the dated ones despite its
 * 5000, as a missing date sorts like '9999'.
 */
const PAYABLES = [
  payable('Settled', 0),
  payable('Ahead', -500, { overdue: 20 }),
  payable('Later', 900),
  payable('Week', 700, { dueWithin7Days: 100 }),
  payable('Undated', 5000, { overdue: 10 }),
  payable('Late small', 50, { overdue: 50, oldestUnpaidDueDate: '2026-03-04' }),
  payable('Late', 60, { overdue: 60, oldestUnpaidDueDate: '2026-03-04' }),
  payable('Latest', 40, { overdue: 40, oldestUnpaidDueDate: '2026-03-01' }),
];

it('puts first who has waited longest for money, and last who waits for none', () => {
  const names = (...how: [Parameters<typeof arranged>[1], Parameters<typeof arranged>[2]]) =>
    arranged(PAYABLES, ...how).map(({ supplierName }) => supplierName);
  expect(names('all', 'urgency')).toEqual([
    'Latest',
    'Late',
    'Late small',
    'Undated',
    'Week',
    'Later',
    'Ahead',
    'Settled',
  ]);
  expect(names('week', 'name')).toEqual(['Week']);
  expect(names('all', 'balance').at(-1)).toBe('Ahead');
  expect(bucketOf(PAYABLES[1] as Payable)).toBe('advance');
});

it('draws only what is owed', () => {
  // In plain floating point 300.3 - 100.1 - 200.2 leaves a tiny amount above zero, enough for
  // ageingSegments to draw a third part. The sums have to be exact for 'later' to stay out.
  const ageing = ageingOf([payable('Sahyog', 300.3, { overdue: 100.1, dueWithin7Days: 200.2 })]);
  expect(ageingSegments((key) => key, ageing).map(({ key }) => key)).toEqual(['overdue', 'week']);
});
