/*
 * Answers for the monthly GST returns of one registration: GSTR-1 and GSTR-3B as data, and single
 * sections of GSTR-1 as CSV. Each route first calls asked, which checks the registration and month
 * and collects the outward supplies, and then passes these to the builder of its return. As both
 * returns start from the same supplies, their totals can be held against each other.
 */
import {
  SECTIONS,
  type GstSection,
  type Gstr1Report,
  type Gstr3bReport,
} from '@/features/reports/gstReturns/gstReturns';

import { gstr1 } from './gstr1';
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

/**
 * The keys are the English names that gstr1 gives to kinds of documents, so a name changed there
 * has to change here too.
 */
const HINDI_NATURES: Record<string, string> = { Invoices: 'बिल', 'Credit notes': 'क्रेडिट नोट' };

/** The month's returns of one registration. They are about all branches that bill under it. */
export function gstReturnRoutes({ get }: Api, service: Service): void {
  const { state } = service;

  // The registration is looked up among the user's own and refused if it isn't found, before the
  // month is checked. No supplies are collected until both have passed.
  function asked(user: User, { registrationId = '', month = '' }: Query) {
    const registration =
      ownRecord(state.gstRegistrations, user, registrationId) ?? refuse('gst_registration.not_found');
    const period = checkMonth(month, service);
    return { registration, period, outward: outwardSupplies(state, registration, period) };
  }

  // A return covers several branches, so the right is asked for everywhere and not just at the
  // branch in use.
  get('/reports/gst/gstr1', everywhere('gst.reports'), ({ user, query, language }): Gstr1Report => {
    const { registration, period, outward } = asked(user, query);
    const report = gstr1(state, registration, period, outward);
    if (language === 'en') return report;
    // Any language but English gets the Hindi names, and a nature without one keeps its English
    // name. The entries are copied rather than changed in place.
    const documents = report.documents.map((issued) => ({
      ...issued,
      nature: HINDI_NATURES[issued.nature] ?? issued.nature,
    }));
    return { ...report, documents };
  });

  get('/reports/gst/gstr3b', everywhere('gst.reports'), ({ user, query }): Gstr3bReport => {
    const { registration, period, outward } = asked(user, query);
    return gstr3b(state, registration, period, outward);
  });

  get('/reports/gst/gstr1.csv', everywhere('gst.reports'), ({ user, query, reply }): string => {
    const { registration, period, outward } = asked(user, query);
    const section = query.section as GstSection;
    // The cast above proves nothing about the query, so the section is checked before the report
    // is built.
    if (!SECTIONS.includes(section)) refuse('gst_report.section_invalid');
    const report = gstr1(state, registration, period, outward);
    return reportCsv(reply, gstr1Sheet(state, user.organizationId, section, report));
  });
}
