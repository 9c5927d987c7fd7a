import type { RegisterKind } from '@/features/reports/drugRegisters/registerKind';
import type { ReportRange } from '@/features/reports/periods/reportPeriod';
import { formatBusinessDate, formatExpiry } from '@/format/dates';
import { formatQuantity } from '@/format/money';
import { unbroken } from '@/format/words';

import { stockMoves, type StockMove } from './stockMoves';
import { unitWord, type Product } from '../catalog/product';
import type { PrintedReport } from '../printing/reportHtml';
import type { State } from '../records/state';
import { refuse } from '../server/refuse';

const REGISTERS: Record<RegisterKind, { title: string; has: (product: Product) => boolean }> = {
  ScheduleH1: { title: 'SCHEDULE H1 REGISTER', has: ({ schedule }) => schedule === 'ScheduleH1' },
  ScheduleX: { title: 'SCHEDULE X REGISTER', has: ({ schedule }) => schedule === 'ScheduleX' },
  Narcotic: { title: 'NARCOTICS REGISTER', has: ({ isNarcotic }) => isNarcotic },
};

/** A register that a pharmacy must keep of medicines that are easily misused. */
export function drugRegister(
  state: State,
  branchId: string,
  period: ReportRange,
  kind: RegisterKind,
): PrintedReport {
  const register = REGISTERS[kind] ?? refuse('http_error', { status: 400 });
  const rows = stockMoves(state, branchId, period).flatMap((move) => {
    const product = state.products.get(move.productId);
    return product && register.has(product) ? [rowOf(product, move)] : [];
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
  return { ...period, title: register.title, isLandscape: true, tables: [{ headings, rows, empty }] };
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
