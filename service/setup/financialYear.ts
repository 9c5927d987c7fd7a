import { startYearOf, yearCode } from '@/features/setup/years/financialYear';

import { ownRecords } from '../records/records';
import type { State } from '../records/state';
import { refuse } from '../server/refuse';

/** A year of a business's books, kept from its first document on. */
export interface FinancialYear {
  id: string;
  organizationId: string;
  startYear: number;
  isClosed: boolean;
}

/** Refuses what would change the books of a day whose year is closed. */
export function checkYearIsOpen(state: State, organizationId: string, date: string): void {
  const startYear = startYearOf(date);
  if (yearOf(state, organizationId, startYear).isClosed) {
    refuse('financial_year.closed', { values: { yearCode: yearCode(startYear) } });
  }
}

/** Open until somebody closes it. */
export function yearOf({ financialYears }: State, organizationId: string, startYear: number): FinancialYear {
  const id = `${organizationId} ${startYear}`;
  return financialYears.get(id) ?? { id, organizationId, startYear, isClosed: false };
}

/** Remembers that the year has documents. */
export function keepYear(state: State, organizationId: string, startYear: number): void {
  const year = yearOf(state, organizationId, startYear);
  if (!state.financialYears.get(year.id)) state.financialYears.put(year);
}

/** Every year from the first document's to the one that began in `current`, the latest first. */
export function yearsOf(state: State, organizationId: string, current: number): FinancialYear[] {
  const kept = ownRecords(state.financialYears, { organizationId }).map(({ startYear }) => startYear);
  const first = Math.min(current, ...kept);
  return Array.from({ length: current - first + 1 }, (_, index) =>
    yearOf(state, organizationId, current - index),
  );
}

/** Closes a year of the books or opens it again. */
export function setYearClosed(
  { financialYears }: State,
  year: FinancialYear,
  isClosed: boolean,
): FinancialYear {
  if (year.isClosed === isClosed) refuse(`financial_year.already_${isClosed ? 'closed' : 'open'}`);
  return financialYears.put({ ...year, isClosed });
}
