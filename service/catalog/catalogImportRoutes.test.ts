/*
 * Sends product lists through the HTTP route of a test pharmacy, and looks at both the answer and
 * the stored products. Rows follow the column order of HEADER; send joins them into a CSV and
 * posts it as the owner, and faultsOf shortens the faults to line and column. Each test opens and
 * closes a pharmacy of its own, while the requests within a test build on one another, so their
 * order matters.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';

import type { CatalogImportRequest, CatalogImportResult } from '@/features/catalog/imports/catalogImport';
import { autoMap, buildImportCsv, readSupplierFile } from '@/features/catalog/imports/importColumns';

import { openTestPharmacy } from '../testPharmacy';

let pharmacy: Awaited<ReturnType<typeof openTestPharmacy>>;
beforeEach(async () => {
  pharmacy = await openTestPharmacy();
});
afterEach(() => pharmacy.close());

/**
 * Rows are matched to these nine columns by position, so an empty cell still needs its comma.
 */
const HEADER =
  'product_name,manufacturer,hsn_code,schedule,base_unit,pack_name,units_per_pack,default_pack,barcode';
const STRIP = "Nirvaq 250 Tab,Oshvira,30049099,None,Tablet,10's,10,,12345670";
/**
 * Differs from STRIP in the case of name, maker and unit, and leaves the schedule empty, yet has
 * to join the same product as a second pack.
 */
const LARGE_STRIP = "NIRVAQ 250 TAB,oshvira,30049099,,tablet,15's,15,yes,";
const CAPSULE = 'Velmora 40 Cap,Zorvita,30049099,h,Capsule,1x10,10,,';

async function send(
  rows: string[],
  options: Partial<CatalogImportRequest & { dryRun: boolean }> = {},
  language = 'en',
) {
  const csv = [HEADER, ...rows, ''].join('\r\n');
  // The options come last so that a test can replace any field, even the csv built from the rows.
  const body = { fileName: 'list.csv', sourceDescription: 'Sahyog', csv, dryRun: false, ...options };
  const question = { as: 'owner', body, headers: { 'accept-language': language } };
  return (await pharmacy.ask('POST', '/catalog/imports', question)).body as CatalogImportResult;
}

const productsBefore = () => pharmacy.state.products.all().length;
const faultsOf = ({ errors }: CatalogImportResult) => errors.map(({ line, column }) => `${line} ${column}`);

it('checks as it imports: rows of one name make one product, and a check leaves nothing behind', async () => {
  const before = productsBefore();
  const rows = [STRIP, LARGE_STRIP, CAPSULE];
  // STRIP and LARGE_STRIP become one product with two packs, and CAPSULE a second product with
  // one: 3 rows, 2 products, 3 packs. Of the two makers, Oshvira is known already, so Zorvita is
  // the one created.
  const counts = {
    rowCount: 3,
    productsCreated: 2,
    withoutPrescription: 1,
    packsCreated: 3,
    barcodesCreated: 1,
    manufacturersCreated: 1,
    errors: [],
  };
  const options = { createManufacturers: true };
  // The dry run has to foretell the same counts as the real import that follows; they differ in
  // imported alone.
  expect(await send(rows, { ...options, dryRun: true })).toMatchObject({ ...counts, imported: false });
  expect(productsBefore()).toBe(before);
  expect(await send(rows, options)).toMatchObject({ ...counts, imported: true });

  const [tablet] = pharmacy.state.products.where({ name: 'Nirvaq 250 Tab' });
  // The default goes to the pack whose row says yes, although the other one comes first in the
  // list.
  expect(tablet?.packs.map(({ name, isDefault }) => [name, isDefault])).toEqual([
    ["10's", false],
    ["15's", true],
  ]);
  expect(pharmacy.state.products.where({ name: 'Velmora 40 Cap' })).toMatchObject([
    { schedule: 'ScheduleH', requiresPrescription: true, manufacturerName: 'Zorvita', source: 'Import' },
  ]);
  const { body: history } = await pharmacy.ask('GET', '/catalog/imports', { as: 'owner' });
  // Two imports are on record from the start. The real one makes three, and the dry run adds none.
  expect(history).toHaveLength(3);
  expect(history[0]).toMatchObject({ fileName: 'list.csv', productsCreated: 2 });

  // The same list again: without fillBlanks a known name is a fault on each row, while with it the
  // rows are accepted and change nothing.
  const again = await send(rows, { dryRun: true });
  expect(faultsOf(again)).toEqual(['2 product_name', '3 product_name', '4 product_name']);
  const filling = await send(rows, { dryRun: true, fillBlanks: true });
  expect(filling).toMatchObject({ productsFilled: 0, errors: [] });
  expect(filling.rows?.map(({ action }) => action)).toEqual(['Unchanged', 'Unchanged', 'Unchanged']);
});

it('finds every fault of a list at once, and then saves none of it', async () => {
  const before = productsBefore();
  const result = await send([
    STRIP,
    CAPSULE,
    '"Kesha Care, large",Oshvira,30051111,None,CRT,Large,,,',
    "Alvira 0.5 Tab,Oshvira,30049099,,Tablet,10's,10,,8.90451E+12",
    "Nirvaq 250 Tab,Oshvira,30049099,H,Capsule,10's,12,,",
  ]);
  expect(result).toMatchObject({ imported: false, rowCount: 5 });
  // One row can have several faults, and they come in the order of lines and then of columns.
  expect(faultsOf(result)).toEqual([
    '3 manufacturer',
    '4 hsn_code',
    '4 base_unit',
    '4 units_per_pack',
    '5 schedule',
    '5 barcode',
    '6 schedule',
    '6 base_unit',
    '6 units_per_pack',
  ]);
  expect(productsBefore()).toBe(before);
});

it("names columns, units and schedules in the reader's language", async () => {
  // The second row contradicts the first in schedule and unit and has no pack, which gives three
  // sentences with names to translate.
  const rows = [STRIP, 'Nirvaq 250 Tab,,,X,Capsule,,,,'];
  // Both calls send a faulty list, so nothing is saved and the second language meets the same
  // catalogue as the first.
  const saidIn = async (language: string) =>
    (await send(rows, { createManufacturers: true }, language)).errors.map(({ message }) => message);
  expect(await saidIn('en')).toEqual([
    'Another row of this product says "Not scheduled".',
    'Nirvaq 250 Tab is counted in tablets.',
    'Pack is required.',
  ]);
  // The app knows the sentences by their English words.
  expect(await saidIn('hi')).toEqual([
    'Another row of this product says "शेड्यूल में नहीं".',
    'Nirvaq 250 Tab is counted in टैबलेट.',
    'पैक is required.',
  ]);
});

it('fills in only what is empty on a product that is there already', async () => {
  const [zinc] = pharmacy.state.products.where({ name: 'Zinc Sulphate 20 mg Tablets' });
  // Takes name and maker from the stored product so that the row matches it. Schedule X and the
  // default pack are there to be ignored, since the product has both already.
  const row = `${zinc?.name},${zinc?.manufacturerName},30049099,X,Tablet,Strip of 30,30,yes,`;
  expect(await send([row], { fillBlanks: true })).toMatchObject({
    imported: true,
    productsCreated: 0,
    productsFilled: 1,
    packsCreated: 1,
    rows: [{ action: 'Filled', fieldsFilled: 1 }],
  });
  // One field was empty, the HSN code. The new pack is added behind the two present ones without
  // becoming the default, and the version rises by one.
  expect(pharmacy.state.products.get(zinc?.id ?? '')).toMatchObject({
    version: (zinc?.version ?? 0) + 1,
    hsnCode: '30049099',
    manufacturerName: zinc?.manufacturerName,
    schedule: zinc?.schedule,
    packs: [{ isDefault: true }, {}, { name: 'Strip of 30', isDefault: false }],
  });
});

it("never takes one maker's medicine for another's, nor a pack of the same size for a new one", async () => {
  // The two rows share a name apart from case, but differ in maker. Their packs, 10's and 1x10,
  // are of the same size.
  const ours = "Parazol 500 Tab,Oshvira,30049099,None,TAB,10's,,,12345670";
  const theirs = 'PARAZOL 500 TAB,Pranjeya,3004,OTC,TAB,1x10,,,50123452';
  // Makers may be created here, so the fault is the second maker for one name and not that
  // Pranjeya is unknown.
  expect(faultsOf(await send([ours, theirs], { createManufacturers: true }))).toEqual(['3 manufacturer']);
  await send([ours]);
  const filling = { fillBlanks: true };
  expect((await send([theirs], filling)).errors).toMatchObject([
    { column: 'manufacturer', message: 'Parazol 500 Tab is in the catalog with "Oshvira".' },
  ]);
  // With the right maker, 9018 still contradicts the stored 30049099. The shorter 3004 in the next
  // request is accepted, as it is the beginning of that code.
  expect(faultsOf(await send([theirs.replace('Pranjeya,3004', 'oshvira,9018')], filling))).toEqual([
    '2 hsn_code',
  ]);

  // 1x10 is recognised as the 10's that is there, so the row adds a barcode to that pack and no
  // pack of its own.
  const again = await send([theirs.replace('Pranjeya', 'OSHVIRA')], filling);
  expect(again).toMatchObject({ imported: true, packsCreated: 0, barcodesCreated: 1 });
  const [product] = pharmacy.state.products.where({ name: 'Parazol 500 Tab' });
  const packId = product?.packs[0]?.id;
  expect(product?.barcodes).toMatchObject([{ packId }, { code: '50123452', packId }]);

  // Somebody has made the other one by hand, under the same name.
  const other = { ...product!, id: 'other', manufacturerName: 'Pranjeya', barcodes: [] };
  // Now two products have one name, and the maker has to decide. The copy starts without barcodes,
  // so the one found on it afterwards must come from the import.
  pharmacy.state.products.put(other);
  expect(await send([theirs.replace('50123452', '96385074')], filling)).toMatchObject({ imported: true });
  expect(pharmacy.state.products.get('other')?.barcodes).toMatchObject([{ code: '96385074' }]);
});

// The columns are the name, the unit cell, the pack cell, and the base unit and pack size expected
// from them. A weight or volume is not a count: a 100ml syrup is 1 bottle, unless the list itself
// counts in millilitres, which makes it 100. Where the unit says little, as PCS does, the name or
// the pack settles it.
it.each([
  ['Nirvaq 250', 'Tablets', '1*10', 'Tablet', 10],
  ['Nirvaq 250 TAB', 'PCS', "15's", 'Tablet', 15],
  ['Nirvaq 250mg Tab.', 'STRIP', '10T', 'Tablet', 10],
  ['Velmora 40', 'Caps', '10', 'Capsule', 10],
  ['Velmora 40 Cap', 'PCS', '15’s', 'Capsule', 15],
  ['Kesha Syrup', '', '100ml', 'Bottle', 1],
  ['Kesha', 'NOS', '60 ML', 'Bottle', 1],
  ['Velmora', 'PCS', '15gm', 'Tube', 1],
  ['Kesha ORS', 'PKT', '21.8 gm', 'Piece', 1],
  ['Kesha Soap', 'NOS', '75gm', 'Piece', 1],
  ['Velmora 1 g', 'Inj', '1 vial', 'Vial', 1],
  ['Velmora Inj', '', '5 AMP', 'Ampoule', 5],
  ['Velmora Inj', '', '2ML AMP', 'Ampoule', 1],
  ['Velmora 500', 'VIAL', '500mg vial', 'Vial', 1],
  ['Kesha Drops', 'PCS', '1x10ml', 'Bottle', 1],
  ['Kesha Lotion', 'BTL', '1', 'Bottle', 1],
  ['Thermometer', 'NOS', '1 PC', 'Piece', 1],
  ['Thermometer', '', '1 PC', 'Piece', 1],
  ['Kesha Syrup', 'Millilitre', '100ml', 'Millilitre', 100],
])('reads %s in "%s", "%s" as a shop means it', async (name, unit, pack, baseUnit, unitsPerPack) => {
  // The units cell stays empty, so the size has to come from the pack cell. The HSN code with
  // spaces and the "Sch. H" check that such spellings are tidied too.
  const { errors } = await send([`${name},,3004 90 99,Sch. H,${unit},${pack},,,`]);
  expect(errors).toEqual([]);
  expect(pharmacy.state.products.where({ source: 'Import', name }).at(-1)).toMatchObject({
    baseUnit,
    hsnCode: '30049099',
    schedule: 'ScheduleH',
    packs: [{ name: pack, unitsPerPack }],
  });
});

it('names packs as bills write them, unless a bill brought them', async () => {
  // The columns are the name, the pack as the list writes it, the pack name expected, and the
  // units in it.
  const rows = [
    ['Nirvaq 1 Tab', '1*15', 'Strip of 15', 15],
    ['Nirvaq 2 Tab', "10'S", 'Strip of 10', 10],
    ['Nirvaq 3 Cap', '10X10', 'Box of 10 strips', 100],
    ['Nirvaq 4 Tab', 'Strip', 'Strip', 10],
    ['Nirvaq 5 Tab', '1*1', 'Tablet', 1],
    ['Nirvaq Syrup', '1*100ML', 'Bottle of 100 ml', 1],
    ['Nirvaq Cream', '15 gm tube', 'Tube of 15 g', 1],
    ['Nirvaq Inj', '500mg vial', 'Vial of 500 mg', 1],
    ['Nirvaq 1g Inj', '1 VIAL', 'Vial', 1],
    ['Nirvaq SF Syrup', '60ml SF', '60ml SF', 1],
    ['Nirvaq Soap', "1's", 'Piece', 1],
    ['Nirvaq ORS Sachet', "20's", 'Pack of 20', 20],
  ] as const;
  // The word Strip bears no number, so that row alone gives its units in a cell of their own.
  const lines = rows.map(
    ([name, pack, , units]) => `${name},,,H,PCS,${pack},${pack === 'Strip' ? units : ''},,`,
  );
  // These requests carry fillBlanks, even if it is false, and their packs are renamed. The last
  // request of this test leaves it out, and its pack keeps the name 1x10.
  expect((await send(lines, { fillBlanks: false })).errors).toEqual([]);
  for (const [name, pack, packName, unitsPerPack] of rows) {
    const [product] = pharmacy.state.products.where({ name });
    // What a list names by the box is priced and sold by the strip.
    const strip = { name: 'Strip of 10', unitsPerPack: 10, isDefault: true };
    const named = { name: packName, unitsPerPack };
    // 10X10 is 100 units, which makes two packs: the box, and the strip of 10 as the default.
    expect(product?.packs).toMatchObject(unitsPerPack === 100 ? [strip, named] : [named]);
    // Loose sale needs a pack of more than one unit and a tablet or capsule: the 20 sachets don't
    // get it, nor does the tablet packed singly.
    expect(product?.allowLooseSale).toBe(unitsPerPack > 1 && /Tab|Cap/.test(name));
    // The other spelling is the same pack.
    const again = await send([`${name},,,,,${pack},${pack === 'Strip' ? unitsPerPack : ''},,`], {
      fillBlanks: true,
    });
    expect(again).toMatchObject({ errors: [], packsCreated: 0 });
  }
  // A plain import, to contrast with the renamed packs above.
  await send(['Velmora 40 Cap,,,H,Capsule,1x10,10,,']);
  expect(pharmacy.state.products.where({ name: 'Velmora 40 Cap' })).toMatchObject([
    { packs: [{ name: '1x10' }] },
  ]);
});

it('knows from the law, or from its code, how a product is sold that the list says nothing of', async () => {
  const rows = [
    "ALPRAX 0.5 TAB,,30049099,,TAB,10's,10,,",
    "Tramadol 50 Cap,,30049099,None,CAP,10's,10,,",
    'Kesha Toothpaste,,33061010,,TUBE,100gm,,,',
    "Nirvaq 250 Tab,,30049099,,TAB,10's,10,,",
  ];
  const { errors, warnings } = await send(rows, { dryRun: true });
  expect(errors).toMatchObject([{ line: 5, column: 'schedule' }]);
  expect(warnings).toMatchObject([{ line: 3, message: expect.stringContaining('Schedule H1') }]);
  // Leaves out the faulty fourth row, as it would keep the other three from being saved.
  await send(rows.slice(0, 3));
  const scheduleOf = (name: string) => pharmacy.state.products.where({ name })[0]?.schedule;
  // The empty cell and the mistaken None both end as Schedule H1, while the toothpaste gets its
  // answer from its HSN code.
  expect(scheduleOf('ALPRAX 0.5 TAB')).toBe('ScheduleH1');
  expect(scheduleOf('Tramadol 50 Cap')).toBe('ScheduleH1');
  expect(scheduleOf('Kesha Toothpaste')).toBe('NotScheduled');

  // A later list says what is in a brand.
  await send([LARGE_STRIP.replace(',,tablet', ',None,tablet')]);
  // This list has three columns of its own instead of HEADER. The stored product says None, yet
  // the alprazolam in its composition raises it to Schedule H1, although filling blanks otherwise
  // leaves a given schedule alone.
  const composed = `product_name,composition,pack_name\nNIRVAQ 250 TAB,Alprazolam 0.25 mg,15's`;
  const completed = await send([], { csv: composed, fillBlanks: true });
  expect(completed.warnings).toMatchObject([{ message: expect.stringContaining('Schedule H1') }]);
  expect(scheduleOf('NIRVAQ 250 TAB')).toBe('ScheduleH1');
});

it('asks no more than ten things about a list as old software writes it', async () => {
  // The file is not UTF-8, so its bytes are decoded as windows-1252 before the columns are read.
  const file = readFileSync(join(__dirname, '..', 'imports', 'old-software.csv'));
  const table = readSupplierFile(new TextDecoder('windows-1252').decode(file));
  if ('error' in table) throw new Error(table.error);
  expect(table.rows).toHaveLength(400);
  // Maps the columns by their headers and builds the CSV with the app's own functions, so this
  // covers the way from a supplier's file to the route.
  const { csv } = buildImportCsv(table, autoMap(table.headers));
  // Empties the catalogue first, so that no row is at fault for a name that is there already.
  pharmacy.state.products.all().forEach(({ id }) => pharmacy.state.products.remove(id));

  const { errors } = await send([], { csv, createManufacturers: true, dryRun: true });
  // Counts the faults by column, so a change in the rules shows which column asks more or less
  // than before.
  const asked = new Map<string, number>();
  errors.forEach(({ column = '' }) => asked.set(`${column}`, (asked.get(`${column}`) ?? 0) + 1));
  expect(Object.fromEntries(asked)).toEqual({
    // Hindi that is lost, and two makers' tablets of one name.
    product_name: 2,
    manufacturer: 1,
    // Codes that the tax master lacks, and a number that a spreadsheet has rounded.
    hsn_code: 2,
    barcode: 1,
    // Empty cells of medicines that no list of the law names, and a schedule that says nothing of the sale.
    schedule: 25,
  });
});
