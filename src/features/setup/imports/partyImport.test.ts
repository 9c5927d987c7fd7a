/*
 * Pins down two steps that come before anything is sent: which header `autoMap` takes for each
 * column, and how `readPartyFile` joins a balance with its side. Both are table tests, so a new
 * spelling from some accounting software needs only one more row.
 */
import { autoMap, readPartyFile, type PartyKind } from './partyImport';

// Each row has the kind, the headers of a file and the header expected for each column. A column
// left out of the last part must not be found.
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
  ['customers', ['Name', 'Opening Balance', 'Balance'], { name: 'Name', opening_balance: 'Balance' }],
  [
    'customers',
    ['Name', 'Closing Balance Debit / Credit'],
    { name: 'Name', opening_balance: 'Closing Balance Debit / Credit' },
  ],
  ['suppliers', ['Name', 'Cl. Balance'], { name: 'Name', opening_balance: 'Cl. Balance' }],
  ...['Outstanding', 'Closing', 'Current Due', 'Balance as on 31/12/2026', 'Dr Balance / Cr Balance'].map(
    (now): [PartyKind, string[], Record<string, string>] => [
      'customers',
      ['Name', 'Opening Balance', 'Due Date', now],
      { name: 'Name', opening_balance: now },
    ],
  ),
  ['customers', ['Name', 'Dr Amt / Cr Amt'], { name: 'Name', opening_balance: 'Dr Amt / Cr Amt' }],
  // These may be what was bought and paid since.
  ['customers', ['Name', 'Opening Balance', 'Debit / Credit'], { name: 'Name' }],
  // This may be what was bought in a year.
  ['customers', ['Name', 'Debit'], { name: 'Name' }],
  ['suppliers', ['Name', 'Opening Balance'], { name: 'Name', opening_balance: 'Opening Balance' }],
  ['suppliers', ['Name', 'Phone', 'Mobile'], { name: 'Name', phone: 'Phone' }],
  ['customers', ['Name', 'Phone'], { name: 'Name', mobile: 'Phone' }],
])('finds the columns of %s among %j', (kind, headers, columns) => {
  // Turns the positions in the mapping back into header names. A column set to null, as when
  // "Debit / Credit" stands beside an opening balance, drops out here and so counts as not found.
  const found = Object.entries(autoMap(kind, headers)).flatMap(([column, source]) =>
    source && 'from' in source ? [[column, headers[source.from]]] : [],
  );
  // Compares the whole object, so a column mapped by mistake fails as well as a missing one.
  expect(Object.fromEntries(found)).toEqual(columns);
});

// Each row has the lines of a file, the headers after joining and the fields of the first record.
// In "Asha,0.00,300" the debit has no digit above zero, so only "300 Cr" is left. In the list with
// "Type", the mobile numbers are too large for money, so the side goes to "Amount".
it.each([
  [
    ['Name,Balance,Dr/Cr,City', 'Asha,300,Dr,Pune'],
    ['Name', 'Balance', 'City'],
    ['Asha', '300 Dr', 'Pune'],
  ],
  [
    ['Name,Debit,Credit', 'Asha,0.00,300'],
    ['Name', 'Debit / Credit'],
    ['Asha', '300 Cr'],
  ],
  [
    ['Name,Dr Amt,Cr Amt', 'Asha,,300'],
    ['Name', 'Dr Amt / Cr Amt'],
    ['Asha', '300 Cr'],
  ],
  [
    ['Name,Credit,Debit', 'Asha,300,'],
    ['Name', 'Debit / Credit'],
    ['Asha', '300 Cr'],
  ],
  [
    ['Name,Cl. Bal. Dr,Cr', 'Asha,300,'],
    ['Name', 'Cl. Bal. Dr / Cr'],
    ['Asha', '300 Dr'],
  ],
  [
    ['Name,Mobile,Type,Amount', 'Asha,9820011111,C,300', 'Ravi,9820022222,-,500', 'Zoe,,Debit,'],
    ['Name', 'Mobile', 'Amount'],
    ['Asha', '9820011111', '300 Cr'],
  ],
  // Which of the two counts has to be asked.
  [
    ['Name,Closing Balance Debit,Closing Balance Credit', 'Asha,500,300'],
    ['Name', 'Closing Balance Debit / Closing Balance Credit'],
    ['Asha', '500 Dr 300 Cr'],
  ],
  // What went to and fro is no balance.
  [
    ['Name,Debit,Credit', 'Asha,500,300'],
    ['Name', 'Debit', 'Credit'],
    ['Asha', '500', '300'],
  ],
  [
    ['Name,Balance', 'Asha,300 Cr'],
    ['Name', 'Balance'],
    ['Asha', '300 Cr'],
  ],
])('puts a balance together with its side in %j', (lines, headers, fields) => {
  const table = readPartyFile(lines.join('\n'));
  expect('rows' in table && [table.headers, table.rows[0]]).toEqual([headers, { line: 2, fields }]);
});
