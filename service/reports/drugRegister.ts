import type { RegisterKind } from '@/features/reports/drugRegisters/registerKind';
import { formatBusinessDate, formatExpiry } from '@/format/dates';
import { formatQuantity } from '@/format/money';

import { billsAndReturns } from './salesByDay';
import { daysOf, spanOf } from './span';
import { unitWord, type Product } from '../catalog/product';
import { reportHtml } from '../printing/reportHtml';
import type { State } from '../records/state';
import type { Api } from '../server/api';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';

const REGISTERS: Record<RegisterKind, { title: string; has: (product: Product) => boolean }> = {
  ScheduleH1: { title: 'SCHEDULE H1 REGISTER', has: ({ schedule }) => schedule === 'ScheduleH1' },
  ScheduleX: { title: 'SCHEDULE X REGISTER', has: ({ schedule }) => schedule === 'ScheduleX' },
  Narcotic: { title: 'NARCOTICS REGISTER', has: ({ isNarcotic }) => isNarcotic },
};

/** One medicine that came or went. */
interface Entry {
  productId: string;
  batchNumber: string;
  expiryDate: string;
  received?: number;
  sold?: number;
  document: string;
  /** From whom it came, or for whom it was. */
  party: string | null;
  doctor?: string;
}

/** The registers that a pharmacy must keep of medicines that are easily misused. */
export function drugRegisterRoutes({ get }: Api, service: Service): void {
  const { state } = service;

  get('/reports/controlled-register/print/html', 'reports.view', ({ branch, query, reply }): string => {
    const span = spanOf(query, service);
    const register = REGISTERS[query.kind as RegisterKind] ?? refuse('http_error', { status: 400 });
    const rows = daysOf(span).flatMap((day) =>
      entriesOn(state, branch.id, day).flatMap((entry) => {
        const product = state.products.get(entry.productId);
        return product && register.has(product) ? [rowOf(day, product, entry)] : [];
      }),
    );
    reply.type('text/html; charset=utf-8');
    return reportHtml(state, branch, {
      ...span,
      title: register.title,
      tables: [
        {
          headings: [
            'Date',
            'Medicine',
            'Batch',
            'Expiry',
            '#Received',
            '#Sold',
            'Document',
            'Supplier or patient',
            'Doctor',
          ],
          rows,
          empty: 'Nothing was received or sold in this period.',
        },
      ],
    });
  });
}

function rowOf(day: string, product: Product, entry: Entry): string[] {
  const quantity = (units = 0) => (units > 0 ? `${formatQuantity(units)} ${unitWord(product, units)}` : '');
  return [
    formatBusinessDate(day),
    product.name,
    entry.batchNumber,
    formatExpiry(entry.expiryDate),
    quantity(entry.received),
    quantity(entry.sold),
    entry.document,
    entry.party ?? '',
    entry.doctor ?? '',
  ];
}

/** What came from suppliers, then what patients took and brought back. */
function entriesOn(state: State, branchId: string, day: string): Entry[] {
  const receipts = state.receipts.where({ branchId, status: 'Posted', supplierInvoiceDate: day });
  const { posted, returns } = billsAndReturns(state, branchId, day);
  return [
    ...receipts.flatMap(({ lines, supplierId, supplierInvoiceNumber }) =>
      lines.map(({ productId, batchNumber, expiryDate, baseUnits }) => ({
        productId,
        batchNumber,
        expiryDate,
        received: baseUnits,
        document: supplierInvoiceNumber,
        party: state.suppliers.get(supplierId)?.name ?? null,
      })),
    ),
    ...posted.flatMap((bill) =>
      bill.lines.map(({ productId, batchNumber, expiryDate, baseUnits }) => ({
        productId,
        batchNumber,
        expiryDate,
        sold: baseUnits,
        document: bill.number,
        party: bill.patientName ?? bill.customerName,
        doctor: [bill.doctorName, bill.doctorRegistrationNumber].filter(Boolean).join(', '),
      })),
    ),
    ...returns.flatMap(({ lines, number, invoiceId }) => {
      const bill = state.invoices.get(invoiceId);
      return lines.map(({ productId, batchNumber, expiryDate, units }) => ({
        productId,
        batchNumber,
        expiryDate,
        received: units,
        document: number,
        party: bill?.patientName ?? bill?.customerName ?? null,
      }));
    }),
  ];
}
