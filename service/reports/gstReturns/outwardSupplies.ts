import type { ReportRange } from '@/features/reports/periods/reportPeriod';
import type { GstTreatment } from '@/features/setup/taxMaster/gstRateRule';
import type { Rupees } from '@/format/money';

import { quantityCode } from './quantityCode';
import { ownRecords } from '../../records/records';
import type { State } from '../../records/state';
import { gstinOfBill, placeOfSupply, taxedParts } from '../../sales/billGst';
import type { Invoice } from '../../sales/salesInvoice';
import type { SalesReturn } from '../../sales/salesReturn';
import type { GstRegistration } from '../../setup/gstRegistration';
import type { Taxes } from '../../tax/gstAmounts';
import { rateOn } from '../../tax/gstRateRule';
import { daysOf } from '../reportPeriod';
import { billsAndReturns } from '../salesDay';

/** A bill or a credit note of the month, as the return sees it. */
export interface Outward {
  number: string;
  date: string;
  /** With GST. */
  value: Rupees;
  isReturn: boolean;
  /** The bill itself, or the one that the credit note is for. */
  bill: Invoice;
  gstin: string | null;
  name: string | null;
  /** The code of the buyer's state. */
  place: string;
  supplies: Supply[];
}

/** What was sold of one code at one rate; what came back is negative. */
export interface Supply extends Taxes {
  code: string;
  /** In the product's base unit; 0 for a service. */
  units: number;
  /** The tax office's name of that unit. */
  quantityCode: string;
  ratePercent: number;
  treatment: GstTreatment;
  place: string;
  isInterState: boolean;
  isRegistered: boolean;
}

/** All that was sold and taken back under a registration, in whichever branch, as it was billed on its day. */
export function outwardSupplies(state: State, registration: GstRegistration, period: ReportRange): Outward[] {
  const days = ownRecords(state.branches, registration).flatMap(({ id }) =>
    daysOf(period).map((date) => billsAndReturns(state, id, date)),
  );
  const bills = days.flatMap(({ posted }) => posted).map((invoice) => ({ invoice, note: undefined }));
  const notes = days
    .flatMap(({ returns }) => returns)
    .flatMap((note) => {
      const invoice = state.invoices.get(note.invoiceId);
      return invoice ? [{ invoice, note }] : [];
    });
  return [...bills, ...notes]
    .filter(({ invoice }) => gstinOfBill(state, invoice) === registration.gstin)
    .map(({ invoice, note }) => outward(state, registration, invoice, note));
}

function outward(
  state: State,
  registration: GstRegistration,
  invoice: Invoice,
  note: SalesReturn | undefined,
): Outward {
  const { customerGstin: gstin, customerName: name, invoiceDate } = invoice;
  const isInterState = invoice.supplyType === 'InterState';
  const place = placeOfSupply(state, invoice);

  const supplies = taxedParts(invoice, note).map((part): Supply => {
    const { productId, code, units, ratePercent } = part;
    const sign = note ? -1 : 1;
    const product = state.products.get(productId);
    return {
      code: code ?? '',
      units: sign * units,
      quantityCode: quantityCode(product?.baseUnit),
      ratePercent,
      treatment: ratePercent > 0 ? 'Taxable' : untaxed(state, registration, code, invoiceDate),
      place,
      isInterState,
      isRegistered: gstin !== null,
      taxable: sign * part.taxable,
      cgst: sign * part.cgst,
      sgst: sign * part.sgst,
      igst: sign * part.igst,
    };
  });
  const document = note
    ? { number: note.number, date: note.returnDate, value: note.refund }
    : { number: invoice.number, date: invoiceDate, value: invoice.payable };
  return { ...document, isReturn: note !== undefined, bill: invoice, gstin, name, place, supplies };
}

/** Why a supply bears no GST: only the tax master's rule of that day says. */
function untaxed(
  state: State,
  { organizationId }: GstRegistration,
  code: string | null,
  date: string,
): GstTreatment {
  const treatment = rateOn(state, organizationId, code ?? '', date)?.rule.treatment;
  return treatment && treatment !== 'Taxable' ? treatment : 'NilRated';
}
