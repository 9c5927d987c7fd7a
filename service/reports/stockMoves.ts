import type { ReportRange } from '@/features/reports/periods/reportPeriod';
import { REASON_META } from '@/features/stock/adjustments/adjustment';
import { formatBusinessDate, todayIst } from '@/format/dates';
import { translate } from '@/i18n/translate';

import { daysOf } from './reportPeriod';
import { billsAndReturns } from './salesDay';
import { given, labelled } from '../printing/printedTexts';
import type { State } from '../records/state';
import type { Invoice } from '../sales/salesInvoice';
import { addressText } from '../setup/address';
import { batchOfLine } from '../stock/adjustment';
import type { Transfer } from '../stock/transfer';

/** Some of a batch that came to a branch or left it. */
export interface StockMove {
  date: string;
  /** The moment, where somebody noted it. */
  at?: string;
  productId: string;
  batchNumber: string;
  expiryDate: string;
  /** In the base unit; negative when they went. */
  units: number;
  /** The document's number, and its day where that is another one. */
  document: string[];
  /** From whom it came or for whom it was, with their address and licence; the reason when it was for nobody. */
  party: string[];
  /** The doctor's name and registration number. */
  doctor?: string[];
}

/** Whether a line is about one of the products that are asked for: a year has a hundred thousand others. */
type IsMeant = (line: { productId: string }) => boolean;

/** All that changed the stock of some products, one after the other, so that it explains what lies on the shelf. */
export function stockMoves(
  state: State,
  branchId: string,
  period: ReportRange,
  isMeant: IsMeant,
): StockMove[] {
  return [
    ...daysOf(period).flatMap((day) => sold(state, branchId, day, isMeant)),
    ...bought(state, branchId, isMeant),
    ...transferred(state, branchId, isMeant),
    ...adjusted(state, branchId, isMeant),
  ]
    .filter(({ date }) => date >= period.from && date <= period.to)
    .sort((a, b) => a.date.localeCompare(b.date) || (a.at ?? '').localeCompare(b.at ?? ''));
}

/**
 * What came from suppliers and went back to them. It counts on the day on which the goods came into stock: their bill
 * may be older, and that day's page printed.
 */
function bought(
  { receipts, purchaseReturns, suppliers }: State,
  branchId: string,
  isMeant: IsMeant,
): StockMove[] {
  const partyOf = (supplierId: string) => {
    const { name, address, drugLicenceNumbers } = suppliers.get(supplierId) ?? {};
    return given(name, address && addressText(address), labelled('Drug licence', drugLicenceNumbers));
  };
  return [
    ...receipts.where({ branchId, status: 'Posted' }).flatMap(({ lines, postedAt, ...receipt }) => {
      const { supplierInvoiceNumber, supplierInvoiceDate: billDate, supplierId } = receipt;
      const date = postedAt ? todayIst(postedAt) : billDate;
      return lines.filter(isMeant).map(({ baseUnits: units, ...line }) => ({
        ...line,
        date,
        at: postedAt ?? undefined,
        units,
        document: given(supplierInvoiceNumber, date !== billDate && `of ${formatBusinessDate(billDate)}`),
        party: partyOf(supplierId),
      }));
    }),
    ...purchaseReturns.where({ branchId }).flatMap(({ lines, supplierId, number, returnedOn: date }) =>
      lines.filter(isMeant).map(({ quantity, ...line }) => ({
        ...line,
        date,
        // Nobody noted the hour of a return. It stands at the end of its day, after what came on that day.
        at: `${date}T24`,
        units: -quantity,
        document: [number],
        party: partyOf(supplierId),
      })),
    ),
  ];
}

/** What patients took and brought back. */
function sold(state: State, branchId: string, date: string, isMeant: IsMeant): StockMove[] {
  const { posted } = billsAndReturns(state, branchId, date);
  return [
    ...posted.flatMap((bill) =>
      bill.lines.filter(isMeant).map((line) => ({
        ...line,
        date,
        at: bill.createdAt,
        units: -line.baseUnits,
        document: [bill.number],
        party: buyerOf(bill),
        doctor: given(bill.doctorName, bill.doctorRegistrationNumber),
      })),
    ),
    ...state.salesReturns
      .where({ branchId, returnDate: date })
      .flatMap(({ lines, number, createdAt: at, invoiceId }) => {
        const bill = state.invoices.get(invoiceId);
        return lines.filter(isMeant).flatMap((line) => {
          const back = { ...line, date, at, document: [number], party: bill ? buyerOf(bill) : [] };
          const lost = { ...back, units: -line.units, party: ['Not put back into stock'] };
          // A cancelled bill has sold nothing, but what came back of it broken is gone all the same.
          return [...(bill?.status === 'Posted' ? [back] : []), ...(line.restock ? [] : [lost])];
        });
      }),
  ];
}

/** The bill knows where its customer lives, who may buy for somebody else. */
function buyerOf({ patientName, customerName, customerAddress }: Invoice): string[] {
  const isCustomer = !patientName || patientName === customerName;
  return given(patientName ?? customerName, isCustomer && customerAddress);
}

interface Leg {
  transfer: Transfer;
  at: string | null;
  direction: 1 | -1;
  otherBranchId: string;
}

/** Between branches, not between shelves; what was called back on its way has come back. */
function transferred(
  { transfers, branches, batches }: State,
  branchId: string,
  isMeant: IsMeant,
): StockMove[] {
  const legs = [
    ...transfers.where({ fromBranchId: branchId }).flatMap((transfer): Leg[] => {
      const leg = { transfer, otherBranchId: transfer.toBranchId };
      return [
        { ...leg, at: transfer.sentAt, direction: -1 },
        { ...leg, at: transfer.cancelledAt, direction: 1 },
      ];
    }),
    ...transfers.where({ toBranchId: branchId }).map((transfer): Leg => {
      return { transfer, otherBranchId: transfer.fromBranchId, at: transfer.receivedAt, direction: 1 };
    }),
  ];
  return legs.flatMap(({ transfer, at, direction, otherBranchId }) => {
    if (!at || otherBranchId === branchId) return [];
    const party = given(branches.get(otherBranchId)?.name);
    return transfer.lines.filter(isMeant).map(({ productId, batchId, quantity }) => {
      const { batchNumber = '', expiryDate = '' } = batches.get(batchId) ?? {};
      const units = direction * quantity;
      return {
        date: todayIst(at),
        at,
        productId,
        batchNumber,
        expiryDate,
        units,
        document: [transfer.number],
        party,
      };
    });
  });
}

/** What was written off, found or put right. */
function adjusted(state: State, branchId: string, isMeant: IsMeant): StockMove[] {
  return state.adjustments.where({ branchId, status: 'Approved' }).flatMap((adjustment) => {
    const at = adjustment.decidedAt ?? adjustment.requestedAt;
    return adjustment.lines.filter(isMeant).map((line) => {
      const { batchNumber, expiryDate } = batchOfLine(state, line);
      return {
        date: todayIst(at),
        at,
        productId: line.productId,
        batchNumber,
        expiryDate,
        units: line.quantity,
        document: given(adjustment.number),
        party: given(translate('en', REASON_META[adjustment.reason].label), adjustment.notes),
      };
    });
  });
}
