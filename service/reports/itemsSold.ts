/*
 * Adds up what a branch sold in a period, product by product, and shows it as a spreadsheet, a
 * printed table or a ranking of top products. All three start from itemsSold, which goes through
 * the period day by day, adds the lines of bills and takes off those of returns. Money is summed
 * in paise and turned into rupees only for output.
 */
import type { ReportRange } from '@/features/reports/periods/reportPeriod';
import { TOP_LIMIT, USUAL_SORT, type TopProductRow } from '@/features/reports/sales/topProduct';
import { formatQuantity, type Paise } from '@/format/money';

import type { ReportSheet } from './reportCsv';
import { daysOf } from './reportPeriod';
import { billsAndReturns } from './salesDay';
import { unitWord, type Product } from '../catalog/product';
import { toPaise, toRupees } from '../money/amounts';
import type { PrintedReport } from '../printing/reportHtml';
import type { State } from '../records/state';
import { keptProducts } from '../sales/salesInvoice';
import { exactQuantity } from '../stock/quantity';

/** What was sold of a product in a period, less what came back in it. */
interface SoldItem {
  product: Product;
  /** In the base unit. */
  units: number;
  /** With GST. */
  paise: Paise;
  /**
   * Returns don't lower this directly; which products count for a bill is up to keptProducts.
   */
  bills: number;
}

/** The list of all that was sold, for a spreadsheet. */
export function itemsSoldSheet(state: State, branchId: string, period: ReportRange): ReportSheet {
  return {
    headings: ['Item', 'HSN', 'Quantity', 'Unit', 'Bills', 'Value with GST'],
    rows: byName(itemsSold(state, branchId, period)).map(({ product, units, bills, paise }) => [
      product.name,
      product.hsnCode,
      units,
      unitWord(product, units),
      bills,
      toRupees(paise),
    ]),
  };
}

/** The list of all that was sold, as a table for print. */
export function printedItemsSold(state: State, branchId: string, period: ReportRange): PrintedReport {
  const items = byName(itemsSold(state, branchId, period));
  // Only the value has a total. Quantities are in different units, and a bill with three items is
  // counted in three rows.
  const table = {
    headings: ['Item', 'HSN', '#Quantity', '#Bills', '#Value with GST'],
    rows: items.map(({ product, units, bills, paise }) => [
      product.name,
      product.hsnCode,
      `${formatQuantity(units)} ${unitWord(product, units)}`,
      formatQuantity(bills),
      toRupees(paise),
    ]),
    total: ['Total', '', '', '', toRupees(items.reduce((sum, { paise }) => sum + paise, 0))],
    empty: 'Nothing was sold in this period.',
    notes: ['Without delivery charges and the rounding of bills.'],
  };
  return { ...period, title: 'ITEMS SOLD', tables: [table] };
}

/**
 * Sorts the given array in place, which is harmless while callers pass the fresh one from
 * itemsSold.
 */
function byName(items: SoldItem[]): SoldItem[] {
  return items.sort((a, b) => a.product.name.localeCompare(b.product.name));
}

/** What a branch sells most of. */
export function topProductsAt(
  state: State,
  branchId: string,
  period: ReportRange,
  { sortBy = USUAL_SORT, limit = TOP_LIMIT }: { sortBy?: string; limit?: string | number },
): TopProductRow[] {
  // Anything but "quantity" ranks by value.
  const measure = sortBy === 'quantity' ? 'units' : 'paise';
  // Items that came to zero or less in the chosen measure drop out before the limit applies, so
  // the list can be shorter than the limit.
  return itemsSold(state, branchId, period)
    .filter((item) => item[measure] > 0)
    .sort((a, b) => b[measure] - a[measure])
    .slice(0, Number(limit))
    .map(({ product, paise, units, bills }) => ({
      productId: product.id,
      name: product.name,
      salesValue: toRupees(paise),
      unitsSold: units,
      baseUnit: product.baseUnit,
      invoices: bills,
    }));
}

/**
 * Returns count on their own day, even for a bill from before the period, so an item's units and
 * value can be negative. Lines whose product is no longer found are left out.
 */
function itemsSold(state: State, branchId: string, period: ReportRange): SoldItem[] {
  const sold = new Map<string, SoldItem>();
  function count(productId: string, units: number, net: number, bills: number): void {
    const product = state.products.get(productId);
    if (!product) return;
    const item = sold.get(productId) ?? { product, units: 0, paise: 0, bills: 0 };
    sold.set(productId, {
      product,
      units: exactQuantity(item.units + units),
      paise: item.paise + toPaise(net),
      bills: item.bills + bills,
    });
  }
  for (const day of daysOf(period)) {
    const { posted, returns } = billsAndReturns(state, branchId, day);
    for (const bill of posted) {
      // A product from two batches has two lines on its bill.
      const kept = keptProducts(bill);
      // Deleting succeeds only once for each product, so a bill counts once however many lines it
      // has. With lines of 10 and 5 units of one kept product, the first adds 10 units and 1 bill,
      // the second 5 units and 0 bills.
      for (const { productId, baseUnits, net } of bill.lines) {
        count(productId, baseUnits, net, kept.delete(productId) ? 1 : 0);
      }
    }
    for (const { lines } of returns) {
      for (const { productId, units, net } of lines) count(productId, -units, -net, 0);
    }
  }
  return [...sold.values()];
}
