import type { ReportRange } from '@/features/reports/periods/reportPeriod';

import { purchasesIn, type Purchase } from './purchases';
import type { ReportSheet } from './reportCsv';
import { daysOf } from './reportPeriod';
import { billsAndReturns } from './salesDay';
import type { State } from '../records/state';
import type { Invoice } from '../sales/salesInvoice';
import type { SalesReturn } from '../sales/salesReturn';

const TAXES = ['Taxable value', 'CGST', 'SGST', 'IGST'];

/** Every bill and credit note of a branch with its GST, as the accountant enters them. */
export function salesRegister(state: State, branchId: string, period: ReportRange): ReportSheet {
  const rows = daysOf(period).flatMap((day) => {
    const { posted, cancelled } = billsAndReturns(state, branchId, day);
    const returns = state.salesReturns.where({ branchId, returnDate: day });
    const bills = [...posted, ...cancelled].sort((a, b) => a.createdAt.localeCompare(b.createdAt));
    return [...bills.map(billRow), ...returns.map((note) => creditNoteRow(state, note))];
  });
  const headings = ['Date', 'Document', 'Number', 'Against', 'Customer', 'GSTIN', ...TAXES];
  return { headings: [...headings, 'Round off', 'Total'], rows };
}

/** The same of what was bought, and of what went back to its supplier. */
export function purchaseRegister(state: State, branchId: string, period: ReportRange): ReportSheet {
  const headings = ['Date', 'Supplier invoice', 'Document', 'Number', 'Supplier', 'GSTIN', ...TAXES];
  const rows = purchasesIn(state, branchId, period).map((purchase) => purchaseRow(state, purchase));
  return { headings: [...headings, 'Cess', 'Round off', 'Total'], rows };
}

/** A cancelled bill and its credit notes keep their numbers in the register, with nothing sold or taken back. */
function billRow(invoice: Invoice) {
  const { invoiceDate, status, number, customerName, customerGstin } = invoice;
  const isCancelled = status === 'Cancelled';
  return [
    invoiceDate,
    isCancelled ? 'Cancelled invoice' : 'Invoice',
    number,
    null,
    customerName,
    customerGstin,
    ...amountsOf(invoice, invoice.payable).map((amount) => (isCancelled ? 0 : amount)),
  ];
}

function creditNoteRow({ invoices }: State, note: SalesReturn) {
  const { customerName = null, customerGstin = null, status } = invoices.get(note.invoiceId) ?? {};
  const isCancelled = status === 'Cancelled';
  return [
    note.returnDate,
    isCancelled ? 'Cancelled credit note' : 'Credit note',
    note.number,
    note.invoiceNumber,
    customerName,
    customerGstin,
    ...amountsOf(note, note.refund).map((amount) => (isCancelled ? 0 : 0 - amount)),
  ];
}

function amountsOf(document: Invoice | SalesReturn, total: number): number[] {
  const { taxableTotal, cgstTotal, sgstTotal, igstTotal, roundOff } = document;
  return [taxableTotal, cgstTotal, sgstTotal, igstTotal, roundOff, total];
}

function purchaseRow({ suppliers }: State, { kind, date, number, receipt, ...sums }: Purchase) {
  const { taxableTotal, cgstTotal, sgstTotal, igstTotal, cessTotal, roundOff, total } = sums;
  const supplier = suppliers.get(receipt.supplierId);
  const isReturn = kind === 'DebitNote';
  return [
    date,
    receipt.supplierInvoiceNumber,
    isReturn ? 'Debit note' : 'Purchase',
    number,
    supplier?.name ?? null,
    supplier?.gstin ?? null,
    ...[taxableTotal, cgstTotal, sgstTotal, igstTotal, cessTotal, roundOff, total].map((amount) =>
      isReturn ? 0 - amount : amount,
    ),
  ];
}
