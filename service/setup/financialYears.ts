/*
 * Keeps which financial years of a business have documents and which are closed, and serves them
 * over routes. A year without a record counts as open, so yearOf answers for any year and a record
 * is written by keepYear or by closing and reopening. The list and both actions go through the
 * same range of years, so a year outside it can't be closed. checkYearIsOpen is the guard to call
 * before books are changed.
 */
import { currentStartYear } from '@/features/setup/numbering/documentNumber';
import type { FinancialYear as ListedYear } from '@/features/setup/years/financialYear';

import { ownRecords } from '../records/ownRecords';
import type { State } from '../records/state';
import { everywhere } from '../server/access';
import type { Api } from '../server/api';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';

/** A year of a business's books, kept from its first document on. */
export interface FinancialYear {
  /**
   * Organization id and start year with a space between, so a business has one record for a year.
   */
  id: string;
  organizationId: string;
  /**
   * The calendar year in which it begins: 2025 for April 2025 to March 2026.
   */
  startYear: number;
  isClosed: boolean;
}

export function financialYearRoutes({ get, post }: Api, { state, now }: Service): void {
  const listed = ({ startYear, isClosed }: FinancialYear): ListedYear => ({
    startYear,
    code: yearCode(startYear),
    startDate: `${startYear}-04-01`,
    endDate: `${startYear + 1}-03-31`,
    status: isClosed ? 'Closed' : 'Open',
    isCurrent: startYear === currentStartYear(now()),
  });

  /** Every year from the first document's to the present one. */
  function yearsOf(organizationId: string): FinancialYear[] {
    const current = currentStartYear(now());
    // With the current year 2025 and records for 2023 and 2025, first is 2023 and the list holds
    // 2025, 2024 and 2023. Without records it holds just the current year.
    const first = Math.min(
      current,
      ...ownRecords(state.financialYears, { organizationId }).map((y) => y.startYear),
    );
    return Array.from({ length: current - first + 1 }, (_, index) =>
      yearOf(state, organizationId, current - index),
    );
  }

  get('/financial-years', 'signedIn', ({ user }) => yearsOf(user.organizationId).map(listed));

  for (const isClosed of [true, false]) {
    post(
      `/financial-years/:startYear/${isClosed ? 'close' : 'reopen'}`,
      everywhere('settings.manage'),
      ({ user, params }) => {
        // Compared as text, so the path has to give the year exactly as it is listed.
        const year =
          yearsOf(user.organizationId).find(({ startYear }) => String(startYear) === params.startYear) ??
          refuse('financial_year.out_of_range');
        if (year.isClosed === isClosed) refuse(`financial_year.already_${isClosed ? 'closed' : 'open'}`);
        return listed(state.financialYears.put({ ...year, isClosed }));
      },
    );
  }
}

export function checkYearIsOpen(state: State, organizationId: string, startYear: number): void {
  if (yearOf(state, organizationId, startYear).isClosed) {
    refuse('financial_year.closed', { values: { yearCode: yearCode(startYear) } });
  }
}

/** Open until somebody closes it. */
export function yearOf({ financialYears }: State, organizationId: string, startYear: number): FinancialYear {
  const id = `${organizationId} ${startYear}`;
  // The open year made up here isn't stored; whoever needs it kept has to put it.
  return financialYears.get(id) ?? { id, organizationId, startYear, isClosed: false };
}

/** Remembers that the year has documents. */
export function keepYear(state: State, organizationId: string, startYear: number): void {
  const year = yearOf(state, organizationId, startYear);
  if (!state.financialYears.get(year.id)) state.financialYears.put(year);
}

/** "2026-27". */
export function yearCode(startYear: number): string {
  // The remainder and the padding keep two digits: 2008 gives "2008-09" and 2099 gives "2099-00".
  return `${startYear}-${String((startYear + 1) % 100).padStart(2, '0')}`;
}
