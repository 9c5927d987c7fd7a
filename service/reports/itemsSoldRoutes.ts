/*
 * Registers the routes that report what a branch sold in a period: a CSV file, a page to print and
 * a list of top products. Each one needs the permission reports.view and takes its dates from
 * checkPeriod, which refuses a range it can't use before anything is read. The file and the page
 * share byName, so both list the same items in the same order.
 */
import type { ReportRange } from '@/features/reports/periods/reportPeriod';
import { formatQuantity } from '@/format/money';

import { itemsSold } from './itemsSold';
import { reportCsv } from './reportCsv';
import { checkPeriod } from './reportPeriod';
import { topProductsAt } from './topProducts';
import { unitWord } from '../catalog/product';
import { toRupees } from '../money/amounts';
import { reportHtml } from '../printing/reportHtml';
import type { Api } from '../server/api';
import type { Service } from '../server/service';

export function itemsSoldRoutes({ get }: Api, service: Service): void {
  const { state } = service;
  const byName = (branchId: string, period: ReportRange) =>
    itemsSold(state, branchId, period).sort((a, b) => a.product.name.localeCompare(b.product.name));

  get('/reports/items-sold.csv', 'reports.view', ({ branch, query, reply }): string =>
    reportCsv(
      reply,
      ['Item', 'HSN', 'Quantity', 'Unit', 'Bills', 'Value with GST'],
      byName(branch.id, checkPeriod(query, service)).map(({ product, units, bills, paise }) => [
        product.name,
        product.hsnCode,
        units,
        unitWord(product, units),
        bills,
        toRupees(paise),
      ]),
    ),
  );

  get('/reports/items-sold/print/html', 'reports.view', ({ branch, query, reply }): string => {
    // An end after today has become today here, and the page gets this checked period. Asked on 10
    // March for 1 to 31 March, it covers 1 to 10 March.
    const period = checkPeriod(query, service);
    const items = byName(branch.id, period);
    reply.type('text/html; charset=utf-8');
    // Only the value has a total, because quantities are in units that differ by product. It is
    // summed in paise and turned into rupees once.
    return reportHtml(state, branch, {
      ...period,
      title: 'ITEMS SOLD',
      tables: [
        {
          headings: ['Item', 'HSN', '#Quantity', '#Bills', '#Value'],
          rows: items.map(({ product, units, bills, paise }) => [
            product.name,
            product.hsnCode,
            `${formatQuantity(units)} ${unitWord(product, units)}`,
            String(bills),
            toRupees(paise),
          ]),
          total: ['Total', '', '', '', toRupees(items.reduce((sum, { paise }) => sum + paise, 0))],
          empty: 'Nothing was sold in this period.',
        },
      ],
      notes: ['Values with GST, without delivery charges and the rounding of bills.'],
    });
  });

  get('/reports/top-products', 'reports.view', ({ branch, query }) => {
    // Anything but "quantity", also a missing value, sorts by value and isn't refused.
    const sortBy = query.sortBy === 'quantity' ? 'quantity' : 'value';
    const question = { ...checkPeriod(query, service), sortBy, limit: Number(query.limit ?? 10) } as const;
    return topProductsAt(state, branch.id, question);
  });
}
