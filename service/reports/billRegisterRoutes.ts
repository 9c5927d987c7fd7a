/*
 * Writes the sales register and the purchase register of a branch as CSV. Sales are gathered day
 * by day, the bills of a day before its credit notes, while boughtIn delivers the purchases in
 * their order. A row function turns each document into cells and gives what went back the opposite
 * sign, so that the total column can simply be added up. Cells and headings are matched by
 * position alone, so a column has to be added in both places.
 */
import { boughtIn, type Bought } from './bought';
import { reportCsv } from './reportCsv';
import { checkPeriod, daysOf } from './reportPeriod';
import { billsAndReturns } from './salesByDay';
import type { State } from '../records/state';
import type { Invoice } from '../sales/invoice';
import type { SalesReturn } from '../sales/salesReturn';
import type { Api } from '../server/api';
import type { Service } from '../server/service';

/**
 * Both registers use these, in the order in which amountsOf and purchaseRow list the amounts.
 */
const TAXES = ['Taxable value', 'CGST', 'SGST', 'IGST'];

/** Every bill of a branch with its GST, as the accountant enters them: what was sold, and what was bought. */
export function billRegisterRoutes({ get }: Api, service: Service): void {
  const { state } = service;

  get('/reports/sales-register.csv', 'reports.financial', ({ branch, query, reply }): string => {
    // A credit note belongs to the day of the return, not of its bill: goods sold in January and
    // returned in February are taken off in February.
    const documents = daysOf(checkPeriod(query, service)).flatMap((day) => {
      const { posted, cancelled } = billsAndReturns(state, branch.id, day);
      const returns = state.salesReturns.where({ branchId: branch.id, returnDate: day });
      // Posted and cancelled bills come as two lists; sorting them together by creation puts a
      // cancelled bill back in its place among the others.
      const bills = [...posted, ...cancelled].sort((a, b) => a.createdAt.localeCompare(b.createdAt));
      return [...bills.map(billRow), ...returns.map((note) => creditNoteRow(state, note))];
    });
    const headings = ['Date', 'Document', 'Number', 'Against', 'Customer', 'GSTIN', ...TAXES];
    return reportCsv(reply, [...headings, 'Round off', 'Total'], documents);
  });

  get('/reports/purchase-register.csv', 'reports.financial', ({ branch, query, reply }): string => {
    const headings = ['Date', 'Supplier invoice', 'Document', 'Number', 'Supplier', 'GSTIN', ...TAXES];
    const rows = boughtIn(state, branch.id, checkPeriod(query, service)).map((bought) =>
      purchaseRow(state, bought),
    );
    return reportCsv(reply, [...headings, 'Cess', 'Round off', 'Total'], rows);
  });
}

/** A cancelled bill and its credit notes keep their numbers in the register, with nothing sold or taken back. */
function billRow(invoice: Invoice) {
  const { invoiceDate, status, number, customerName, customerGstin } = invoice;
  const isCancelled = status === 'Cancelled';
  // The null keeps the column "Against" blank, which a credit note fills with the number of its
  // bill.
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
  // If the bill is not found, the note still gets its row, without customer details, and its
  // amounts are taken off as usual.
  const { customerName = null, customerGstin = null, status } = invoices.get(note.invoiceId) ?? {};
  const isCancelled = status === 'Cancelled';
  // A refund of 210 is written as -210, and a rounding of -0.2 as 0.2, so the row still adds up
  // after the change of sign.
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
  // The total is handed in because a bill calls it payable and a credit note calls it refund.
  const { taxableTotal, cgstTotal, sgstTotal, igstTotal, roundOff } = document;
  return [taxableTotal, cgstTotal, sgstTotal, igstTotal, roundOff, total];
}

function purchaseRow({ suppliers }: State, { kind, date, number, receipt, ...sums }: Bought) {
  const { taxableTotal, cgstTotal, sgstTotal, igstTotal, cessTotal, roundOff, total } = sums;
  const supplier = suppliers.get(receipt.supplierId);
  // The amounts of a debit note arrive above 0, as those of a purchase do, so the kind alone
  // decides the sign.
  const isReturn = kind === 'DebitNote';
  // A supplier that is not found leaves two blank cells; the row and its amounts stay.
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
