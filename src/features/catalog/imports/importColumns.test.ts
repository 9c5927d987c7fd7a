/*
 * Checks how a supplier's table becomes the CSV to import: which header feeds which column, how
 * many units a pack's wording tells, and when a base unit can be told. One test runs reading,
 * mapping and writing in that order on a small file, since each step needs the result of the one
 * before. The last starts from completed proposals instead of a file.
 */
import type { CsvTable } from '@/devices/imports/csvTable';

import { buildNewProductsCsv, type NewProductProposal } from './catalogImport';
import { autoMap, buildImportCsv, missingRequired, readSupplierFile } from './importColumns';
import { unitsFromPack } from './packSizes';
import { baseUnitFrom } from '../products/baseUnits';

/** The columns that a file's headers lead to. */
function mapped(...headers: string[]) {
  // Columns without a source drop out, so the expectations list only what was mapped.
  const sources = Object.entries(autoMap(headers)).filter(([, source]) => source);
  return Object.fromEntries(
    sources.map(([column, source]) => [
      column,
      source && 'from' in source ? headers[source.from] : 'derived',
    ]),
  );
}

it('finds the columns by their own names first, then by those that suppliers use', () => {
  // "Item Name" beats "Description" because the aliases are tried in their listed order, not in
  // the order of the file. A mapped pack is enough to derive both units_per_pack and base_unit.
  expect(mapped('Description', 'Item Name', 'Packing', 'HSN/SAC', 'Mfg', 'Rack No', 'MRP')).toEqual({
    product_name: 'Item Name',
    pack_name: 'Packing',
    hsn_code: 'HSN/SAC',
    manufacturer: 'Mfg',
    shelf_code: 'Rack No',
    units_per_pack: 'derived',
    base_unit: 'derived',
  });
  // "Item" stands before "productname" among the aliases, yet the column's own name wins.
  expect(mapped('Item', 'Product Name', 'UOM', 'Qty. per Pack')).toEqual({
    product_name: 'Product Name',
    base_unit: 'UOM',
    units_per_pack: 'Qty. per Pack',
  });
  expect(missingRequired(autoMap(['EAN']))).toEqual([
    'product_name',
    'base_unit',
    'pack_name',
    'units_per_pack',
  ]);
});

// Leading zeros go, so "007" gives 7 and "0" leaves nothing, which counts as null. Before an "x"
// only 1 is accepted.
it.each([
  ["10's", '10'],
  ['1 x 15', '15'],
  ['1*10s', '10'],
  ['Strip of 10', '10'],
  ['10 Tablets', '10'],
  ["007's", '7'],
  ["0's", null],
  ['2x10', null],
  ['100ml', null],
  ['10.5', null],
])('reads the pack %j as %j units', (pack, units) => {
  expect(unitsFromPack(pack)).toBe(units);
});

it('tells tablets from capsules only when nothing says both', () => {
  expect(baseUnitFrom('Amoxy', '10 caps', null)).toBe('Capsule');
  expect(baseUnitFrom('Amoxy Cap', '10 tabs')).toBeNull();
  expect(baseUnitFrom('Cough Syrup', '10tabs')).toBeNull();
});

it("writes the server's columns with what packs and names tell, and knows the lines of the file", () => {
  const file = readSupplierFile(
    'Item Name,Packing,Qty per Pack,Salt\r\n"Dolo, 650 Tab",Strip,10 tabs,"Para\ncetamol"\r\n\r\nVelmora Cap,1x10,two\r\n',
  ) as CsvTable;
  const mapping = autoMap(file.headers);
  const { csv, lines } = buildImportCsv(file, mapping);
  // The quoted line break becomes a space, "10 tabs" is cut to 10, and "two" stays as written
  // because no pattern reads it.
  expect(csv.split('\r\n')).toEqual([
    'product_name,composition,base_unit,pack_name,units_per_pack',
    '"Dolo, 650 Tab",Para cetamol,Tablet,Strip,10',
    'Velmora Cap,,Capsule,1x10,two',
    '',
  ]);
  expect(lines).toEqual({ 1: 1, 2: 2, 3: 5 });
  const derived = buildImportCsv(file, { ...mapping, units_per_pack: { derive: true } });
  expect(derived.csv).toMatch(/Strip,\r\n.*1x10,10\r\n$/);
});

it('writes the new products of a bill, and none whose schedule nobody has chosen', () => {
  const product: NewProductProposal = {
    key: 'a',
    name: 'Alvira, 0.5',
    hsn: '30049099',
    schedule: 'ScheduleH',
    prescription: false,
    baseUnit: 'Tablet',
    packs: [
      { name: 'Strip of 10', units: '10', line: 7 },
      { name: 'Strip of 15', units: '15', line: 9 },
    ],
  };
  const { csv, lines, keys } = buildNewProductsCsv([
    product,
    { ...product, key: 'b', schedule: 'ScheduleG' },
  ]);
  // ScheduleH forces "yes" although the proposal says false.
  expect(csv.split('\r\n')[2]).toBe('"Alvira, 0.5",30049099,ScheduleH,yes,Tablet,Strip of 15,15');
  expect(csv.split('\r\n')[3]).toContain('ScheduleG,no');
  expect(lines).toEqual({ 1: 1, 2: 7, 3: 9, 4: 7, 5: 9 });
  expect(keys).toEqual({ 2: 'a', 3: 'a', 4: 'b', 5: 'b' });
  expect(() => buildNewProductsCsv([{ ...product, schedule: '' }])).toThrow(
    'No schedule chosen for Alvira, 0.5.',
  );
});
