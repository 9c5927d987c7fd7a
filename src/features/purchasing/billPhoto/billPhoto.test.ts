/*
 * Follows a supplier's bill from the reading of its photo to the lines of the receipt form, with
 * hand-made API clients in place of the server. Each client has just the one method that its tests
 * need, get or post, and answers from fixed data. What the bill's table yields is checked first as
 * texts, then as lines with product and pack, and last as merged with lines that the form already
 * has.
 */
import { ApiError } from '@/api/ApiError';
import type { ApiClient } from '@/api/createApiClient';
import { baseUnitGuess } from '@/features/catalog/products/baseUnits';
import type { Product } from '@/features/catalog/products/product';
import { gstinOf } from '@/format/gstin';

import { readBill } from './billReading';
import { billLines, expiryText, linesFromBill, lineValues, withBill } from './linesFromBill';
import { matchSupplier } from './matchSupplier';
import { newMedicines, packGuess } from './newMedicine';
import { blankLine } from '../receiptForm/receiptLine';

/**
 * The only failure after which readBill still asks AI; others are thrown at once.
 */
const NO_TABLE = new ApiError({ status: 422, code: 'import.photo_no_table' });
const TIMEOUT = new ApiError({ code: 'timeout' });

it.each<[string, unknown, unknown, unknown]>([
  ['all that plain reading found', { total: 1 }, TIMEOUT, { total: 1 }],
  ['AI when something is missing', { missing: ['total'] }, { readBy: 'ai' }, { readBy: 'ai' }],
  ['what there is when AI fails', { missing: ['total'] }, TIMEOUT, { missing: ['total'] }],
  ['AI when there was no table', NO_TABLE, { readBy: 'ai' }, { readBy: 'ai' }],
  ['the first failure when both fail', NO_TABLE, TIMEOUT, NO_TABLE],
  ['any other failure at once', TIMEOUT, { readBy: 'ai' }, TIMEOUT],
])('takes %s', async (_what, plain, ai, result) => {
  // The first post gets the plain answer and the second that of AI, so the order of the calls
  // decides the result.
  const answers = [plain, ai];
  const post = async () => {
    const answer = answers.shift();
    if (answer instanceof Error) throw answer;
    return answer;
  };
  const read = readBill({ post } as unknown as ApiClient, { base64: 'AAAA' });
  // A rejection becomes a value here, so that one comparison serves readings and errors alike.
  await expect(read.catch((error: unknown) => error)).resolves.toEqual(result);
});

it('reads the items of a bill as the form writes them', () => {
  const table = 'Product,PACK,Batch,Expiry,Qty,Free,MRP,Rate,Disc%,GST%\n';
  const item = (cells: string) => billLines(table + cells).map(lineValues)[0];
  // The quotes keep the commas of the name and of "1,000" inside their cells. The discount is 5%
  // of 1000 × 12.5, thus 625.00 rupees.
  expect(item('"Dolo, 650",15s,ab 12 c,3/26,"1,000",2,30,12.50,5,12')).toEqual({
    batchNumber: 'AB12C',
    expiry: '03/2026',
    quantity: '1000',
    free: '2',
    mrp: '30',
    rate: '12.5',
    discount: '625.00',
    gstMode: 'invoice',
    treatment: 'Taxable',
    ratePercent: '12',
  });
  expect(item('Pads,,,,10,0,₹ 60,40,5%,5 %')).toMatchObject({
    mrp: '60',
    discount: '20.00',
    ratePercent: '5',
  });
  // A discount needs a rate, so it is empty here despite the 5%. The GST of 0 still counts,
  // because the text "0" is truthy; an empty cell, as in the next case, adds no GST fields at all.
  expect(item('Pads,,,,10,0,,,5,0')).toMatchObject({ free: '', discount: '', treatment: 'NilRated' });
  expect(item('Pads,,,,ten,,,,,')).not.toHaveProperty('gstMode');
  // The quote is never closed, so the table can't be read.
  expect(billLines(`${table}"Dolo`)).toEqual([]);
  // Years of two digits get "20" in front. Month 13 and month names don't fit the pattern and stay
  // as printed.
  expect(['11.25', '12/2027', '13/26', 'Mar-26'].map(expiryText)).toEqual([
    '11/2025',
    '12/2027',
    '13/26',
    'Mar-26',
  ]);
});

const OURS = gstinOf('27', 'AAJFS2217M');
/**
 * This has to be a valid GSTIN: matchSupplier rules out a firm of a like name only when both
 * numbers are valid and differ. With its last character replaced by "?", it counts as misread and
 * the name decides.
 */
const THEIRS = gstinOf('27', 'AAKFS9034C');
const supplier = (name: string, gstin: string | null = null) => ({ id: name, name, gstin });

it.each([
  ['its GSTIN, whatever its name', 'Anything', OURS.toLowerCase(), 'Sahyog Pharma Agencies'],
  ['its name', 'SAHYOG PHARMA AGENCIES, Pune', null, 'Sahyog Pharma Agencies'],
  ['the words it is known by', 'M/s. Sahyog Pharma Distributors', null, 'Sahyog Pharma Agencies'],
  [
    'its name when the GSTIN was misread',
    'Sahyog Pharma',
    `${THEIRS.slice(0, -1)}?`,
    'Sahyog Pharma Agencies',
  ],
  ['no other firm of a like name', 'Sahyog Pharma Distributors', THEIRS, undefined],
  ['none of several', 'Konkan', null, undefined],
  ['nobody by three letters', 'Sah', null, undefined],
])('knows a supplier by %s', (_how, supplierName, supplierGstin, known) => {
  const suppliers = [
    supplier('Sahyog Pharma Agencies', OURS),
    supplier('Konkan Surgicals'),
    supplier('Konkan Medico'),
  ];
  // No match is null, which the optional chaining turns into the undefined of the table.
  expect(matchSupplier(suppliers, { supplierName, supplierGstin })?.name).toBe(known);
});

const strip = (units: number, isDefault = false) => ({
  id: `strip-${units}`,
  name: `Strip of ${units}`,
  unitsPerPack: units,
  isDefault,
  isActive: true,
});
/**
 * A size of 15 exists only at the second product, so "1x15" shows that a pack on the bill doesn't
 * move the choice away from the product whose name fits.
 */
const PRODUCTS = [
  { id: 'p1', name: 'Paracetamol 650 mg Tablets', packs: [strip(10, true), strip(20)] },
  { id: 'p2', name: 'Paracetamol 650 mg Tablets (Oshvira)', packs: [strip(15, true)] },
];

function catalogue(search: (name: string) => unknown = () => PRODUCTS) {
  const get = async (path: string) => {
    const name = new URL(path, 'http://shop').searchParams.get('search');
    // A path without a search parameter is the fetch of one product, found by the id at its end.
    return name === null ? PRODUCTS.find(({ id }) => path.endsWith(id)) : { items: await search(name) };
  };
  return { get } as unknown as ApiClient;
}
/**
 * Columns that the header lacks, such as expiry and rate, come out as empty texts.
 */
const bill = (...rows: string[]) => billLines(['Product,Pack,Batch,Qty', ...rows].join('\n'));

it.each([
  ['its own pack', '1x20', 'strip-20'],
  ['the usual pack when the bill names no size', '100ml', 'strip-10'],
  ['no pack when there is none of that size', '1x15', ''],
  ['no pack when it may be the box or its strip', '10X10', ''],
  ['no pack then either when it is written in another way', '10 X 10 TAB.', ''],
])('finds a product by its very name, with %s', async (_what, pack, packId) => {
  // Both active packs of p1 matter here: packIdOnBill leaves "10X10" open only when there is more
  // than one to choose from.
  const [line] = await linesFromBill(catalogue(), bill(`PARACETAMOL 650 mg tablets,${pack},A1,5`));
  expect(line).toMatchObject({ product: { id: 'p1' }, packId, fromBill: null });
});

it('leaves the choice among several products to the user, and calls only the others new', async () => {
  const search = (name: string) => (/^nirvaq/i.test(name) ? [] : PRODUCTS);
  const rows = ['Paracetamol,10s,A1,5', 'Nirvaq Cap,10s,B1,5', 'NIRVAQ cap,1x10,B2,3', 'Nirvaq Cap,15s,B3,1'];
  const lines = await linesFromBill(catalogue(search), bill(...rows));
  expect(lines.map(({ fromBill }) => fromBill?.search)).toEqual(['Paracetamol', '', '', '']);
  // "10s" and "1x10" are the same size and the names differ only in case, so these two lines make
  // one new medicine, under the key of the first. The pack of 15 makes a second one.
  expect(newMedicines(lines).map(({ key, packName }) => [key, packName])).toEqual([
    [lines[1]?.key, 'Strip of 10'],
    [lines[3]?.key, 'Strip of 15'],
  ]);
});

it.each<[string, string, string, string?]>([
  ['GLYCIZ 500 TAB', 'Glyciz 500 SR', 'GLYCIZ 500 TAB'],
  ['TELMIQ 40 H TAB', 'TELMIQ H', 'telmiq'],
  ['CREMALAX SYP', 'CREMALAX SYP 225ML', 'CREMALAX SYP'],
  // Of which there is a syrup, too.
  ['LIVAQ 52', 'LIVAQ 52 TAB', 'LIVAQ 52', '100ml'],
  ['GLYCIZ 500 TAB', 'Glyciz 850', ''],
  ['PARACETAMOL 650 TAB', 'Dolo 650 TAB', ''],
  ["WHISPER 15'S", "WHISPER 7'S", ''],
])('asks about %s where the catalogue has %s', async (name, known, search, pack = '10s') => {
  const product = { id: 'p3', name: known, genericName: 'Paracetamol', baseUnit: baseUnitGuess(known, '') };
  // Where another search text is expected, the full name finds nothing, which forces the second
  // search by the medicine's own name. Where the expected text is empty, the product is found each
  // time, and the item is new only because the names aren't alike.
  const find = (typed: string) => (typed === name && search !== name && search ? [] : [product]);
  const [line] = await linesFromBill(catalogue(find), bill(`"${name}",${pack},A1,5`));
  expect(line).toMatchObject({ product: null, fromBill: { search } });
});

it('looks for few medicines at a time, and calls one new only when a search has said so', async () => {
  let underWay = 0;
  const counts: number[] = [];
  const search = async (name: string) => {
    counts.push((underWay += 1));
    // The wait keeps a search open long enough for others to start beside it; without it the count
    // would not show how many overlap.
    await new Promise((resolve) => setTimeout(resolve, 1));
    underWay -= 1;
    if (name === 'M39') throw TIMEOUT;
    return [];
  };
  const rows = Array.from({ length: 40 }, (_, index) => `M${index},,A,1`);
  const lines = await linesFromBill(catalogue(search), bill(...rows));
  // An exact 4 fails when more run at once and also when they run one by one.
  expect(Math.max(...counts)).toBe(4);
  expect(newMedicines(lines)).toHaveLength(39);
  // A failed search proves nothing about the catalogue, so the line keeps the name to search for
  // again.
  expect(lines[39]?.fromBill).toMatchObject({ isNew: false, search: 'M39' });
});

it('puts the bill in the place of what was only ordered, and keeps what was typed', async () => {
  const product = PRODUCTS[0] as unknown as Product;
  const ordered = { ...blankLine(), product, quantity: '30' };
  const typed = { ...ordered, batchNumber: 'PC1' };
  const other = { ...blankLine(), batchNumber: 'X1' };
  const fromBill = await linesFromBill(catalogue(), bill('Paracetamol 650 mg Tablets,10s,A1,20'));
  // The ordered line goes because its product is on the bill and it has no batch, MRP or rate. A
  // batch number alone is enough to keep the typed one.
  expect(withBill([ordered, blankLine(), typed, other], fromBill)).toEqual([typed, other, ...fromBill]);
  // An empty bill names no product, so nothing ordered gives way.
  expect(withBill([ordered], [])).toEqual([ordered]);
});

it.each([
  ['Oshvira Plus 250 Cap', "10's", 'Capsule', 'Strip of 10', '10'],
  ['Orvex Syrup', '100ml', 'Bottle', '100ml', '1'],
  ['Orvex Syrup', "100's", 'Bottle', "100's", '1'],
  ['Zinc tab in caps', '1*15', 'Tablet', 'Strip of 15', '15'],
  ['Zinc', '10tabs', 'Piece', '10tabs', '1'],
  ['Crepe Bandage', '', 'Piece', 'Pack of 1', '1'],
])('guesses how %s in %j is counted and packed', (name, pack, unit, packName, units) => {
  const guess = baseUnitGuess(name, pack);
  // The guessed unit decides how the pack is read: "1*15" of tablets is a strip of 15 units, while
  // "100's" of a bottle stays one unit under its printed name.
  expect([guess, packGuess(pack, guess)]).toEqual([unit, { name: packName, units }]);
});
