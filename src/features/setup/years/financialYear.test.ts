import { daysOf, type FinancialYear } from './financialYear';

const YEAR = { startDate: '2026-04-01', endDate: '2027-03-31' } as FinancialYear;

it.each([
  ['2026-03-01', 0, 395],
  ['2026-04-01', 1, 364],
  ['2027-03-30', 364, 1],
  ['2027-03-31', 365, 0],
  ['2027-06-01', 365, 0],
])('on %s %i days of the year have gone and %i are left', (today, gone, left) => {
  expect(daysOf(YEAR, today)).toEqual({ total: 365, gone, left });
});
