import { isInRegister, type RegisterKind } from '@/features/reports/drugRegisters/drugRegister';
import type { ReportRange } from '@/features/reports/periods/reportPeriod';
import { formatBusinessDate, formatExpiry } from '@/format/dates';
import { formatQuantity } from '@/format/money';
import { unbroken } from '@/format/words';

import { stockMoves, type StockMove } from './stockMoves';
import { unitWord, type Product } from '../catalog/product';
import type { PrintedReport } from '../printing/reportHtml';
import type { State } from '../records/state';
import { refuse } from '../server/refuse';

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
