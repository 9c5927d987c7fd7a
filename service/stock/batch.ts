import { randomUUID } from 'node:crypto';

import { activePacks } from '@/features/catalog/products/pack';
import {
  isBatchNumber,
  LONGEST_NUMBER,
  hereFirst,
  type ExpiryStatus,
  type ProductBatch,
} from '@/features/stock/batches/batch';
import { addDays, isIsoDate } from '@/format/dates';
import { formatInr, type Rupees, type Paise } from '@/format/money';

import { unitsIn } from '../catalog/pack';
import type { Product } from '../catalog/product';
import { isAmount, priceOfUnits, toPaise, toRupees } from '../money/amounts';
import type { State } from '../records/state';
import { fieldMessage, refuse } from '../server/refuse';
import { settingsOf } from '../setup/settings';

export interface Batch {
  id: string;
  productId: string;
  batchNumber: string;
  /** The last day on which it may be sold. */
  expiryDate: string;
  /** The pack that the prices are for. */
  packId: string;
  mrp: Rupees;
  /** Below MRP; null when the business sells it at MRP only. */
  sellPrice: Rupees | null;
  /**
   * What its pack was last bought for, without GST; null when nobody knows. It isn't rounded to the paisa: all packs
   * together cost what was paid for them.
   */
  cost: Rupees | null;
}

/** How much of a batch lies at one place, in the product's base unit. */
export interface StockRow {
  id: string;
  branchId: string;
  locationId: string;
  productId: string;
  batchId: string;
  quantity: number;
}

/** The id under which the stock of a batch at a place is kept. */
export function stockRowId({ batchId, locationId }: { batchId: string | null; locationId: string }): string {
  return `${batchId}-${locationId}`;
}

export function expiryStatus(
  { expiryDate }: Pick<Batch, 'expiryDate'>,
  today: string,
  nearExpiryDays: number,
): ExpiryStatus {
  if (expiryDate < today) return 'Expired';
  return expiryDate <= addDays(today, nearExpiryDays) && nearExpiryDays > 0 ? 'NearExpiry' : 'Ok';
}

/** A product's batches as forms of a branch offer them. Who bills doesn't learn what the goods had cost. */
export function offeredBatches(
  state: State,
  { id: productId, organizationId }: Product,
  branchId: string | undefined,
  today: string,
): ProductBatch[] {
  const { nearExpiryDays } = settingsOf(state, organizationId);
  const liesHere = new Set(state.stock.where({ productId, branchId }).map(({ batchId }) => batchId));
  return state.batches
    .where({ productId })
    .sort(hereFirst(liesHere))
    .map((batch) => ({
      id: batch.id,
      batchNumber: batch.batchNumber,
      expiryDate: batch.expiryDate,
      status: expiryStatus(batch, today, nearExpiryDays),
    }));
}

/** What some units of a batch sell for and have cost; the cost is null when nobody knows it. */
export function worthOfUnits(product: Product, { packId, mrp, cost }: Batch, units: number) {
  const worth = (packPaise: Paise) => priceOfUnits(units, packPaise, unitsIn(product, packId));
  // 11.67 rupees times 100 has to be 1167 paise, and no trifle less.
  const exactPaise = (rupees: Rupees): Paise => Number((rupees * 100).toFixed(6));
  return { atMrp: worth(toPaise(mrp)), atCost: cost === null ? null : worth(exactPaise(cost)) };
}

/** What some units of a batch would cost now; null when nobody knows it. */
export function costOfUnits({ products }: State, batch: Batch | undefined, units: number): Paise | null {
  const product = products.get(batch?.productId ?? '');
  return batch && product ? worthOfUnits(product, batch, units).atCost : null;
}

/** What is printed on a pack, and what it was bought and is sold for, as far as that is known. */
type PrintedBatch = Pick<Batch, 'batchNumber' | 'expiryDate' | 'packId' | 'mrp'> &
  Partial<Pick<Batch, 'sellPrice' | 'cost'>>;

/**
 * The product's batch with this number and expiry date, made when there is none yet. A newer selling price or
 * cost takes the place of the old one; with another MRP all of the batch is written anew.
 */
export function findOrAddBatch(state: State, product: Product, printed: PrintedBatch): Batch {
  const { sellPrice = null, cost = null, expiryDate, packId, mrp } = printed;
  const known = findBatch(state, product, printed);
  if (known && hasSameMrp(product, known, printed)) {
    return state.batches.put(withNewerPrices(product, known, { packId, sellPrice, cost }));
  }
  const batchNumber = printed.batchNumber.trim();
  return state.batches.put({
    id: known?.id ?? randomUUID(),
    productId: product.id,
    batchNumber,
    expiryDate,
    packId,
    mrp,
    sellPrice,
    cost,
  });
}

/** A batch after more of it was bought, with the prices for the pack that came. */
export function withNewerPrices(
  product: Product,
  batch: Batch,
  { packId, sellPrice, cost }: Pick<Batch, 'packId' | 'sellPrice' | 'cost'>,
): Batch {
  return {
    ...batch,
    sellPrice: sellPrice === null ? batch.sellPrice : priceOf(product, batch.packId, sellPrice, packId),
    // What came free doesn't say what the rest had cost.
    cost: cost ? (cost * unitsIn(product, batch.packId)) / unitsIn(product, packId) : batch.cost,
  };
}

/**
 * The product's batch with this number and expiry date; undefined when there is none yet. Makers use numbers
 * again after years, but one batch has one MRP: while some of it is in stock, another one is refused as a mistake.
 */
export function findBatch(state: State, product: Product, printed: PrintedBatch): Batch | undefined {
  const { expiryDate, packId, mrp } = printed;
  const batchNumber = printed.batchNumber.trim().toUpperCase();
  if (!isBatchNumber(batchNumber)) {
    refuse('batch.number_invalid', { field: 'batchNumber', values: { numberMaxLength: LONGEST_NUMBER } });
  }
  if (!isIsoDate(expiryDate)) {
    refuse('validation_failed', { field: 'expiryDate', detail: fieldMessage('enterTheExpiryAsOnThe') });
  }
  if (!isAmount(mrp) || mrp <= 0) refuse('batch.mrp_invalid', { field: 'mrp' });
  if (!activePacks(product).some(({ id }) => id === packId))
    refuse('batch.mrp_pack_invalid', { field: 'mrpPackId' });

  const known = state.batches
    .where({ productId: product.id, expiryDate })
    .find((batch) => batch.batchNumber.toUpperCase() === batchNumber);
  if (known && !hasSameMrp(product, known, printed) && isInStock(state, known.id)) {
    const values = { number: known.batchNumber, mrp: formatInr(known.mrp, { symbol: false }) };
    refuse('batch.mrp_mismatch', { field: 'mrp', values });
  }
  return known;
}

type NamedBatch = Pick<Batch, 'productId' | 'batchNumber' | 'expiryDate'>;

/** Whether two lines name the same batch, however somebody wrote its number. */
export function isSameBatch(one: NamedBatch, other: NamedBatch): boolean {
  return (
    one.productId === other.productId &&
    one.batchNumber.toUpperCase() === other.batchNumber.toUpperCase() &&
    one.expiryDate === other.expiryDate
  );
}

/** Whether some of a batch lies in any branch, or is on its way to one. */
export function isInStock({ stock, transfers }: State, batchId: string): boolean {
  return (
    stock.where({ batchId }).length > 0 ||
    transfers
      .where({ status: 'InTransit' })
      .some(({ lines }) => lines.some((line) => line.batchId === batchId))
  );
}

/**
 * Whether two batches have the same MRP. One may be priced by the strip and the other by the box: then one unit costs
 * the same, to the paisa of the smaller pack.
 */
function hasSameMrp(product: Product, ...batches: [PrintedBatch, PrintedBatch]): boolean {
  const [smallest] = batches
    .map(({ packId }) => packId)
    .sort((a, b) => unitsIn(product, a) - unitsIn(product, b));
  const [one, other] = batches.map(({ mrp, packId }) => priceOf(product, smallest ?? '', mrp, packId));
  return one === other;
}

/** What a pack costs, by the price of another one. */
function priceOf(product: Product, packId: string, price: number, ofPackId: string): number {
  return toRupees(priceOfUnits(unitsIn(product, packId), toPaise(price), unitsIn(product, ofPackId)));
}
