import type { CatalogImportRequest, CatalogImportResult } from '@/features/catalog/imports/catalogImport';

import { openTestPharmacy } from '../testPharmacy';

let pharmacy: Awaited<ReturnType<typeof openTestPharmacy>>;
beforeEach(async () => {
  pharmacy = await openTestPharmacy();
});
afterEach(() => pharmacy.close());

const HEADER =
  'product_name,manufacturer,hsn_code,schedule,base_unit,pack_name,units_per_pack,default_pack,barcode';
const STRIP = "Nirvaq 250 Tab,Oshvira,30049099,None,Tablet,10's,10,,12345670";
const LARGE_STRIP = "NIRVAQ 250 TAB,oshvira,30049099,,tablet,15's,15,yes,";
const CAPSULE = 'Velmora 40 Cap,Zorvita,30049099,h,Capsule,1x10,10,,';

async function send(
  rows: string[],
  options: Partial<CatalogImportRequest & { dryRun: boolean }> = {},
  language = 'en',
) {
  const csv = [HEADER, ...rows, ''].join('\r\n');
  const body = { fileName: 'list.csv', sourceDescription: 'Sahyog', csv, dryRun: false, ...options };
  const question = { as: 'owner', body, headers: { 'accept-language': language } };
  return (await pharmacy.ask('POST', '/catalog/imports', question)).body as CatalogImportResult;
}

const productsBefore = () => pharmacy.state.products.all().length;
const faultsOf = ({ errors }: CatalogImportResult) => errors.map(({ line, column }) => `${line} ${column}`);

it('checks as it imports: rows of one name make one product, and a check leaves nothing behind', async () => {
  const before = productsBefore();
  const rows = [STRIP, LARGE_STRIP, CAPSULE];
  const counts = {
    rowCount: 3,
    productsCreated: 2,
    packsCreated: 3,
    barcodesCreated: 1,
    manufacturersCreated: 1,
    errors: [],
  };
  const options = { createManufacturers: true };
  expect(await send(rows, { ...options, dryRun: true })).toMatchObject({ ...counts, imported: false });
  expect(productsBefore()).toBe(before);
  expect(await send(rows, options)).toMatchObject({ ...counts, imported: true });

  const [tablet] = pharmacy.state.products.where({ name: 'Nirvaq 250 Tab' });
  expect(tablet?.packs.map(({ name, isDefault }) => [name, isDefault])).toEqual([
    ["10's", false],
    ["15's", true],
  ]);
  expect(pharmacy.state.products.where({ name: 'Velmora 40 Cap' })).toMatchObject([
    { schedule: 'ScheduleH', requiresPrescription: true, manufacturerName: 'Zorvita', source: 'Import' },
  ]);
  const { body: history } = await pharmacy.ask('GET', '/catalog/imports', { as: 'owner' });
  expect(history).toHaveLength(3);
  expect(history[0]).toMatchObject({ fileName: 'list.csv', productsCreated: 2 });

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
    '"Kesha Syrup, 100 ml",Oshvira,30051111,None,,100ml,,,',
    "Alvira 0.5 Tab,Oshvira,30049099,,Tablet,10's,10,,8.90451E+12",
    "Nirvaq 250 Tab,Oshvira,30049099,H,Capsule,10's,12,,",
  ]);
  expect(result).toMatchObject({ imported: false, rowCount: 5 });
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
  const rows = [STRIP, 'Nirvaq 250 Tab,,,X,Capsule,Strip,,,'];
  const saidIn = async (language: string) =>
    (await send(rows, { createManufacturers: true }, language)).errors.map(({ message }) => message);
  expect(await saidIn('en')).toEqual([
    'Another row of this product says "Not scheduled".',
    'Nirvaq 250 Tab is counted in tablets.',
    'Units per pack is required.',
  ]);
  // The app knows the sentences by their English words.
  expect(await saidIn('hi')).toEqual([
    'Another row of this product says "शेड्यूल में नहीं".',
    'Nirvaq 250 Tab is counted in टैबलेट.',
    'एक पैक में यूनिट is required.',
  ]);
});

it('fills in only what is empty on a product that is there already', async () => {
  const [zinc] = pharmacy.state.products.where({ name: 'Zinc Sulphate 20 mg Tablets' });
  const row = `${zinc?.name},Oshvira,30049099,X,Tablet,Strip of 30,30,yes,`;
  expect(await send([row], { fillBlanks: true })).toMatchObject({
    imported: true,
    productsCreated: 0,
    productsFilled: 1,
    packsCreated: 1,
    rows: [{ action: 'Filled', fieldsFilled: 1 }],
  });
  expect(pharmacy.state.products.get(zinc?.id ?? '')).toMatchObject({
    version: (zinc?.version ?? 0) + 1,
    hsnCode: '30049099',
    manufacturerName: zinc?.manufacturerName,
    schedule: zinc?.schedule,
    packs: [{ isDefault: true }, {}, { name: 'Strip of 30', isDefault: false }],
  });
});
