import type { RegisterKind } from '@/features/reports/drugRegisters/drugRegister';
import type { ReportRange } from '@/features/reports/periods/reportPeriod';
import { REASON_META } from '@/features/stock/adjustments/adjustment';
import { formatBusinessDate, todayIst } from '@/format/dates';
import { formatExpiry } from '@/format/expiry';
import { unbroken } from '@/format/lineBreaks';
import { formatQuantity } from '@/format/money';
import { translate } from '@/i18n/translate';

import { daysOf } from './reportPeriod';
import { billsAndReturns } from './salesDay';
import { unitWord, type Product } from '../catalog/product';
import type { PrintedReport } from '../printing/reportHtml';
import type { State } from '../records/state';
import { refuse } from '../server/refuse';
import { batchOfLine } from '../stock/adjustment';
import type { Transfer } from '../stock/transfer';

const TITLES: Record<RegisterKind, string> = {
  ScheduleH1: 'SCHEDULE H1 REGISTER',
  ScheduleX: 'SCHEDULE X REGISTER',
  Narcotic: 'NARCOTICS REGISTER',
};

/** A register that a pharmacy must keep of medicines that are easily misused. */
export function drugRegister(
  state: State,
  branchId: string,
  period: ReportRange,
  kind: RegisterKind,
): PrintedReport {
  const title = TITLES[kind] ?? refuse('http_error', { status: 400 });
  const rows = stockMoves(state, branchId, period).flatMap((move) => {
    const product = state.products.get(move.productId);
    return product && isInRegister(product, kind) ? [rowOf(product, move)] : [];
  });
  const headings = [
    'Date',
    'Medicine',
    'Batch',
    'Expiry',
    '#Received',
    '#Issued',
    'Document',
    'From or to',
    'Doctor',
  ];
  const empty = 'Nothing was received or issued in this period.';
  return { ...period, title, isLandscape: true, tables: [{ headings, rows, empty }] };
}

function isInRegister({ schedule, isNarcotic }: Product, kind: RegisterKind): boolean {
  return kind === 'Narcotic' ? isNarcotic : schedule === kind;
}

function rowOf(product: Product, move: StockMove): string[] {
  const quantity = (units: number) =>
    units > 0 ? `${formatQuantity(units)} ${unitWord(product, units)}` : '';
  return [
    unbroken(formatBusinessDate(move.date)),
    product.name,
    move.batchNumber,
    formatExpiry(move.expiryDate),
    quantity(move.units),
    quantity(-move.units),
    move.document,
    move.party ?? '',
    move.doctor ?? '',
  ];
}

/** Some of a batch that came to a branch or left it. */
interface StockMove {
  date: string;
  productId: string;
  batchNumber: string;
  expiryDate: string;
  /** In the base unit; negative when they went. */
  units: number;
  document: string;
  /** From whom it came or for whom it was; the reason when it was for nobody. */
  party: string | null;
  doctor?: string;
}

/** Day by day all that changed the stock, so that it explains what lies on the shelf. */
function stockMoves(state: State, branchId: string, period: ReportRange): StockMove[] {
  const corrected = [...transferred(state, branchId), ...adjusted(state, branchId)];
  return [
    ...daysOf(period).flatMap((day) => [...bought(state, branchId, day), ...sold(state, branchId, day)]),
    ...corrected.filter(({ date }) => date >= period.from && date <= period.to),
  ].sort((a, b) => a.date.localeCompare(b.date));
}

function bought(
  { receipts, purchaseReturns, suppliers }: State,
  branchId: string,
  date: string,
): StockMove[] {
  const nameOf = (supplierId: string) => suppliers.get(supplierId)?.name ?? null;
  return [
    ...receipts
      .where({ branchId, status: 'Posted', supplierInvoiceDate: date })
      .flatMap(({ lines, supplierId, supplierInvoiceNumber: document }) =>
        lines.map(({ baseUnits: units, ...line }) => ({
          ...line,
          date,
          units,
          document,
          party: nameOf(supplierId),
        })),
      ),
    ...purchaseReturns
      .where({ branchId, returnedOn: date })
      .flatMap(({ lines, supplierId, number: document }) =>
        lines.map(({ quantity, ...line }) => ({
          ...line,
          date,
          units: -quantity,
          document,
          party: nameOf(supplierId),
        })),
      ),
  ];
}

/** What patients took and brought back. */
function sold(state: State, branchId: string, date: string): StockMove[] {
  const { posted } = billsAndReturns(state, branchId, date);
  return [
    ...posted.flatMap((bill) =>
      bill.lines.map((line) => ({
        ...line,
        date,
        units: -line.baseUnits,
        document: bill.number,
        party: bill.patientName ?? bill.customerName,
        doctor: [bill.doctorName, bill.doctorRegistrationNumber].filter(Boolean).join(', '),
      })),
    ),
    ...state.salesReturns
      .where({ branchId, returnDate: date })
      .flatMap(({ lines, number: document, invoiceId }) => {
        const bill = state.invoices.get(invoiceId);
        return lines.flatMap((line) => {
          const back = { ...line, date, document, party: bill?.patientName ?? bill?.customerName ?? null };
          const lost = { ...back, units: -line.units, party: 'Not put back into stock' };
          // A cancelled bill has sold nothing, but what came back of it broken is gone all the same.
          return [...(bill?.status === 'Posted' ? [back] : []), ...(line.restock ? [] : [lost])];
        });
      }),
  ];
}

interface Leg {
  transfer: Transfer;
  at: string | null;
  direction: 1 | -1;
  otherBranchId: string;
}

/** Between branches, not between shelves; what was called back on its way has come back. */
function transferred({ transfers, branches, batches }: State, branchId: string): StockMove[] {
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
    const party = branches.get(otherBranchId)?.name ?? null;
    return transfer.lines.map(({ productId, batchId, quantity }) => {
      const { batchNumber = '', expiryDate = '' } = batches.get(batchId) ?? {};
      const units = direction * quantity;
      return {
        date: todayIst(at),
        productId,
        batchNumber,
        expiryDate,
        units,
        document: transfer.number,
        party,
      };
    });
  });
}

/** What was written off, found or put right. */
function adjusted(state: State, branchId: string): StockMove[] {
  return state.adjustments.where({ branchId, status: 'Approved' }).flatMap((adjustment) =>
    adjustment.lines.map((line) => {
      const { batchNumber, expiryDate } = batchOfLine(state, line);
      return {
        date: todayIst(adjustment.decidedAt ?? adjustment.requestedAt),
        productId: line.productId,
        batchNumber,
        expiryDate,
        units: line.quantity,
        document: adjustment.number ?? '',
        party: translate('en', REASON_META[adjustment.reason].label),
      };
    }),
  );
}
