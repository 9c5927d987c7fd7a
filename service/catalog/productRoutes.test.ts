/*
 * Drives the catalogue through its HTTP routes against a test pharmacy that is opened before each
 * test and closed after it. Requests go out as the manager of one branch unless a test names the
 * cashier, and products of the demo serve where a test needs something that already exists. Many
 * tests are a chain: an answer supplies the id, version or pack for the next request, so their
 * steps can't be reordered. The state is read directly to find ids, or values that an answer
 * leaves out.
 */
import Database from 'libsql';
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { setImmediate as nextRequest } from 'node:timers/promises';

import type { Product, ProductInput } from '@/features/catalog/products/product';

import { SHOWCASE } from '../demo/showcase';
import { openTestPharmacy } from '../testPharmacy';

let pharmacy: Awaited<ReturnType<typeof openTestPharmacy>>;
beforeEach(async () => {
  pharmacy = await openTestPharmacy();
});
afterEach(() => pharmacy.close());

/**
 * The spaces around the name, the lower case of the shelf code and the discount of 0 matter: the
 * first test expects them back as 'Nirvaq 250 mg Tablets', 'AA1' and null.
 */
const NIRVAQ: ProductInput = {
  name: ' Nirvaq 250 mg Tablets ',
  genericName: null,
  composition: null,
  dosageForm: 'Tablet',
  manufacturerId: 'oshvira',
  hsnCode: '30049099',
  schedule: 'NotScheduled',
  requiresPrescription: false,
  isNarcotic: false,
  allowLooseSale: true,
  storage: 'Ambient',
  notes: null,
  shelfCode: 'aa1',
  defaultDiscountPercent: 0,
};

const STRIP = { name: 'Strip of 10', unitsPerPack: 10 };

const ask = (method: 'GET' | 'POST' | 'PUT', path: string, body?: object, as = 'manager') =>
  pharmacy.ask(method, `/catalog/${path}`, { as, branch: 'kothrud', body });

const add = (product: Partial<ProductInput> = {}, firstPack = STRIP) =>
  ask('POST', 'products', { product: { ...NIRVAQ, ...product }, baseUnit: 'Tablet', firstPack });

/** A product of the demo as the app reads it. */
async function read(name: string): Promise<Product> {
  // The state gives the id alone. The product comes from the route, so it has the computed fields,
  // such as packName, that the record lacks.
  const [product] = pharmacy.state.products.where({ name });
  return (await ask('GET', `products/${product?.id}`)).body;
}

it('adds a medicine that can be found, billed and edited', async () => {
  const { body: added } = await add();
  expect(added).toMatchObject({
    name: 'Nirvaq 250 mg Tablets',
    manufacturerName: 'Oshvira',
    hsnDescription: 'Other medicaments, packed for retail sale',
    shelfCode: 'AA1',
    defaultDiscountPercent: null,
    incomplete: false,
    packs: [{ ...STRIP, isDefault: true, isActive: true }],
  });
  const edit = { product: { ...NIRVAQ, name: 'Nirvaq 250' }, version: added.version };
  expect((await ask('PUT', `products/${added.id}`, edit)).body).toMatchObject({ name: 'Nirvaq 250' });
  // Still carries the version from before the first edit, which that edit has used up, so it must
  // be refused. The search below then finds the name of the first edit, which shows that the
  // refused one left nothing behind.
  const late = { ...edit, product: NIRVAQ };
  expect((await ask('PUT', `products/${added.id}`, late)).body.code).toBe('concurrency_conflict');
  expect((await ask('GET', 'products?search=nirvaq')).body.items).toMatchObject([{ name: 'Nirvaq 250' }]);
});

// Each row changes one field and leaves the rest of NIRVAQ as it is. ScheduleH is refused because
// NIRVAQ asks for no prescription.
it.each<[string, string, Partial<ProductInput>]>([
  ['product.name_required', 'product.name', { name: ' ' }],
  ['product.hsn_unknown', 'product.hsnCode', { hsnCode: '12345678' }],
  ['product.shelf_code_invalid', 'product.shelfCode', { shelfCode: 'A_1' }],
  ['product.prescription_required_for_schedule', 'product.requiresPrescription', { schedule: 'ScheduleH' }],
  ['manufacturer.inactive', 'product.manufacturerId', { manufacturerId: 'tejunova' }],
  ['product.default_discount_invalid', 'product.defaultDiscountPercent', { defaultDiscountPercent: 5.125 }],
])('refuses a product with %s and names the field %s', async (code, field, change) => {
  const { body } = await add(change);
  // Compares all keys of errors, so a second field named by mistake would fail the test as well.
  expect([body.code, Object.keys(body.errors)]).toEqual([code, [field]]);
});

it('sells a new medicine as strictly as the law asks, until somebody says otherwise', async () => {
  // NIRVAQ says NotScheduled and no prescription, yet the name alone raises both for a new
  // product.
  const { body: added } = await add({ name: 'ALPRAX 0.5' });
  expect(added).toMatchObject({ schedule: 'ScheduleH1', requiresPrescription: true, isNarcotic: false });
  const product = { ...NIRVAQ, schedule: 'ScheduleH', requiresPrescription: true };
  const { body: edited } = await ask('PUT', `products/${added.id}`, { product, version: added.version });
  expect(edited.schedule).toBe('ScheduleH');
  // Its substance is filled in later.
  const named = {
    ...product,
    genericName: 'Alprazolam',
    schedule: 'NotScheduled',
    requiresPrescription: false,
  };
  // This one starts with a name that doesn't give away its substance. When an edit adds the
  // generic name, the strict values win over the NotScheduled and false that came in the same
  // request.
  const { body: brand } = await add();
  const { body: filledIn } = await ask('PUT', `products/${brand.id}`, {
    product: named,
    version: brand.version,
  });
  expect(filledIn).toMatchObject({ schedule: 'ScheduleH1', requiresPrescription: true });
  expect((await add({ name: 'Morphine Sulphate 10 mg' })).body).toMatchObject({
    schedule: 'NotScheduled',
    requiresPrescription: true,
    isNarcotic: true,
  });
});

it('lets an old product keep a maker who gets no new ones', async () => {
  // The demo already has a product of this maker, whom a new product may not name: the table above
  // expects manufacturer.inactive for it. The edit passes because the maker stays the same.
  const old = pharmacy.state.products.find(({ manufacturerId }) => manufacturerId === 'tejunova');
  const product = { ...NIRVAQ, manufacturerId: 'tejunova' };
  const { body } = await ask('PUT', `products/${old?.id}`, { product, version: old?.version });
  expect(body.manufacturerName).toBe('Tejunova');
});

it('keeps barcodes with their packs: a new name shows, and what is retired is free for others', async () => {
  const { body: nirvaq } = await add();
  const [strip] = nirvaq.packs;
  const of = (rest: string) => `products/${nirvaq.id}/${rest}`;
  // The last digit is the check digit: weighed 3, 1, 3 and so on, the first seven give 3 + 2 + 9 +
  // 4 + 15 + 6 + 21 = 60, already a multiple of ten, so it is 0. The body names no pack; the code
  // lands on the strip.
  const code = { code: '12345670', kind: 'Gtin' };
  expect((await ask('POST', of('packs'), { name: 'strip of 10', unitsPerPack: 5 })).body.code).toBe(
    'product.pack_name_taken',
  );
  expect((await ask('POST', of('packs'), { name: 'Box', unitsPerPack: 0 })).body.errors).toHaveProperty(
    'unitsPerPack',
  );
  expect((await ask('GET', 'barcodes/12345670')).body.detail).toBe(
    'No product has barcode 12345670. Search by name, or add the barcode to the product.',
  );

  await ask('POST', of('barcodes'), code);
  expect((await ask('POST', of('barcodes'), code)).body.code).toBe('barcode.duplicate');
  const renamed = await ask('PUT', of(`packs/${strip.id}`), { name: 'Blister of 10' });
  expect(renamed.body.barcodes).toMatchObject([{ code: '12345670', packName: 'Blister of 10' }]);
  expect((await ask('GET', 'barcodes/12345670')).body.productId).toBe(nirvaq.id);

  const paracetamol = await read(SHOWCASE.everyday);
  const takeOver = () => ask('POST', `products/${paracetamol.id}/barcodes`, code);
  expect((await takeOver()).body.code).toBe('barcode.taken');
  // The strip is still the default pack, so it can't go. Box has to be added and made the default
  // first; then the retirement succeeds and takes the strip's barcode out of use with it.
  expect((await ask('POST', of(`packs/${strip.id}/retire`))).body.code).toBe('product.default_pack_required');
  const { body: boxed } = await ask('POST', of('packs'), { name: 'Box', unitsPerPack: 100 });
  await ask('POST', of(`packs/${boxed.packs[1].id}/default`));
  const { body: retired } = await ask('POST', of(`packs/${strip.id}/retire`));
  expect(retired.barcodes).toMatchObject([{ isActive: false }]);
  expect((await takeOver()).body.barcodes.at(-1)).toMatchObject({ code: '12345670', isActive: true });
});

it('finds a code of 12 digits also with the zero that scanners put before it', async () => {
  const { id } = await read(SHOWCASE.everyday);
  // A code of 12 digits and the same code with a 0 in front are one GTIN, so the longer form finds
  // the product and can't be added beside the shorter one.
  await ask('POST', `products/${id}/barcodes`, { code: '036000291452', kind: 'Gtin' });
  expect((await ask('GET', 'barcodes/0036000291452')).body.productId).toBe(id);
  const again = { code: '0036000291452', kind: 'Gtin' };
  expect((await ask('POST', `products/${id}/barcodes`, again)).body.code).toBe('barcode.duplicate');
});

// 12345678 has a right length, but its first seven digits call for a check digit of 0, not 8.
// 123456789 has nine digits, and a GTIN has 8, 12, 13 or 14.
it.each([
  ['12345678', 'Gtin', 'barcode.gtin_check_digit'],
  ['123456789', 'Gtin', 'barcode.gtin_format'],
  ['A_1', 'Internal', 'barcode.internal_format'],
  ['A-1', 'Else', 'barcode.kind_invalid'],
])('refuses the code %s as %s', async (code, kind, refused) => {
  const { id } = await read(SHOWCASE.everyday);
  expect((await ask('POST', `products/${id}/barcodes`, { code, kind })).body.code).toBe(refused);
});

it('sets one thing on all chosen products, or on none', async () => {
  const [first, second] = [await read(SHOWCASE.everyday), await read(SHOWCASE.incomplete)];
  const nothing = { hsnCode: null, manufacturerId: null };
  const products = [first, second].map(({ id, version }) => ({ id, version }));
  const set = (change: object) => ask('POST', 'products/bulk', { products, ...nothing, ...change });

  expect((await set({})).body.code).toBe('validation_failed');
  expect((await set({ shelfCode: 'b 2' })).body).toEqual({ updated: 2 });
  expect((await read(SHOWCASE.everyday)).shelfCode).toBe('B 2');
  // The request still carries the versions read at the start, which setting the shelf has made
  // stale. It is refused as a whole, and the incomplete product keeps its missing HSN code.
  expect((await set({ hsnCode: '30049099' })).body.code).toBe('concurrency_conflict');
  expect((await read(SHOWCASE.incomplete)).hsnCode).toBeNull();
});

it('prints labels, and gives a pack without a barcode one number for good', async () => {
  const { id, packs } = await read(SHOWCASE.everyday);
  const print = (copies: number) =>
    ask('POST', 'labels/print/html', { items: [{ productId: id, packId: packs[1]?.id, copies }] });
  expect((await print(0)).body.errors.copies).toEqual(['How many labels must be from 1 to 480.']);

  const { body: page } = await print(25);
  expect(page.match(/<section>/g)).toHaveLength(2);
  expect(page.match(/<img /g)).toHaveLength(25);
  // A second print must reuse the number: the filter below would otherwise find two barcodes for
  // the pack, and toMatchObject wants exactly one.
  await print(1);
  const own = (await read(SHOWCASE.everyday)).barcodes.filter(({ packName }) => packName === packs[1]?.name);
  expect(own).toMatchObject([{ kind: 'Internal' }]);
  expect(page).toContain(own[0]?.code);
  expect((await ask('GET', `barcodes/${own[0]?.code}`)).body.productId).toBe(id);
});

it('prints no number that could not be saved', async () => {
  const folder = await mkdtemp(join(tmpdir(), 'tarvelo-'));
  const file = join(folder, 'pharmacy.db');
  const stored = await openTestPharmacy({ file });
  const [product] = stored.state.products.where({ name: SHOWCASE.everyday });
  const items = [{ productId: product?.id, packId: product?.packs[1]?.id, copies: 1 }];
  const asked = { as: 'manager', branch: 'kothrud', body: { items } };
  await stored.ask('GET', '/auth/me', asked);

  const other = new Database(file);
  // Holds the whole file, so the save that has to store the new number fails.
  other.exec('BEGIN EXCLUSIVE');
  jest.spyOn(console, 'error').mockImplementationOnce(() => undefined);
  const printing = stored.ask('POST', '/catalog/labels/print/html', asked);
  // Gives the request a turn of the event loop to start before save is called, which then fails on
  // the lock.
  await nextRequest();
  await expect(stored.service.save()).rejects.toThrow('locked');
  // Frees the file before the answer is read. The print still ends with 500, so no page with an
  // unsaved number goes out.
  other.exec('ROLLBACK');
  expect((await printing).status).toBe(500);
  await stored.close();
  await rm(folder, { recursive: true });
});

it('begins at a counter with what the branch sells most, and else with the first name', async () => {
  const first = async (order: string) => (await ask('GET', `products?pageSize=1${order}`)).body.items[0].name;
  expect(await first('')).toBe('Absorbent Cotton 50 g');
  expect(await first('&sortBy=sales')).toBe(SHOWCASE.twoBatches);
});

it('lists what is no longer sold first, for who asks for it', async () => {
  const first = async (query: string) => (await ask('GET', `products?pageSize=1${query}`)).body.items[0].name;
  expect(await first('&includeInactive=true')).toBe(SHOWCASE.inactive);
  expect(await first('')).not.toBe(SHOWCASE.inactive);
});

it('tells a cashier the batches of a medicine, but not what they had cost', async () => {
  const { id } = await read(SHOWCASE.everyday);
  const [known] = pharmacy.state.batches.where({ productId: id });
  // Without a cost in the record, the check below would prove nothing.
  expect(known?.cost).toBeGreaterThan(0);
  const { body: batches } = await ask('GET', `products/${id}/batches?branchId=kothrud`, undefined, 'cashier');
  // toEqual fails on a value that isn't listed here, so a cost in the answer would be caught.
  expect(batches[0]).toEqual({
    id: expect.any(String),
    batchNumber: expect.any(String),
    expiryDate: expect.any(String),
    status: 'Ok',
  });
});

it('adds a maker once, and only for who manages the catalogue', async () => {
  expect((await ask('POST', 'manufacturers', { name: 'Velmora' })).body).toMatchObject({ isActive: true });
  expect((await ask('POST', 'manufacturers', { name: 'VELMORA ' })).body.code).toBe(
    'manufacturer.name_taken',
  );
  expect((await ask('POST', 'manufacturers', { name: 'Zorvita' }, 'cashier')).status).toBe(403);
});
