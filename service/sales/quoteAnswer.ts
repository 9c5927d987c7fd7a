/*
 * Translates a priced sale into the answer for the counter. Prices were settled before in paise;
 * here they become rupees, and warnings and loyalty figures are added. The tax totals and line
 * figures are functions of their own because an invoice needs the same fields.
 */
import type { QuoteWarning, SaleQuote } from '@/features/billing/quote/saleQuote';
import { formatExpiry } from '@/format/dates';

import type { PreparedSale, QuoteLine } from './priceSale';
import { toRupees } from '../money/amounts';
import { warn } from '../server/refuse';
import { expiryStatus } from '../stock/batch';
import { exactQuantity } from '../stock/quantity';

/** A priced sale as the counter shows it. */
export function quoteAnswer(sale: PreparedSale): SaleQuote {
  const { customer, settings, quote } = sale;
  const { delivery, lines } = quote;
  // Null and 0 differ for delivery: the default is null when the business has no service code to
  // charge under, and 0 when it could charge but has set no amount. `deliveryCharge` is null when
  // this sale bears none. Loyalty points are shown even with the scheme turned off, but are then
  // worth 0.
  return {
    payable: toRupees(quote.payable),
    ...taxAnswer(quote),
    discountTotal: toRupees(quote.discount),
    deliveryCharge: delivery && { ratePercent: delivery.ratePercent, amount: toRupees(delivery.net) },
    sellPriceAvailable: quote.sellPriceAvailable,
    atSellPrice: quote.atSellPrice,
    deliveryChargeDefault: settings.deliveryChargeSac ? (settings.deliveryChargeDefault ?? 0) : null,
    customer: customer
      ? {
          loyaltyPoints: customer.loyaltyPoints,
          loyaltyValue: settings.loyaltyEnabled ? customer.loyaltyPoints * settings.loyaltyPointValue : 0,
        }
      : null,
    warnings: lines.filter((line) => isNearExpiry(line, sale)).map(expiryWarning),
    lines: lines.map(lineAnswer),
  };
}

/** The figures that a quote and its invoice have in common. */
export function taxAnswer({ isInterState, taxable, cgst, sgst, igst, roundOff }: PreparedSale['quote']) {
  // `as const` keeps the two literal types, which would otherwise widen to `string`.
  return {
    supplyType: isInterState ? ('InterState' as const) : ('IntraState' as const),
    taxableTotal: toRupees(taxable),
    cgstTotal: toRupees(cgst),
    sgstTotal: toRupees(sgst),
    igstTotal: toRupees(igst),
    roundOff: toRupees(roundOff),
  };
}

/** What a quote line and its invoice line have in common. */
export function lineFigures({ line, lot, unitPrice, discount, net }: QuoteLine) {
  // The lot is counted in base units and the answer in sale units, so the quantity may be a
  // fraction: 5 tablets from strips of 10 make 0.5.
  return {
    productId: line.product.id,
    batchId: lot.batch.id,
    locationId: lot.location.id,
    batchNumber: lot.batch.batchNumber,
    expiryDate: lot.batch.expiryDate,
    quantity: exactQuantity(lot.units / line.unitsPerSaleUnit),
    saleUnitName: line.saleUnitName,
    unitPrice: toRupees(unitPrice),
    discount: toRupees(discount),
    net: toRupees(net),
  };
}

function lineAnswer(quoted: QuoteLine): SaleQuote['lines'][number] {
  const { line, lot } = quoted;
  // Several quote lines can share a `requestLine`, because a requested line may be filled from
  // more than one batch.
  return {
    requestLine: line.number,
    ...lineFigures(quoted),
    locationName: lot.path,
    atDefaultLocation: lot.location.isDefaultReceiving,
  };
}

function isNearExpiry({ lot }: QuoteLine, { today, settings }: PreparedSale): boolean {
  return expiryStatus(lot.batch, today, settings.nearExpiryDays) === 'NearExpiry';
}

function expiryWarning({ line, lot: { batch } }: QuoteLine): QuoteWarning {
  const values = { batch: batch.batchNumber, expiry: formatExpiry(batch.expiryDate) };
  // Warnings are made per batch, so one requested line can have two of them; the batch number
  // tells them apart.
  return { requestLine: line.number, ...warn('batch.near_expiry', values) };
}
