/*
 * Registers the GET routes for reports and hands each call to a function that works the report
 * out. A route names the permission it needs; its handler then passes on the branch of the call
 * and, for most reports, the period from its query. The result leaves in one of three ways: as an
 * object for the screen, through onPaper as HTML, or through reportCsv as a file. The handlers
 * change no records themselves.
 */
import type { DashboardSummary } from '@/features/home/dashboardSummary';
import type { CashBookReport, DayBookReport, ProfitReport } from '@/features/reports/accounts/accountBook';
import type { DoctorSalesRow } from '@/features/reports/doctors/doctorSales';
import type { RegisterKind } from '@/features/reports/drugRegisters/drugRegister';
import type { ReminderSummary } from '@/features/reports/reminders/reminderSummary';
import type { SalesSummaryDay } from '@/features/reports/sales/salesDay';
import type { TopProductRow } from '@/features/reports/sales/topProduct';
import type { SlowStockReport } from '@/features/reports/slowStock/slowStock';

import { accountsSheet, printedAccounts } from './accountFiles';
import { purchaseRegister, salesRegister } from './billRegister';
import { dashboardSummary } from './dashboardSummary';
import { dayBookReport } from './dayBook';
import { doctorSales } from './doctorSales';
import { drugRegister } from './drugRegister';
import { itemsSoldSheet, printedItemsSold, topProductsAt } from './itemsSold';
import { profitOf } from './profit';
import { reminderSummary } from './reminderSummary';
import { reportCsv } from './reportCsv';
import { checkPeriod } from './reportPeriod';
import { salesDays } from './salesDay';
import { slowStockReport, slowStockSheet } from './slowStock';
import { cashBookReport } from '../money/cashBook';
import { reportHtml, type PrintedReport } from '../printing/reportHtml';
import type { Api, Call } from '../server/api';
import type { Service } from '../server/service';
import { sumToday } from '../server/sumToday';

/** What is reported of a branch: on the screen, on paper, and as files for a spreadsheet. */
export function reportRoutes({ get }: Api, service: Service): void {
  const { state } = service;
  // Called inside the handlers, as an argument of the report, so the period is checked for each
  // call before any sums are made.
  const periodOf = ({ query }: Call) => checkPeriod(query, service);
  // Sets the content type on the reply and then returns the text, since a bare string does not
  // tell a browser that it is HTML.
  const onPaper = ({ branch, reply }: Call, report: PrintedReport) => {
    reply.type('text/html; charset=utf-8');
    return reportHtml(state, branch, report);
  };

  get('/reports/dashboard', 'reports.view', ({ branch, may }): DashboardSummary => {
    const showsMoney = may('reports.financial');
    // The result depends on the permission as well as on branch and day. The two forms therefore
    // go to sumToday under different names; under one name they could not be told apart.
    return sumToday(service, branch, showsMoney ? 'dashboard with money' : 'dashboard', (today) =>
      dashboardSummary(state, branch, today, showsMoney),
    );
  });

  // Gives one entry for each day of the period, also for days without bills. Amounts are turned
  // from paise into rupees, and netSales is sales less refunds.
  get('/reports/sales-summary', 'reports.view', (call): { days: SalesSummaryDay[] } => ({
    days: salesDays(state, call.branch.id, periodOf(call)),
  }));

  // The whole query goes along because it also holds the order and the limit, as in
  // sortBy=value&limit=1.
  get('/reports/top-products', 'reports.view', (call): TopProductRow[] =>
    topProductsAt(state, call.branch.id, periodOf(call), call.query),
  );

  get('/reports/items-sold/print/html', 'reports.view', (call) =>
    onPaper(call, printedItemsSold(state, call.branch.id, periodOf(call))),
  );

  get('/reports/items-sold.csv', 'reports.view', (call) =>
    reportCsv(call.reply, itemsSoldSheet(state, call.branch.id, periodOf(call))),
  );

  get('/reports/doctors', 'reports.view', (call): DoctorSalesRow[] =>
    doctorSales(state, call.branch.id, periodOf(call)),
  );

  // Lies under /customers, yet asks for reports.view and takes a period like the reports around
  // it.
  get('/customers/reminders/summary', 'reports.view', (call): ReminderSummary =>
    reminderSummary(state, call.branch.id, periodOf(call)),
  );

  // Looks back a number of days instead of over a period, so it does not use periodOf. Without
  // reports.financial the report still opens, but valueAtCost is null.
  get('/reports/slow-stock', 'reports.view', (call): SlowStockReport =>
    slowStockReport(service, call.branch.id, call.query.days, call.may('reports.financial')),
  );

  get('/reports/slow-stock.csv', 'reports.view', (call) =>
    reportCsv(call.reply, slowStockSheet(service, call.branch.id, call.query.days)),
  );

  // The cast is for the types alone: drugRegister receives kind as the query has it, for example
  // Narcotic or ScheduleX.
  get('/reports/controlled-register/print/html', 'reports.view', (call) =>
    onPaper(call, drugRegister(service, call.branch, periodOf(call), call.query.kind as RegisterKind)),
  );

  // From here on the routes themselves ask for reports.financial, so reports.view alone does not
  // open them.
  get('/reports/profit', 'reports.financial', (call): ProfitReport =>
    profitOf(state, call.branch.id, periodOf(call)),
  );

  get('/reports/cash-book', 'reports.financial', (call): CashBookReport =>
    cashBookReport(state, call.branch.id, periodOf(call)),
  );

  get('/reports/day-book', 'reports.financial', (call): DayBookReport =>
    dayBookReport(state, call.branch.id, periodOf(call)),
  );

  get('/reports/accounts/print/html', 'reports.financial', (call) =>
    onPaper(call, printedAccounts(state, call.branch.id, periodOf(call))),
  );

  get('/reports/accounts.csv', 'reports.financial', (call) =>
    reportCsv(call.reply, accountsSheet(state, call.branch, periodOf(call))),
  );

  get('/reports/sales-register.csv', 'reports.financial', (call) =>
    reportCsv(call.reply, salesRegister(state, call.branch.id, periodOf(call))),
  );

  get('/reports/purchase-register.csv', 'reports.financial', (call) =>
    reportCsv(call.reply, purchaseRegister(state, call.branch.id, periodOf(call))),
  );
}
