import type { CsvTable } from '@/devices/imports/csvTable';

import { autoMap, buildPartyCsv, readPartyFile, type PartyKind } from './partyImport';

it.each<[kind: PartyKind, headers: string[], columns: Record<string, string>]>([
  [
    'customers',
    ['Party Name', 'Mobile No', 'Closing Balance'],
    { name: 'Party Name', mobile: 'Mobile No', opening_balance: 'Closing Balance' },
  ],
  // What was owed at the start of the year is no longer what is owed.
  [
    'customers',
    ['Name', 'Opening Balance', 'Closing Balance'],
    { name: 'Name', opening_balance: 'Closing Balance' },
  ],
  [
    'suppliers',
    ['Name', 'Opening Balance', 'CLOSING BALANCE'],
    { name: 'Name', opening_balance: 'CLOSING BALANCE' },
  ],
  ['customers', ['Name', 'Op. Bal.', 'Cl. Bal.'], { name: 'Name', opening_balance: 'Cl. Bal.' }],
  ['suppliers', ['Name', 'Cl. Balance'], { name: 'Name', opening_balance: 'Cl. Balance' }],
  // This may be what was bought in a year.
  ['customers', ['Name', 'Debit'], { name: 'Name' }],
  ['suppliers', ['Name', 'Opening Balance'], { name: 'Name', opening_balance: 'Opening Balance' }],
  ['suppliers', ['Name', 'Phone', 'Mobile'], { name: 'Name', phone: 'Phone' }],
  ['customers', ['Name', 'Phone'], { name: 'Name', mobile: 'Phone' }],
])('finds the columns of %s among %j', (kind, headers, columns) => {
  const found = Object.entries(autoMap(kind, headers)).flatMap(([column, source]) =>
    source && 'from' in source ? [[column, headers[source.from]]] : [],
  );
  expect(Object.fromEntries(found)).toEqual(columns);
});

it.each([
  ['Name,Balance,Dr/Cr', 1, 'Asha,300,Dr', '300 Dr'],
  ['Name,Balance,City', 1, 'Asha,300 Cr,Pune', '300 Cr'],
  ['Name,Debit,Credit', 1, 'Asha,0.00,300', '300 Cr'],
  ['Name,Debit,Credit', 2, 'Asha,300,', '300 Dr'],
  ['Name,Balance Cr,City', 1, 'Asha,300,Pune', '300 Cr'],
  ['Name,Debit,Credit', 1, 'Asha,,', ''],
])('knows on which side a balance stands that a list writes as %s', (header, from, row, balance) => {
  const table = readPartyFile(`${header}\n${row}`) as CsvTable;
  const { csv } = buildPartyCsv('customers', table, { name: { from: 0 }, opening_balance: { from } });
  expect(csv.split('\r\n')[1]).toBe(`Asha,${balance}`);
});
