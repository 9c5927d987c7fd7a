import type { SaleRequest } from '@/features/billing/bill/saleRequest';
import type { QuoteWarning, SaleQuote } from '@/features/billing/quote/saleQuote';
import { roundBill } from '@/features/setup/settings/organizationSettings';
import { todayIst } from '@/format/dates';
import { formatExpiry } from '@/format/expiry';
import type { Paise } from '@/format/money';

import { allotBatches } from './allotBatches';
import { isInterState } from './billGst';
import { checkBranchCanBill, checkSale, type SaleLine } from './checkSale';
import { savedPoints } from './loyaltyPoints';
import { unitsIn } from '../catalog/pack';
import type { Customer } from '../customers/customer';
import { percentOf, priceOfUnits, toPaise, toRupees } from '../money/amounts';
import { wentBackWhole } from '../purchasing/batchPrices';
import { ownRecord } from '../records/records';
import { refuse, warn } from '../server/refuse';
import type { Service } from '../server/service';
import type { Branch } from '../setup/branch';
import { settingsOf, type Settings } from '../setup/settings';
import { discountLimitAt, permissionsAt } from '../staff/rights';
import type { User } from '../staff/user';
import { expiryStatus } from '../stock/batch';
import { exactQuantity } from '../stock/quantity';
import { lotsAt, type Lot } from '../stock/sellingOrder';
import { gstWithin, type Taxes } from '../tax/gstAmounts';
import { gstPercentOn } from '../tax/gstRateRule';

export interface SaleTerms {
  settings: Settings;
  today: string;
  isInterState: boolean;
  /** By product, in the order in which they are sold. */
  lots: Map<string, Lot[]>;
  /** In percent; nothing when no verified rate is recorded for the day. */
  gstRateOf: (hsnCode: string | null, date: string) => number | undefined;
}

/** What the cashier has chosen about the price of the whole bill. */
type PriceWishes = Pick<SaleRequest, 'deliveryCharge' | 'atSellPrice'>;

/** What a sale takes of one batch, with its price. All amounts contain GST. */
export interface QuoteLine extends Taxes {
  line: SaleLine;
  lot: Lot;
  unitPrice: Paise;
  discount: Paise;
  net: Paise;
  ratePercent: number;
}

/** The price of a whole sale. */
export interface Quote extends Taxes {
  lines: QuoteLine[];
  isInterState: boolean;
  atSellPrice: boolean;
  sellPriceAvailable: boolean;
  delivery: (Taxes & { code: string; net: Paise; ratePercent: number }) | null;
  discount: Paise;
  payable: Paise;
  roundOff: Paise;
}

interface PreparedSale {
  customer: Customer | undefined;
  settings: Settings;
  today: string;
  lines: SaleLine[];
  quote: Quote;
}

/** Checks and prices a sale by the pharmacy's records as they stand now. It changes none of them. */
export function prepareSale(
  { state, now }: Service,
  user: User,
  branch: Branch,
  request: SaleRequest,
): PreparedSale {
  const today = todayIst(now());
  checkBranchCanBill(state, branch, today);

  const { customerId } = request;
  const customer = customerId
    ? (ownRecord(state.customers, user, customerId) ?? refuse('customer.not_found'))
    : undefined;
  const settings = settingsOf(state, user.organizationId);
  const mayExceedLimit = permissionsAt(state, user, branch.id).includes('sales.discount.override');
  const checked = checkSale(request, {
    today,
    maxDiscountPercent: mayExceedLimit ? 100 : discountLimitAt(state, user, branch.id),
    productOf: (id) => ownRecord(state.products, user, id),
    batchOf: state.batches.get,
  });
  // Of a strip whose purchase was taken back, nobody knows the price any more: it may have been the mistake.
  const lines = checked.map((line) =>
    line.batch && wentBackWhole(state, line.batch) ? { ...line, batch: undefined } : line,
  );
  const quote = priceSale(request, lines, {
    settings,
    today,
    isInterState: isInterState(branch, customer),
    lots: lotsAt(
      state,
      branch.id,
      lines.map(({ product }) => product.id),
    ),
    gstRateOf: (code, date) => gstPercentOn(state, user.organizationId, code, date),
  });
  return { customer, settings, today, lines, quote };
}

/** Prices a sale from the batches that it would take now, or refuses it when there isn't enough. */
export function priceSale(request: PriceWishes, lines: SaleLine[], terms: SaleTerms): Quote {
  const { settings } = terms;
  const atSellPrice = request.atSellPrice ?? settings.billAtSellPrice;
  const sold = allotBatches(lines, terms).map(({ line, lot }) => priceLine(line, lot, atSellPrice, terms));

  const delivery = priceDelivery(toPaise(request.deliveryCharge ?? 0), terms);
  const charged = delivery ? [...sold, delivery] : sold;
  const sum = (field: keyof Taxes | 'net') => charged.reduce((total, part) => total + part[field], 0);
  const payable = roundBill(sum('net'), settings.invoiceRounding);
  return {
    lines: sold,
    isInterState: terms.isInterState,
    atSellPrice,
    sellPriceAvailable: sold.some(({ lot }) => lot.batch.sellPrice !== null),
    delivery,
    taxable: sum('taxable'),
    cgst: sum('cgst'),
    sgst: sum('sgst'),
    igst: sum('igst'),
    discount: sold.reduce((total, { discount }) => total + discount, 0),
    payable,
    roundOff: payable - sum('net'),
  };
}

function priceLine(line: SaleLine, lot: Lot, atSellPrice: boolean, terms: SaleTerms): QuoteLine {
  const { number, product, unitsPerSaleUnit, discountPercent } = line;
  // Nobody pays more than is printed on the pack that was scanned, also where the books take another one.
  const priceOf = (units: number) =>
    Math.min(
      ...[lot.batch, line.batch ?? lot.batch].map((batch) => {
        const packPaise = toPaise((atSellPrice && batch.sellPrice) || batch.mrp);
        return priceOfUnits(units, packPaise, unitsIn(product, batch.packId));
      }),
    );
  const amount = priceOf(lot.units);
  const discount = percentOf(amount, discountPercent);
  const ratePercent =
    terms.gstRateOf(product.hsnCode, terms.today) ??
    refuse('sales.gst_rate_missing', {
      values: { n: number, hsn: product.hsnCode, productName: product.name },
    });
  const net = amount - discount;
  return {
    line,
    lot,
    unitPrice: priceOf(unitsPerSaleUnit),
    discount,
    net,
    ratePercent,
    ...gstWithin(net, ratePercent, terms.isInterState),
  };
}

/** Only a business that has a code for delivery charges for it. */
function priceDelivery(
  net: number,
  { settings, gstRateOf, today, isInterState }: SaleTerms,
): Quote['delivery'] {
  const code = settings.deliveryChargeSac;
  if (!code || net <= 0) return null;
  const ratePercent =
    gstRateOf(code, today) ?? refuse('gst_rate.not_found', { status: 422, values: { code } });
  return { code, net, ratePercent, ...gstWithin(net, ratePercent, isInterState) };
}

/** A priced sale as the counter shows it. */
export function quoteAnswer(sale: PreparedSale): SaleQuote {
  const { customer, settings, quote } = sale;
  const { delivery, lines } = quote;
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
          loyaltyPoints: savedPoints(customer),
          loyaltyValue: settings.loyaltyEnabled
            ? toRupees(savedPoints(customer) * toPaise(settings.loyaltyPointValue))
            : 0,
        }
      : null,
    warnings: lines.filter((line) => isNearExpiry(line, sale)).map(expiryWarning),
    lines: lines.map(lineAnswer),
  };
}

/** The figures that a quote and its invoice have in common. */
export function taxAnswer({ isInterState, taxable, cgst, sgst, igst, roundOff }: Quote) {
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
  return { requestLine: line.number, ...warn('batch.near_expiry', values) };
}
