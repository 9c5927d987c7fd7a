/*
 * Builds a complete posted invoice whose amounts agree with each other, with the caller's
 * top-level fields put over the defaults.
 */
import type { SalesInvoice } from '@/features/sales/invoices/salesInvoice';

/** A bill for one strip, paid in cash. */
export function invoiceWith(changes: Partial<SalesInvoice> = {}): SalesInvoice {
  // The figures fit together: 5% of the taxable 20 is 1, split into 0.5 and 0.5, which gives 21 as
  // net, payable and payment. Changes are merged shallowly and nothing is recomputed, so passing
  // `lines` replaces the whole array and leaves the totals at 21.
  return {
    id: 'i1',
    number: 'SI/1',
    status: 'Posted',
    invoiceDate: '2026-03-10',
    createdAt: '2026-03-10T05:00:00Z',
    customerId: null,
    customerName: null,
    customerMobile: null,
    customerGstin: null,
    customerAddress: null,
    patientName: null,
    doctorName: null,
    cancelReason: null,
    supplyType: 'IntraState',
    payable: 21,
    creditAmount: 0,
    taxableTotal: 20,
    cgstTotal: 0.5,
    sgstTotal: 0.5,
    igstTotal: 0,
    roundOff: 0,
    lines: [
      {
        lineNumber: 1,
        productId: 'p1',
        productName: 'Paracetamol 650 mg Tablets',
        quantity: 1,
        saleUnitName: 'Strip of 10',
        unitsPerSaleUnit: 10,
        unitPrice: 21,
        batchNumber: 'AX1',
        expiryDate: '2027-08-31',
        discount: 0,
        ratePercent: 5,
        net: 21,
        baseUnits: 10,
        returnedUnits: 0,
      },
    ],
    payments: [{ kind: 'Cash', methodName: 'Cash', amount: 21, reference: null, change: null }],
    ...changes,
  };
}
