/*
 * Works backwards from stock and sales to the supplier bills that explain them. `demoPurchases`
 * makes empty bills for the suppliers, `fillBills` spreads the batches over them, and
 * `enterPosted` stores each bill that got lines, with its ledger entry. Two drafts follow at the
 * end. Products, suppliers, stock and invoices must be in the state before this runs. Both posted
 * bills and drafts go through `entered`, which turns a bill into a checked receipt.
 */
import type { ReceiptRequestLine } from '@/features/purchasing/receipts/goodsReceipt';
import { addDays } from '@/format/dates';

import type { Demo } from './demo';
import { BRANCHES } from './organizations';
import { usualPrice } from './products';
import { createRandom, type Random } from './random';
import { SHOWCASE } from './showcase';
import { monthEnd } from './stock';
import { defaultPackOf } from '../catalog/pack';
import type { Product } from '../catalog/product';
import { toPaise, toRupees } from '../money/amounts';
import { billSums, checkReceipt, totalsOf, type GoodsReceipt } from '../purchasing/goodsReceipt';
import { purchaseEntry } from '../purchasing/supplierAccount';
import type { State } from '../records/state';
import { nextDocumentNumber } from '../setup/numbering';
import { findOrAddBatch } from '../stock/batch';
import type { Supplier } from '../suppliers/supplier';
import { rateOn } from '../tax/gstRateRule';

const [BRANCH] = BRANCHES;
const PURCHASE_EVERY_DAYS = 9;
/**
 * Bills per supplier. With nine days between them, the last one lies 99 days back plus the random
 * 1 to 5.
 */
const PURCHASES = 12;

/** Who sells bandages and the like; the others sell medicines. */
const SURGICAL_SUPPLIERS = ['Konkan Surgicals', 'Bhimthadi Cotton Works'];
export const MAIN_SUPPLIER = 'Matoshree Distributors';
export const SECOND_SUPPLIER = 'Sahyog Pharma Agencies';

/** A supplier's bill before it is entered. */
interface Bill {
  supplier: Supplier;
  invoiceNumber: string;
  date: string;
  /**
   * Starts empty; `fillBills` pushes into this very array.
   */
  lines: ReceiptRequestLine[];
  purchaseOrderId?: string;
}

/** The bills with which the stock came that lies in the largest branch. Two more wait to be posted. */
export function demoPurchases(demo: Demo): void {
  const { state, today } = demo;
  const random = createRandom('purchases');
  const suppliers = state.suppliers.all();
  // Oldest first over all suppliers, because `enterPosted` draws the receipt numbers in this
  // order. Suppliers without payment terms in days get no bills.
  const bills = suppliers
    .filter(({ paymentTermsDays }) => paymentTermsDays > 0)
    .flatMap((supplier) => billsOf(supplier, today, random))
    .sort((a, b) => a.date.localeCompare(b.date));
  fillBills(state, bills, random);
  // A bill to which no batch fell is not entered at all.
  for (const bill of bills.filter(({ lines }) => lines.length > 0)) enterPosted(state, bill);
  enterDrafts(demo);
}

/**
 * The newest bill has index 0 and the highest number. The random shift of 1 to 5 days is smaller
 * than the step of nine, so dates and numbers of one supplier run the same way: 1 to 5 days ago,
 * then 10 to 14.
 */
function billsOf(supplier: Supplier, today: string, random: Random): Bill[] {
  return Array.from({ length: PURCHASES }, (_, index) => ({
    supplier,
    invoiceNumber: `${supplier.id.toUpperCase()}/${1400 - index}`,
    date: addDays(today, -(index * PURCHASE_EVERY_DAYS + random.between(1, 5))),
    lines: [],
  }));
}

/**
 * Each batch of which somebody knows the price came with one of the bills, also when all of it is sold: as much as was
 * sold since and still lies there.
 */
function fillBills(state: State, bills: Bill[], random: Random): void {
  // Summed, since a batch can have more than one stock record in the branch.
  const onShelf = new Map<string, number>();
  for (const { batchId, quantity } of state.stock.where({ branchId: BRANCH.id })) {
    onShelf.set(batchId, (onShelf.get(batchId) ?? 0) + quantity);
  }
  const sales = salesByBatch(state);
  // The union also takes in batches that were sold and have no stock record left.
  for (const batchId of new Set([...onShelf.keys(), ...sales.keys()])) {
    const batch = state.batches.get(batchId);
    const product = state.products.get(batch?.productId ?? '');
    const pack = product?.packs.find(({ id }) => id === batch?.packId);
    // Without a known cost there is no rate to put on the bill, so the batch stays without one.
    if (!batch || !product || !pack || batch.cost === null) continue;
    const left = onShelf.get(batchId) ?? 0;
    // What must have been there on that date: the units left now plus all sold on or after it.
    // With 20 left, 30 sold on 2 May and 15 on 20 May, 10 May gives 35.
    const unitsOn = (date: string) =>
      (sales.get(batchId) ?? []).reduce((sum, sale) => (sale.date < date ? sum : sum + sale.units), left);
    // A bill fits if it is older than the expiry, at least one whole pack is needed, and a tax
    // rate is known for its date. Devices go to the surgical suppliers and everything else to the
    // others. An inactive supplier is possible only for a batch of which something is left.
    const possible = bills.filter(
      ({ supplier, date }) =>
        date < batch.expiryDate &&
        unitsOn(date) >= pack.unitsPerPack &&
        // What has to be ordered again can mostly be ordered where it came from.
        (supplier.isActive || left > 0) &&
        SURGICAL_SUPPLIERS.includes(supplier.name) === (product.dosageForm === 'Device') &&
        rateOn(state, product.organizationId, product.hsnCode ?? '', date),
    );
    if (possible.length === 0) continue;
    const { date, lines } = random.pick(possible);
    // Only whole packs are bought, rounded down: 35 units in packs of 10 give 3.
    const packs = Math.floor(unitsOn(date) / pack.unitsPerPack);
    lines.push(lineOf(product, packs, { ...batch, ratePerPack: batch.cost }));
  }

  // This product came with a bill too, but has sold out since.
  const [soldOut] = state.products.where({ name: SHOWCASE.soldOut });
  // The bills are sorted by date, so this finds the oldest one of the main supplier.
  const bill = bills.find(({ supplier }) => supplier.name === MAIN_SUPPLIER);
  if (soldOut && bill)
    bill.lines.push(lineOf(soldOut, 5, newBatch(soldOut, 'LR4410', monthEnd(bill.date, 18))));
}

/** What the branch sold of each batch, in base units. */
function salesByBatch({ invoices }: State): Map<string, { date: string; units: number }[]> {
  // Keeps each sale with its date, not a total, because `unitsOn` has to sum from a different date
  // for every bill.
  const sales = new Map<string, { date: string; units: number }[]>();
  for (const { invoiceDate: date, lines } of invoices.where({ branchId: BRANCH.id })) {
    for (const { batchId, baseUnits: units } of lines) {
      sales.set(batchId, [...(sales.get(batchId) ?? []), { date, units }]);
    }
  }
  return sales;
}

type Bought = Pick<
  ReceiptRequestLine,
  'packId' | 'batchNumber' | 'expiryDate' | 'mrp' | 'sellPrice' | 'ratePerPack'
>;

/**
 * Takes only the named fields out of `bought`, so a caller may spread a whole batch into it
 * without the batch's other fields reaching the request.
 */
export function lineOf({ id }: Product, quantity: number, bought: Bought): ReceiptRequestLine {
  const { packId, batchNumber, expiryDate, mrp, sellPrice, ratePerPack } = bought;
  return {
    productId: id,
    packId,
    batchNumber,
    expiryDate,
    mrp,
    mrpPackId: null,
    sellPrice,
    quantity,
    freeQuantity: 0,
    ratePerPack,
    discount: 0,
    treatment: null,
    ratePercent: null,
    cessPercent: null,
  };
}

/** A batch that the books don't know yet, at the usual price. */
export function newBatch(product: Product, batchNumber: string, expiryDate: string): Bought {
  // The usual price is per base unit, so it is multiplied up to the pack; the purchase rate is 70%
  // of that. At 2.50 a tablet, a strip of 10 gets an MRP of 25 and a rate of 17.50. Both are
  // rounded to whole paise.
  const pack = defaultPackOf(product);
  const mrp = toRupees(toPaise(usualPrice(product) * (pack?.unitsPerPack ?? 1)));
  const ratePerPack = toRupees(toPaise(mrp * 0.7));
  return { packId: pack?.id ?? '', batchNumber, expiryDate, mrp, sellPrice: null, ratePerPack };
}

/**
 * Only builds the draft; the caller has to put it into the state.
 */
export function entered(
  state: State,
  { supplier, invoiceNumber, date, lines, purchaseOrderId }: Bill,
  printedTotal?: number,
): GoodsReceipt {
  const request = {
    branchId: BRANCH.id,
    supplierId: supplier.id,
    supplierInvoiceNumber: invoiceNumber,
    supplierInvoiceDate: date,
    receivingLocationId: null,
    supplierInvoiceTotal: printedTotal ?? null,
    notes: null,
    lines,
    purchaseOrderId: purchaseOrderId ?? null,
  };
  const written = checkReceipt(state, BRANCH, request, date);
  // `written` is spread after the defaults, so what `checkReceipt` returns wins. Without a printed
  // total the bill's own sum counts, rounded to a whole number. The id comes from the invoice
  // number: `S-1/1402` becomes `gr-s-1-1402`.
  return {
    id: `gr-${invoiceNumber.toLowerCase().replace('/', '-')}`,
    branchId: BRANCH.id,
    version: 1,
    number: null,
    status: 'Draft',
    postedAt: null,
    roundOff: 0,
    ...written,
    supplierInvoiceTotal: printedTotal ?? Math.round(billSums({ ...written, roundOff: 0 }).total),
  };
}

/** Enters a receipt as posted without booking its goods, which are on the shelves already. */
function enterPosted(state: State, bill: Bill): void {
  const draft = entered(state, bill);
  // The posting time is midnight in India on the bill's date, which in UTC is 18:30 of the day
  // before. Version 2 follows the draft's version 1.
  const receipt = state.receipts.put({
    ...draft,
    version: 2,
    status: 'Posted',
    postedAt: new Date(`${bill.date}T00:00:00+05:30`).toISOString(),
    roundOff: totalsOf(draft).roundOff,
    number: nextDocumentNumber(state, 'GR', BRANCH, bill.date),
    lines: draft.lines.map((line) => {
      // The line's rate is passed as the batch's cost, as `fillBills` took the rate from that
      // cost. A batch that is not found is added, and the line keeps the id in both cases.
      const product = state.products.get(line.productId) as Product;
      return { ...line, batchId: findOrAddBatch(state, product, { ...line, cost: line.ratePerPack }).id };
    }),
  });
  // Made from the stored receipt, which has its number and round-off by now.
  state.supplierLedger.put(purchaseEntry(state, receipt));
}

/** One that can be posted at once, and one that somebody should compare with its bill first. */
function enterDrafts({ state, today }: Demo): void {
  // The casts assume that these names exist; a renamed supplier or product would arrive here as
  // undefined.
  const supplierNamed = (name: string) => state.suppliers.where({ name })[0] as Supplier;
  const productNamed = (name: string) => state.products.where({ name })[0] as Product;
  const line = (name: string, packs: number, batchNumber: string, months: number) =>
    lineOf(productNamed(name), packs, newBatch(productNamed(name), batchNumber, monthEnd(today, months)));

  // The number 1402 is above the 1400 at which `billsOf` starts, so the ids of the drafts don't
  // meet those of the posted bills.
  state.receipts.put(
    entered(state, {
      supplier: supplierNamed(SECOND_SUPPLIER),
      invoiceNumber: 'S-1/1402',
      date: today,
      lines: [line(SHOWCASE.short, 20, 'CZ7120', 22), line(SHOWCASE.lastStrip, 15, 'LV3308', 19)],
    }),
  );
  // The 999 is given as the printed total in place of the computed sum, which leaves something to
  // compare.
  state.receipts.put(
    entered(
      state,
      {
        supplier: supplierNamed(MAIN_SUPPLIER),
        invoiceNumber: 'S-2/1402',
        date: addDays(today, -1),
        lines: [line(SHOWCASE.everyday, 30, 'PC7741', 20), line(SHOWCASE.nearExpiry, 10, 'FA2205', 1)],
      },
      999,
    ),
  );
}
