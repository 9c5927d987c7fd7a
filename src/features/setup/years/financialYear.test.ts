/*
 * Pins down how the days of a financial year are counted and when a new one begins.
 */
import { currentStartYear, daysOf, type FinancialYear } from './financialYear';

/**
 * The cast leaves out the fields that daysOf doesn't read.
 */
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

it('begins a financial year at midnight in India on 1 April', () => {
  // One minute before midnight the year that began in 2025 still runs.
  expect(currentStartYear(Date.parse('2026-03-31T23:59:00+05:30'))).toBe(2025);
  expect(currentStartYear(Date.parse('2026-04-01T00:00:00+05:30'))).toBe(2026);
});
