import {
  currentStartYear,
  yearCode,
  type FinancialYear as ListedYear,
} from '@/features/setup/years/financialYear';

import { setYearClosed, yearsOf, type FinancialYear } from './financialYear';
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

  const years = (organizationId: string) => yearsOf(state, organizationId, currentStartYear(now()));

  get('/financial-years', 'signedIn', ({ user }) => years(user.organizationId).map(listed));

  for (const isClosed of [true, false]) {
    post(
      `/financial-years/:startYear/${isClosed ? 'close' : 'reopen'}`,
      everywhere('settings.manage'),
      ({ user, params }) => {
        const year = years(user.organizationId).find(
          ({ startYear }) => String(startYear) === params.startYear,
        );
        return listed(setYearClosed(state, year ?? refuse('financial_year.out_of_range'), isClosed));
      },
    );
  }
}
