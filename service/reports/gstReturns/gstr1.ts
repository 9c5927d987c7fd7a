import type { GstAmounts, Gstr1Report, IssuedDocuments } from '@/features/reports/gstReturns/gstReturns';
import type { ReportRange } from '@/features/reports/periods/reportPeriod';
import type { Language } from '@/i18n/languages';

import type { Outward, Supply } from './outwardSupplies';
import { toRupees } from '../../money/amounts';
import { ownRecords } from '../../records/records';
import type { State } from '../../records/state';
import { gstinOfBill } from '../../sales/billGst';
import type { Invoice } from '../../sales/salesInvoice';
import type { GstRegistration } from '../../setup/gstRegistration';
import { exactQuantity } from '../../stock/quantity';
import { daysOf } from '../reportPeriod';

/** One rate of a bill or a credit note. */
export interface DocumentRow extends Pick<Outward, 'number' | 'date' | 'value' | 'gstin' | 'name' | 'place'> {
  ratePercent: number;
  amounts: GstAmounts;
}

/** Every table of the return; the app shows some of their figures, and exports all. */
export interface Gstr1 extends Gstr1Report {
  b2b: DocumentRow[];
  b2cl: DocumentRow[];
  /** What small buyers in one state bought at one rate, less what came back. */
  b2cs: (Pick<Supply, 'place' | 'ratePercent'> & { amounts: GstAmounts })[];
  /** The amounts of credit notes are above 0. */
  cdnr: DocumentRow[];
  cdnur: DocumentRow[];
  exempt: (Pick<Supply, 'isInterState' | 'isRegistered'> & NonNullable<Gstr1Report['exempt']>[number])[];
  /** What was sold of one code at one rate, to businesses or to others, less what came back. */
  hsn: (Pick<Supply, 'isRegistered' | 'code' | 'units' | 'quantityCode' | 'ratePercent'> & {
    amounts: GstAmounts;
  })[];
  documents: IssuedDocuments[];
}

/** In another state, a buyer without a GSTIN is reported bill by bill above this value, which was lowered once. */
const LISTED_SINGLY_ABOVE = { until: '2024-07-31', before: 250_000, since: 100_000 };

/** The table that a bill belongs to, and with it its credit notes. */
function tableOf({ customerGstin, supplyType, payable, invoiceDate }: Invoice): 'b2b' | 'b2cl' | 'b2cs' {
  if (customerGstin) return 'b2b';
  const { until, before, since } = LISTED_SINGLY_ABOVE;
  const isLarge = payable > (invoiceDate > until ? since : before);
  return supplyType === 'InterState' && isLarge ? 'b2cl' : 'b2cs';
}

/** The monthly GST return on sales (GSTR-1), from a registration's bills and credit notes. */
export function gstr1(
  state: State,
  registration: GstRegistration,
  period: ReportRange,
  outward: Outward[],
): Gstr1 {
  const inTable = (table: string) => outward.filter(({ bill }) => tableOf(bill) === table);
  const documentsOf = (table: string, wantsReturns: boolean) =>
    inTable(table)
      .filter(({ isReturn }) => isReturn === wantsReturns)
      .flatMap(ratesOf);
  const supplies = outward.flatMap((document) => document.supplies);
  const small = inTable('b2cs').flatMap((document) => document.supplies);
  return {
    gstin: registration.gstin,
    b2b: documentsOf('b2b', false),
    b2cl: documentsOf('b2cl', false),
    cdnr: documentsOf('b2b', true),
    cdnur: documentsOf('b2cl', true),
    b2cs: grouped(small.filter(isTaxed), ['place', 'ratePercent']).map((group) => {
      const [{ place, ratePercent }] = group;
      return { place, ratePercent, amounts: sumOf(group) };
    }),
    exempt: grouped(
      supplies.filter((supply) => !isTaxed(supply)),
      ['isInterState', 'isRegistered'],
    ).map((group) => {
      const [{ isInterState, isRegistered }] = group;
      const valueOf = (wanted: Supply['treatment']) =>
        sumOf(group.filter(({ treatment }) => treatment === wanted)).taxable;
      const values = { nilRated: valueOf('NilRated'), exempt: valueOf('Exempt'), nonGst: valueOf('NonGst') };
      return { isInterState, isRegistered, ...values };
    }),
    hsn: grouped(supplies, ['isRegistered', 'code', 'ratePercent', 'quantityCode'])
      .map((group) => {
        const [{ isRegistered, code, quantityCode, ratePercent }] = group;
        const units = exactQuantity(group.reduce((sum, supply) => sum + supply.units, 0));
        return { isRegistered, code, quantityCode, ratePercent, units, amounts: sumOf(group) };
      })
      .sort((a, b) => a.code.localeCompare(b.code) || a.ratePercent - b.ratePercent),
    documents: issuedDocuments(state, registration, period),
  };
}

const HINDI_NATURES: Record<string, string> = { Invoices: 'बिल', 'Credit notes': 'क्रेडिट नोट' };

/** The GSTR-1 report with its document names in the reader's language. */
export function gstr1In(language: Language, report: Gstr1): Gstr1 {
  if (language === 'en') return report;
  const documents = report.documents.map((issued) => ({
    ...issued,
    nature: HINDI_NATURES[issued.nature] ?? issued.nature,
  }));
  return { ...report, documents };
}

const isTaxed = ({ ratePercent }: Supply) => ratePercent > 0;

function ratesOf({ isReturn, supplies, bill: _bill, ...document }: Outward): DocumentRow[] {
  return grouped(supplies.filter(isTaxed), ['ratePercent']).map((group) => ({
    ...document,
    ratePercent: group[0].ratePercent,
    amounts: sumOf(group, isReturn ? -1 : 1),
  }));
}

/** The sum of some supplies with their taxes. */
export function sumOf(supplies: Supply[], sign = 1): GstAmounts {
  const sum = (tax: 'taxable' | 'igst' | 'cgst' | 'sgst') =>
    toRupees(supplies.reduce((total, supply) => total + sign * supply[tax], 0));
  return { taxable: sum('taxable'), igst: sum('igst'), cgst: sum('cgst'), sgst: sum('sgst'), cess: 0 };
}

type Group<Item> = [Item, ...Item[]];

/** Puts together what has the same values. */
function grouped<Item>(items: Item[], fields: (keyof Item)[]): Group<Item>[] {
  const groups = new Map<string, Group<Item>>();
  for (const item of items) {
    const key = fields.map((field) => item[field]).join('\n');
    const group = groups.get(key);
    if (group) group.push(item);
    else groups.set(key, [item]);
  }
  return [...groups.values()];
}

/** Which numbers of each series went out, cancelled ones among them. */
function issuedDocuments(
  state: State,
  registration: GstRegistration,
  period: ReportRange,
): IssuedDocuments[] {
  return ownRecords(state.branches, registration).flatMap(({ id: branchId }) => {
    const bills = daysOf(period).flatMap((invoiceDate) => state.invoices.where({ branchId, invoiceDate }));
    const notes = daysOf(period).flatMap((returnDate) => state.salesReturns.where({ branchId, returnDate }));
    const documents = [
      ...bills.map((invoice) => ({ nature: 'Invoices', number: invoice.number, invoice })),
      ...notes.map(({ number, invoiceId }) => ({
        nature: 'Credit notes',
        number,
        invoice: state.invoices.get(invoiceId),
      })),
    ].map(({ invoice, ...document }) => ({
      ...document,
      series: document.number.replace(/\d+$/, ''),
      isOurs: invoice !== undefined && gstinOfBill(state, invoice) === registration.gstin,
      isCancelled: invoice?.status === 'Cancelled',
    }));
    return grouped(
      documents.filter(({ isOurs }) => isOurs),
      ['nature', 'series'],
    ).map((series) => {
      const numbers = series
        .map(({ number }) => number)
        .sort((a, b) => a.localeCompare(b, 'en', { numeric: true }));
      return {
        nature: series[0].nature,
        from: numbers[0] ?? null,
        to: numbers.at(-1) ?? null,
        total: series.length,
        cancelled: series.filter(({ isCancelled }) => isCancelled).length,
      };
    });
  });
}
