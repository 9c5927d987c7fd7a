/*
 * Prices the lines of a sale against the lots on the shelf and adds up the bill. Lines are first
 * allotted to batches, which refuses the sale if stock is short. Each allotted batch is then
 * priced by itself, because price and pack can differ between batches. A delivery charge is taxed
 * like a line and joins the totals, but stays apart from the lines. Rounding comes last, on the
 * sum, and the difference is kept as the round-off.
 */
import { roundBill } from '@/features/setup/settings/invoiceRounding';
import { translate } from '@/i18n/translate';

import type { SaleLine, SaleRequest } from './checkSale';
import { unitsIn } from '../catalog/pack';
import { unitWord } from '../catalog/product';
import { percentOf, priceOfUnits, toPaise } from '../money/amounts';
import { refuse } from '../server/refuse';
import type { Settings } from '../setup/settings';
import { exactQuantity } from '../stock/quantity';
import { takeUnits, type Lot } from '../stock/sellingOrder';
import { gstWithin, type Taxes } from '../tax/gstAmounts';

export interface SaleTerms {
  settings: Settings;
  today: string;
  isInterState: boolean;
  /** By product, in the order in which they are sold. */
  lots: Map<string, Lot[]>;
  /** In percent; nothing when no verified rate is recorded for the day. */
  gstRateOf: (hsnCode: string | null, date: string) => number | undefined;
}

/** What is sold of one batch; the amounts in paise, GST included. */
export interface QuoteLine extends Taxes {
  line: SaleLine;
  lot: Lot;
  /**
   * The price of one sale unit before the discount, whereas discount and net are for all units
   * taken from the batch.
   */
  unitPrice: number;
  discount: number;
  net: number;
  ratePercent: number;
}

/** All amounts in paise. */
export interface Quote extends Taxes {
  lines: QuoteLine[];
  isInterState: boolean;
  atSellPrice: boolean;
  sellPriceAvailable: boolean;
  delivery: (Taxes & { code: string; net: number; ratePercent: number }) | null;
  discount: number;
  payable: number;
  roundOff: number;
}

/** Prices a sale from the batches that it would take now, or refuses it when there isn't enough. */
export function priceSale(request: SaleRequest, lines: SaleLine[], terms: SaleTerms): Quote {
  const { settings } = terms;
  const atSellPrice = request.atSellPrice ?? settings.billAtSellPrice;
  const sold = allot(lines, terms).map(({ line, lot }) => priceLine(line, lot, atSellPrice, terms));

  const delivery = priceDelivery(toPaise(request.deliveryCharge ?? 0), terms);
  const charged = delivery ? [...sold, delivery] : sold;
  const sum = (field: keyof Taxes | 'net') => charged.reduce((total, part) => total + part[field], 0);
  // Rounded once on the whole bill, delivery included: a net sum of 1040 paise under NearestRupee
  // gives a payable of 1000 and a round-off of -40.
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

/** Gives each line its batches; what one line takes is gone for the next. All short lines are refused at once. */
function allot(lines: SaleLine[], { lots, today }: SaleTerms): { line: SaleLine; lot: Lot }[] {
  // Holds what remains of a product's lots once a line has taken its share. Without it, two lines
  // of the same product could both be given the same units. The lots in the terms are only the
  // starting point.
  const left = new Map<string, Lot[]>();
  const shortages: string[] = [];
  const allotted = lines.flatMap((line) => {
    const { product, batch } = line;
    // A line that names a batch takes from that one alone; otherwise a batch counts until its
    // expiry date, that day included. The dates are compared as text, which needs year, month and
    // day in that order.
    const isGood = (lot: Lot) => (batch ? lot.batch.id === batch.id : lot.batch.expiryDate >= today);
    const shelf = left.get(product.id) ?? lots.get(product.id) ?? [];
    const result = takeUnits(shelf, line.units, isGood);
    left.set(product.id, result.left);
    // Collected instead of refused at once, so that later lines are checked too. If 15 units are
    // wanted and 3 are missing, the message says that 12 are available.
    if (result.missing > 0) shortages.push(shortage(line, exactQuantity(line.units - result.missing)));
    return result.taken.map((lot) => ({ line, lot }));
  });
  if (shortages.length > 0) refuse('stock.insufficient', { detail: shortages.join('\n') });
  return allotted;
}

function shortage({ number, product }: SaleLine, available: number): string {
  const values = { line: number, available, unit: unitWord(product, available), product: product.name };
  return translate('en', 'errors.stock.insufficient_sellable', values);
}

function priceLine(line: SaleLine, lot: Lot, atSellPrice: boolean, terms: SaleTerms): QuoteLine {
  const { number, product, unitsPerSaleUnit, discountPercent } = line;
  const { batch, units } = lot;
  // A batch without a sell price falls back to its MRP, even when the bill is at sell price.
  const packPaise = toPaise((atSellPrice && batch.sellPrice) || batch.mrp);
  const unitsPerPack = unitsIn(product, batch.packId);
  const amount = priceOfUnits(units, packPaise, unitsPerPack);
  const discount = percentOf(amount, discountPercent);
  // Only a missing rate is refused; a recorded rate of 0 percent is a valid answer and passes.
  const ratePercent =
    terms.gstRateOf(product.hsnCode, terms.today) ??
    refuse('sales.gst_rate_missing', {
      values: { n: number, hsn: product.hsnCode, productName: product.name },
    });
  // The discount comes off before tax, and the GST is then found within the net amount, not added
  // to it: 2000 paise with 10 percent off leave 1800, and that is what the customer pays, tax
  // included.
  const net = amount - discount;
  return {
    line,
    lot,
    unitPrice: priceOfUnits(unitsPerSaleUnit, packPaise, unitsPerPack),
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
  // With null the charge is missing from the payable amount and the tax sums as well, so a
  // requested charge costs the customer nothing.
  if (!code || net <= 0) return null;
  const ratePercent =
    gstRateOf(code, today) ?? refuse('gst_rate.not_found', { status: 422, values: { code } });
  return { code, net, ratePercent, ...gstWithin(net, ratePercent, isInterState) };
}
