import type { ReportRange } from '@/features/reports/periods/reportPeriod';
import { formatQuantity } from '@/format/money';

import { reportCsv } from './reportCsv';
import { billsAndReturns } from './salesByDay';
import { daysOf, spanOf } from './span';
import { unitWord, type Product } from '../catalog/product';
import { toPaise, toRupees } from '../money/amounts';
import { reportHtml } from '../printing/reportHtml';
import type { State } from '../records/state';
import type { Api } from '../server/api';
import type { Service } from '../server/service';
import { exact } from '../stock/sellingOrder';

/** What was sold of a product in a span of days, less what came back in it. */
interface SoldItem {
  product: Product;
  /** In the base unit. */
  units: number;
  /** With GST. */
  paise: number;
  bills: number;
}

export function itemsSoldRoutes({ get }: Api, service: Service): void {
  const { state } = service;
  const byName = (branchId: string, span: ReportRange) =>
    itemsSold(state, branchId, span).sort((a, b) => a.product.name.localeCompare(b.product.name));

  get('/reports/items-sold.csv', 'reports.view', ({ branch, query, reply }): string =>
    reportCsv(
      reply,
      ['Item', 'HSN', 'Quantity', 'Unit', 'Bills', 'Value with GST'],
      byName(branch.id, spanOf(query, service)).map(({ product, units, bills, paise }) => [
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
    const span = spanOf(query, service);
    const items = byName(branch.id, span);
    reply.type('text/html; charset=utf-8');
    return reportHtml(state, branch, {
      ...span,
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
}

export function itemsSold(state: State, branchId: string, span: ReportRange): SoldItem[] {
  const sold = new Map<string, SoldItem>();
  function count(productId: string, units: number, net: number, bills: number): void {
    const product = state.products.get(productId);
    if (!product) return;
    const item = sold.get(productId) ?? { product, units: 0, paise: 0, bills: 0 };
    sold.set(productId, {
      product,
      units: exact(item.units + units),
      paise: item.paise + toPaise(net),
      bills: item.bills + bills,
    });
  }
  for (const day of daysOf(span)) {
    const { posted, returns } = billsAndReturns(state, branchId, day);
    for (const { lines } of posted) {
      const seen = new Set<string>();
      for (const { productId, baseUnits, net } of lines) {
        // A product from two batches has two lines on its bill.
        count(productId, baseUnits, net, seen.has(productId) ? 0 : 1);
        seen.add(productId);
      }
    }
    for (const { lines } of returns) {
      for (const { productId, units, net } of lines) count(productId, -units, -net, 0);
    }
  }
  return [...sold.values()];
}
