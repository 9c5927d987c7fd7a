import type { ReportRange } from '@/features/reports/periods/reportPeriod';
import type { Rupees, Paise } from '@/format/money';

import { purchasesIn, type Purchase } from './purchases';
import type { ReportSheet } from './reportCsv';
import { daysOf } from './reportPeriod';
import { billsAndReturns } from './salesDay';
import { toPaise, toRupees } from '../money/amounts';
import type { State } from '../records/state';
import { taxedParts } from '../sales/billGst';
import type { Invoice } from '../sales/salesInvoice';
import type { SalesReturn } from '../sales/salesReturn';

/** A document with what stands in its row. */
interface Entry {
  facts: (string | null)[];
  /** What GST was charged on. */
  parts: { ratePercent: number; taxable: Paise }[];
  /** The document's taxes, rounding and total. */
  sums: Rupees[];
  /** 1 for a bill, -1 for a credit note, whose amounts are taken off, 0 for what is cancelled. */
  sign: 1 | 0 | -1;
}

/** Every bill and credit note of a branch with its GST, as the accountant enters them. */
export function salesRegister(state: State, branchId: string, period: ReportRange): ReportSheet {
  const entries = daysOf(period).flatMap((day) => {
    const { posted, cancelled } = billsAndReturns(state, branchId, day);
    const returns = state.salesReturns.where({ branchId, returnDate: day });
    const bills = [...posted, ...cancelled].sort((a, b) => a.createdAt.localeCompare(b.createdAt));
    return [...bills.map(billEntry), ...returns.flatMap((note) => creditNoteEntry(state, note))];
  });
  const facts = ['Date', 'Document', 'Number', 'Against', 'Customer', 'GSTIN'];
  return registerOf(
    state,
    branchId,
    { facts, sums: ['CGST', 'SGST', 'IGST', 'Round off', 'Total'] },
    entries,
  );
}

/** Every supplier's bill and debit note of a branch with its GST, as the accountant enters them. */
export function purchaseRegister(state: State, branchId: string, period: ReportRange): ReportSheet {
  const facts = ['Date', 'Supplier invoice', 'Document', 'Number', 'Supplier', 'GSTIN'];
  const sums = ['CGST', 'SGST', 'IGST', 'Cess', 'Round off', 'Total'];
  const entries = purchasesIn(state, branchId, period).map((purchase) => purchaseEntry(state, purchase));
  return registerOf(state, branchId, { facts, sums }, entries);
}

/**
 * A column for the value at each rate. Those of the tax master always have one: so the months of a year can be put below
 * each other.
 */
function registerOf(
  { branches, gstRateRules }: State,
  branchId: string,
  headings: { facts: string[]; sums: string[] },
  entries: Entry[],
): ReportSheet {
  const rules = gstRateRules.where({ organizationId: branches.get(branchId)?.organizationId });
  const rated = [...rules, ...entries.flatMap(({ parts }) => parts)];
  const rates = [...new Set([0, ...rated.map(({ ratePercent }) => ratePercent)])].sort((a, b) => a - b);
  const valueAt = (rate: number, parts: Entry['parts']) =>
    toRupees(parts.reduce((sum, part) => sum + (part.ratePercent === rate ? part.taxable : 0), 0));
  return {
    headings: [
      ...headings.facts,
      ...rates.map((rate) => (rate > 0 ? `Taxable at ${rate}%` : 'Exempt value')),
      ...headings.sums,
    ],
    rows: entries.map(({ facts, parts, sums, sign }) => [
      ...facts,
      ...[...rates.map((rate) => valueAt(rate, parts)), ...sums].map((amount) => sign * amount),
    ]),
  };
}

/** A cancelled bill and its credit notes keep their numbers in the register, with nothing sold or taken back. */
function billEntry(invoice: Invoice): Entry {
  const { invoiceDate, status, number, customerName, customerGstin } = invoice;
  const isCancelled = status === 'Cancelled';
  const document = isCancelled ? 'Cancelled invoice' : 'Invoice';
  return {
    facts: [invoiceDate, document, number, null, customerName, customerGstin],
    parts: taxedParts(invoice),
    sums: sumsOf(invoice, invoice.payable),
    sign: isCancelled ? 0 : 1,
  };
}

function creditNoteEntry({ invoices }: State, note: SalesReturn): Entry[] {
  const invoice = invoices.get(note.invoiceId);
  if (!invoice) return [];
  const { customerName, customerGstin, status } = invoice;
  const isCancelled = status === 'Cancelled';
  const document = isCancelled ? 'Cancelled credit note' : 'Credit note';
  return [
    {
      facts: [note.returnDate, document, note.number, note.invoiceNumber, customerName, customerGstin],
      parts: taxedParts(invoice, note),
      sums: sumsOf(note, note.refund),
      sign: isCancelled ? 0 : -1,
    },
  ];
}

function sumsOf(document: Invoice | SalesReturn, total: number): number[] {
  const { cgstTotal, sgstTotal, igstTotal, roundOff } = document;
  return [cgstTotal, sgstTotal, igstTotal, roundOff, total];
}

function purchaseEntry({ suppliers }: State, purchase: Purchase): Entry {
  const { kind, date, number, receipt, lines, ...sums } = purchase;
  const { cgstTotal, sgstTotal, igstTotal, cessTotal, roundOff, total } = sums;
  const supplier = suppliers.get(receipt.supplierId);
  const isReturn = kind === 'DebitNote';
  return {
    facts: [
      date,
      receipt.supplierInvoiceNumber,
      isReturn ? 'Debit note' : 'Purchase',
      number,
      supplier?.name ?? null,
      supplier?.gstin ?? null,
    ],
    parts: lines.map(({ ratePercent, taxable }) => ({ ratePercent, taxable: toPaise(taxable) })),
    sums: [cgstTotal, sgstTotal, igstTotal, cessTotal, roundOff, total],
    sign: isReturn ? -1 : 1,
  };
}
