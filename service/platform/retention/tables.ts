import type { RetentionClass } from '@/features/platform/retention/legalHold';
import { startYearOf } from '@/features/setup/years/financialYear';
import { todayIst } from '@/format/dates';

import type { PurchaseOrder } from '../../purchasing/purchaseOrder';
import type { Records } from '../../records/records';
import type { Rows, State } from '../../records/state';

export interface Row {
  id: string;
}

export interface Table {
  name: string;
  retentionClass: RetentionClass;
  kind: keyof State;
  /** The day or the moment that decides on a row's year; a row without one belongs to none. */
  dateField: string;
  isDeletable: (row: Row) => boolean;
}

/** What a table holds of one year of one pharmacy. */
export interface TableRows {
  table: Table;
  rows: Row[];
}

/**
 * The tables that an archive holds. Only those that merely help with the daily work are ever deleted, once
 * their year is long over; the law wants the others kept.
 */
export const TABLES: readonly Table[] = [
  table('stock_count', 'operational', 'counts', 'startedAt'),
  table('purchase_order', 'operational', 'purchaseOrders', 'sentOn', isUnanswered),
  table('daily_sales_summary', 'operational', 'salesSummaries', 'date'),
  table('sales_invoice', 'statutory', 'invoices', 'invoiceDate'),
  table('sales_return', 'statutory', 'salesReturns', 'returnDate'),
  table('goods_receipt', 'statutory', 'receipts', 'supplierInvoiceDate'),
  table('purchase_return', 'statutory', 'purchaseReturns', 'returnedOn'),
  table('supplier_payment', 'statutory', 'supplierPayments', 'paidOn'),
  table('customer_payment', 'statutory', 'collections', 'receivedOn'),
  table('expense', 'statutory', 'expenses', 'date'),
  table('cash_count', 'statutory', 'cashCounts', 'date'),
  table('customer_ledger', 'statutory', 'customerLedger', 'date'),
  table('supplier_ledger', 'statutory', 'supplierLedger', 'date'),
  table('stock_adjustment', 'stock_ledger', 'adjustments', 'requestedAt'),
  table('stock_transfer', 'stock_ledger', 'transfers', 'sentAt'),
];

function table<Kind extends keyof State>(
  name: string,
  retentionClass: RetentionClass,
  kind: Kind,
  dateField: keyof Rows[Kind][number] & string,
  isDeletable: (row: Rows[Kind][number]) => boolean = () => true,
): Table {
  const mayGo = (row: Row) => retentionClass === 'operational' && isDeletable(row as Rows[Kind][number]);
  return { name, retentionClass, kind, dateField, isDeletable: mayGo };
}

/** Whether nothing has ever come for an order. */
function isUnanswered({ lines }: PurchaseOrder): boolean {
  return lines.every(({ receivedUnits }) => receivedUnits === 0);
}

export function recordsOf(state: State, { kind }: Table): Records<Row> {
  return state[kind] as unknown as Records<Row>;
}

/** A pharmacy's rows by the year in which their financial year began, the oldest first. */
export function rowsByYear(state: State, organizationId: string): Map<number, TableRows[]> {
  const years = new Map<number, TableRows[]>();
  for (const source of TABLES) {
    for (const row of recordsOf(state, source).all()) {
      const { [source.dateField]: date, ...fields } = row as Row & Record<string, string | undefined>;
      if (!date || ownerOf(state, fields) !== organizationId) continue;
      const year = startYearOf(todayIst(date));
      const found = years.get(year) ?? [];
      years.set(year, found);
      const ofTable = found.find(({ table: known }) => known === source);
      if (ofTable) ofTable.rows.push(row);
      else found.push({ table: source, rows: [row] });
    }
  }
  return new Map([...years].sort(([a], [b]) => a - b));
}

function ownerOf({ branches }: State, row: Record<string, string | undefined>): string | undefined {
  return row.organizationId ?? branches.get(row.branchId ?? row.fromBranchId ?? '')?.organizationId;
}
