import {
  currentStartYear,
  startYearOf,
  yearCode,
  yearRange,
  type FinancialYear as ShownYear,
} from '@/features/setup/years/financialYear';

import { ownRecords } from '../records/records';
import type { State } from '../records/state';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';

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

/** One year of a business's books; open until somebody closes it. */
export function yearOf({ financialYears }: State, organizationId: string, startYear: number): FinancialYear {
  const id = `${organizationId} ${startYear}`;
  return financialYears.get(id) ?? { id, organizationId, startYear, isClosed: false };
}

/** Remembers that a business has documents of this financial year. */
export function keepYear(state: State, organizationId: string, startYear: number): void {
  const year = yearOf(state, organizationId, startYear);
  if (!state.financialYears.get(year.id)) state.financialYears.put(year);
}

export function shownYear({ startYear, isClosed }: FinancialYear, now: number): ShownYear {
  const { from: startDate, to: endDate } = yearRange(startYear);
  return {
    startYear,
    code: yearCode(startYear),
    startDate,
    endDate,
    status: isClosed ? 'Closed' : 'Open',
    isCurrent: startYear === currentStartYear(now),
  };
}

/** Every financial year of a business from its first document to today, the latest first. */
export function yearsOf(state: State, organizationId: string, now: number): FinancialYear[] {
  const current = currentStartYear(now);
  const kept = ownRecords(state.financialYears, { organizationId }).map(({ startYear }) => startYear);
  const first = Math.min(current, ...kept);
  return Array.from({ length: current - first + 1 }, (_, index) =>
    yearOf(state, organizationId, current - index),
  );
}

/** Closes a year of the books or opens it again. */
export function setYearClosed(
  { state, now }: Service,
  organizationId: string,
  startYear: number,
  isClosed: boolean,
): FinancialYear {
  const year =
    yearsOf(state, organizationId, now()).find((one) => one.startYear === startYear) ??
    refuse('financial_year.out_of_range');
  if (year.isClosed === isClosed) refuse(`financial_year.already_${isClosed ? 'closed' : 'open'}`);
  return state.financialYears.put({ ...year, isClosed });
}
