import { discountError } from '@/features/catalog/products/discountError';
import type { Rupees } from '@/format/money';
import { optional, parseDecimal } from '@/format/typed';

import type { Bill, BillLine } from './bill';
import { needsPrescription } from './prescriptionNeeds';
import { quantityError } from './quantity';

/** A bill as the server prices and posts it. */
export interface SaleRequest {
  branchId: string;
  customerId: string | null;
  /** The server numbers the lines from 1, and names them so in quotes and refusals. */
  lines: SaleRequestLine[];
  prescription: {
    doctorName: string;
    doctorRegistrationNumber: string | null;
    patientName: string;
    patientAddress: null;
  } | null;
  notes: null;
  deliveryCharge?: Rupees;
  atSellPrice?: boolean;
}

/** A bill as it is sold. */
export interface PaidSale extends SaleRequest {
  payments: SalePayment[];
  /** What the cashier saw; at any other price the server refuses. */
  expectedPayable: Rupees;
}

/** A sale that nobody has answered yet. */
export interface SentSale extends PaidSale {
  /** The lines of the bill that it was made of: what has come since isn't sold by it. */
  madeOf?: readonly BillLine[];
  /** When it was sent first, in milliseconds. */
  sentAt?: number;
}

/** One payment as the server takes it. */
export interface SalePayment {
  paymentMethodId: string;
  amount: Rupees;
  /** The number of the transfer, slip or cheque. */
  reference: string | null;
  /** The cash that the customer handed over; null for all else. */
  tendered: Rupees | null;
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

/** Whether the text typed as the delivery charge is no amount. */
export function isChargeWrong({ delivery }: Bill): boolean {
  return Number.isNaN(parseDecimal(delivery?.charge));
}

/** The bill as the server takes it; null while something typed on it is no number that could be sold. */
export function toSale(branchId: string, bill: Bill): SaleRequest | null {
  const { customer, prescription, delivery, priceAt } = bill;
  const deliveryCharge = parseDecimal(delivery?.charge) ?? 0;
  const isWhole = bill.lines.every(({ quantity, discount }) => {
    return quantity.trim() && !quantityError(quantity) && !discountError(discount);
  });
  if (!isWhole || isChargeWrong(bill)) return null;

  return {
    branchId,
    customerId: customer?.id ?? null,
    lines: bill.lines.map(toSaleLine),
    prescription: needsPrescription(bill)
      ? {
          doctorName: prescription.doctorName.trim(),
          doctorRegistrationNumber: optional(prescription.registration),
          patientName: prescription.patientName.trim(),
          patientAddress: null,
        }
      : null,
    notes: null,
    ...(deliveryCharge > 0 && { deliveryCharge }),
    ...(priceAt && { atSellPrice: priceAt === 'sell' }),
  };
}

function toSaleLine({
  product,
  mode,
  packId,
  quantity,
  batchId,
  discount,
  source,
}: BillLine): SaleRequestLine {
  return {
    productId: product.id,
    ...(mode === 'loose' ? { packId: null } : packId && { packId }),
    quantity: Number(quantity),
    batchId: batchId ?? null,
    discountPercent: parseDecimal(discount),
    ...(source && { source }),
  };
}
