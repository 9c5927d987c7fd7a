/*
 * Turns an open bill, whose figures are still typed text, into the request that is sent for it.
 * Everything typed is checked first, and a single wrong figure makes the whole result null; the
 * conversion of the lines relies on that check.
 */
import { discountError } from '@/features/catalog/products/discountError';
import { optional, parseDecimal } from '@/format/typed';

import type { Bill } from './bill';
import type { BillLine } from './billLine';
import { needsPrescription } from './prescriptionNeeds';
import { quantityError } from './quantity';
import type { SaleRequest, SaleRequestLine } from './saleRequest';

/** The request for a bill; null as long as something typed on it is no figure that could be sold. */
export function toSale(branchId: string, bill: Bill): SaleRequest | null {
  const { customer, prescription, delivery, priceAt } = bill;
  // No delivery and a blank charge both count as 0. Text that is no number gives NaN, which ??
  // lets through, so the check below can still refuse it.
  const deliveryCharge = parseDecimal(delivery?.charge) ?? 0;
  // A blank quantity is refused on its own, as Number would turn it into 0. A bill without lines
  // passes, since every is true of an empty list.
  const isWhole = bill.lines.every(({ quantity, discount }) => {
    return quantity.trim() && !quantityError(quantity) && !discountError(discount);
  });
  if (!isWhole || Number.isNaN(deliveryCharge)) return null;

  // Spreading false or undefined adds no key: a charge of 30 is sent as deliveryCharge 30, a
  // charge of 0 not at all, and atSellPrice is sent once a basis was chosen.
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

/**
 * Expects a line that has passed the checks in toSale: Number would otherwise put NaN into the
 * request for text such as "2 strips".
 */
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
