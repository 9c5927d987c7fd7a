/*
 * Serves a drug register as a printable page, for one kind of medicine, branch and period. The
 * handler checks the period and the kind, goes through the branch's stock moves, keeps those whose
 * product the register covers and hands the rows to reportHtml. REGISTERS holds the title and the
 * test for each kind, and rowOf turns a move into cells.
 */
import type { RegisterKind } from '@/features/reports/drugRegisters/registerKind';
import { formatBusinessDate, formatExpiry } from '@/format/dates';
import { formatQuantity } from '@/format/money';
import { unbroken } from '@/format/words';

import { checkPeriod } from './reportPeriod';
import { stockMoves, type StockMove } from './stockMoves';
import { unitWord, type Product } from '../catalog/product';
import { reportHtml } from '../printing/reportHtml';
import type { Api } from '../server/api';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';

/**
 * The test sees the product as it is now, so its present schedule decides about all its moves in
 * the period. Being narcotic is a separate mark, so a product can be in that register and in one
 * of the schedules.
 */
const REGISTERS: Record<RegisterKind, { title: string; has: (product: Product) => boolean }> = {
  ScheduleH1: { title: 'SCHEDULE H1 REGISTER', has: ({ schedule }) => schedule === 'ScheduleH1' },
  ScheduleX: { title: 'SCHEDULE X REGISTER', has: ({ schedule }) => schedule === 'ScheduleX' },
  Narcotic: { title: 'NARCOTICS REGISTER', has: ({ isNarcotic }) => isNarcotic },
};

/** The registers that a pharmacy must keep of medicines that are easily misused. */
export function drugRegisterRoutes({ get }: Api, service: Service): void {
  const { state } = service;

  get('/reports/controlled-register/print/html', 'reports.view', ({ branch, query, reply }): string => {
    const period = checkPeriod(query, service);
    // The cast checks nothing at run time. A kind that is left out or has no entry, such as
    // ScheduleG, is refused with status 400.
    const register = REGISTERS[query.kind as RegisterKind] ?? refuse('http_error', { status: 400 });
    const rows = stockMoves(state, branch.id, period).flatMap((move) => {
      const product = state.products.get(move.productId);
      // An empty list drops the move, be it that its product is gone or that the register doesn't
      // cover it.
      return product && register.has(product) ? [rowOf(product, move)] : [];
    });
    // The handler returns plain text, so the reply has to say that it is a page and in which
    // encoding.
    reply.type('text/html; charset=utf-8');
    return reportHtml(state, branch, {
      ...period,
      title: register.title,
      isLandscape: true,
      tables: [
        {
          headings: [
            'Date',
            'Medicine',
            'Batch',
            'Expiry',
            '#Received',
            '#Issued',
            'Document',
            'From or to',
            'Doctor',
          ],
          rows,
          empty: 'Nothing was received or issued in this period.',
        },
      ],
    });
  });
}

/**
 * The cells must stay in the order of the nine headings above, as nothing but their position ties
 * them together.
 */
function rowOf(product: Product, move: StockMove): string[] {
  // Called with the units and again with their negative, so at most one of the two columns is
  // filled. For -12 the received cell is blank and the issued one shows 12.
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
