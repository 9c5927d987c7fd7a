/*
 * Checks booking, returning and batch recognition by calling the stock functions directly, without
 * going through routes. Every test gets a newly opened pharmacy with showcase data, so the
 * quantities it expects are those of an untouched shop. The helpers turn product names into stock
 * lines and sums, and the tests then read the state back or look at the messages in `told`.
 */
import { findOrAddBatch } from './batch';
import { bookStock, type StockLine } from './bookStock';
import { placeToReturnTo } from './location';
import { SHOWCASE } from '../demo/showcase';
import { openTestPharmacy } from '../testPharmacy';

let pharmacy: Awaited<ReturnType<typeof openTestPharmacy>>;
beforeEach(async () => {
  pharmacy = await openTestPharmacy();
});
afterEach(() => pharmacy.close());

function productNamed(name: string) {
  const [product] = pharmacy.state.products.where({ name });
  if (!product) throw new Error(`There is no ${name}`);
  return product;
}

describe('booking stock', () => {
  // Takes the first batch found for the product. Without one the batch id is empty and the test
  // fails at the booking instead of here.
  const lineOf = (name: string, units: number, locationId = 'kothrud-shop'): StockLine => {
    const [batch] = pharmacy.state.batches.where({ productId: productNamed(name).id });
    return { batchId: batch?.id ?? '', locationId, units };
  };
  // Sums over all batches of the product at that place, not just the one that `lineOf` picks.
  const unitsAt = (locationId: string, name: string) =>
    pharmacy.state.stock
      .where({ locationId, productId: productNamed(name).id })
      .reduce((sum, { quantity }) => sum + quantity, 0);
  const book = (...lines: StockLine[]) => bookStock(pharmacy.service, lines);

  it('moves units between places and tells each branch which products changed', async () => {
    // The three lines cancel out: 4 units leave the shop floor, and 1.5 + 2.5 arrive elsewhere.
    book(
      lineOf(SHOWCASE.short, -4),
      lineOf(SHOWCASE.short, 1.5, 'kothrud-room'),
      lineOf(SHOWCASE.short, 2.5, 'baner-shop'),
    );
    expect([unitsAt('kothrud-shop', SHOWCASE.short), unitsAt('kothrud-room', SHOWCASE.short)]).toEqual([
      0, 1.5,
    ]);
    await pharmacy.service.save();
    const payload = { productIds: [productNamed(SHOWCASE.short).id] };
    // Two places in Kothrud changed, yet that branch is told once, and the product is listed once.
    expect(pharmacy.told).toEqual([
      { type: 'stock.changed', branchId: 'kothrud', payload },
      { type: 'stock.changed', branchId: 'baner', payload },
    ]);
  });

  it('books nothing when any line takes too much, and names each shortage', () => {
    // The first and last of these lines take from the same batch. Either would fit into the 4
    // units there, but together they need 5.
    const lines = [lineOf(SHOWCASE.short, -3), lineOf(SHOWCASE.everyday, -10), lineOf(SHOWCASE.short, -2)];
    expect(() => book(...lines, lineOf(SHOWCASE.lastStrip, -11))).toThrow(
      new RegExp(
        `^Only 4 of ${SHOWCASE.short} batch \\w+ is at Shop floor; 5 needed.\nOnly 10 of ${SHOWCASE.lastStrip} .* 11 needed.$`,
      ),
    );
    // This line alone could have been booked, so an unchanged 1200 shows that the whole call was
    // dropped.
    expect(unitsAt('kothrud-shop', SHOWCASE.everyday)).toBe(1200);
    expect(pharmacy.told).toEqual([]);
  });

  it('puts nothing down at a place that is no longer used', () => {
    pharmacy.state.locations.change('kothrud-room', { isActive: false });
    expect(() => book(lineOf(SHOWCASE.short, 1, 'kothrud-room'))).toThrow(
      'Location Store room is deactivated',
    );
    expect(placeToReturnTo(pharmacy.state, 'kothrud-room').id).toBe('kothrud-shop');
  });
});

it('knows a batch again by number and expiry, and refuses another MRP for it', () => {
  const { state } = pharmacy;
  const product = productNamed(SHOWCASE.everyday);
  const [known] = state.batches.where({ productId: product.id });
  if (!known) throw new Error('There is no batch');
  const find = (changes: Partial<typeof known>) => findOrAddBatch(state, product, { ...known, ...changes });

  // Case and surrounding spaces don't make another batch. The new cost replaces the old one, while
  // a null sell price leaves the known one.
  expect(find({ batchNumber: ` ${known.batchNumber.toLowerCase()}`, cost: 14.25, sellPrice: null })).toEqual({
    ...known,
    cost: 14.25,
  });
  expect(() => find({ mrp: known.mrp + 1 })).toThrow('is already recorded with MRP');

  // Bought by the strip, and now by the box.
  const [strip, box] = product.packs;
  if (!strip || !box) throw new Error('There is only one pack');
  const strips = box.unitsPerPack / strip.unitsPerPack;
  expect(() => find({ packId: box.id })).toThrow('is already recorded with MRP');
  // MRP and cost are given per box here and come back per strip: 14 × strips for a box is stored
  // as 14.
  expect(find({ packId: box.id, mrp: known.mrp * strips, cost: 14 * strips })).toEqual({
    ...known,
    cost: 14,
  });
  // Relies on the call before it: a cost of 0 doesn't overwrite the 14 recorded there.
  expect(find({ cost: 0 }).cost).toBe(14);
  expect(find({ expiryDate: '2030-01-31', mrp: 50 }).id).not.toBe(known.id);
  expect(() => find({ batchNumber: 'AB 12' })).toThrow('Batch number: 1–30 letters');
});
