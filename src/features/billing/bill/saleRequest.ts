import type { BillLine } from './billLine';

/** A bill as the server prices and posts it. */
export interface SaleRequest {
  branchId: string;
  customerId: string | null;
  /** The server numbers them from 1, and names them so in quotes and refusals. */
  lines: SaleRequestLine[];
  prescription: {
    doctorName: string;
    doctorRegistrationNumber: string | null;
    patientName: string;
    patientAddress: null;
  } | null;
  notes: null;
  deliveryCharge?: number;
  atSellPrice?: boolean;
}

/** A bill as it is sold. */
export interface PaidSale extends SaleRequest {
  payments: SalePayment[];
  /** What the cashier saw; at any other price the server refuses. */
  expectedPayable: number;
}

/** One payment as the server takes it. */
export interface SalePayment {
  paymentMethodId: string;
  amount: number;
  /** The number of the transfer, slip or cheque. */
  reference: string | null;
  /** The cash that the customer handed over; null for all else. */
  tendered: number | null;
}

export interface SaleRequestLine {
  productId: string;
  /** Null for loose units, absent when the product has no pack to sell. */
  packId?: string | null;
  quantity: number;
  batchId: string | null;
  discountPercent: number | null;
  source?: BillLine['source'];
}
