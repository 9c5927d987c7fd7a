import { currentStartYear, type FinancialYear as ListedYear } from '@/features/setup/years/financialYear';

import { yearCode, yearOf, type FinancialYear } from './financialYear';
import { ownRecords } from '../records/ownRecords';
import { everywhere } from '../server/access';
import type { Api } from '../server/api';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';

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
        const year =
          yearsOf(user.organizationId).find(({ startYear }) => String(startYear) === params.startYear) ??
          refuse('financial_year.out_of_range');
        if (year.isClosed === isClosed) refuse(`financial_year.already_${isClosed ? 'closed' : 'open'}`);
        return listed(state.financialYears.put({ ...year, isClosed }));
      },
    );
  }
}
