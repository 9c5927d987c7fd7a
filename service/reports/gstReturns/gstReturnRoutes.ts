/*
 * Answers requests for one GST registration's monthly GSTR-1 and GSTR-3B as data, and for one
 * section of the GSTR-1 as CSV. Each route starts with asked, which settles the registration and
 * month and gathers the outward supplies, so both returns are worked out from the same list of
 * bills and credit notes.
 */
import type { Gstr1Report, Gstr3bReport } from '@/features/reports/gstReturns/gstReturns';

import { gstr1, gstr1In } from './gstr1';
import { gstr1Sheet } from './gstr1Sheet';
import { gstr3b } from './gstr3b';
import { outwardSupplies } from './outwardSupplies';
import { ownRecord } from '../../records/records';
import { everywhere } from '../../server/access';
import type { Api } from '../../server/api';
import { refuse } from '../../server/refuse';
import type { Service } from '../../server/service';
import type { User } from '../../staff/user';
import { reportCsv } from '../reportCsv';
import { checkMonth } from '../reportPeriod';

type Query = Record<string, string | undefined>;

/** The month's returns of one registration. They are about all branches that bill under it. */
export function gstReturnRoutes({ get }: Api, service: Service): void {
  const { state } = service;

  // The registration is looked up among the user's own before the month is checked, so a request
  // that is wrong in both is refused for its registration. Supplies are gathered only after both.
  function asked(user: User, { registrationId = '', month = '' }: Query) {
    const registration =
      ownRecord(state.gstRegistrations, user, registrationId) ?? refuse('gst_registration.not_found');
    const period = checkMonth(month, service);
    return { registration, period, outward: outwardSupplies(state, registration, period) };
  }

  get('/reports/gst/gstr1', everywhere('gst.reports'), ({ user, query, language }): Gstr1Report => {
    const { registration, period, outward } = asked(user, query);
    return gstr1In(language, gstr1(state, registration, period, outward));
  });

  get('/reports/gst/gstr3b', everywhere('gst.reports'), ({ user, query }): Gstr3bReport => {
    const { registration, period, outward } = asked(user, query);
    return gstr3b(state, registration, period, outward);
  });

  get('/reports/gst/gstr1.csv', everywhere('gst.reports'), ({ user, query, reply }): string => {
    const { registration, period, outward } = asked(user, query);
    const report = gstr1(state, registration, period, outward);
    // The report skips gstr1In here: gstr1Sheet finds document names by their English keys, and
    // Hindi ones would miss them.
    return reportCsv(reply, gstr1Sheet(state, user.organizationId, query.section, report));
  });
}
