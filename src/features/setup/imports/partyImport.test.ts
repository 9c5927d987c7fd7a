import { autoMap, type PartyKind } from './partyImport';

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
  ['suppliers', ['Name', 'Opening Balance'], { name: 'Name', opening_balance: 'Opening Balance' }],
  ['suppliers', ['Name', 'Phone', 'Mobile'], { name: 'Name', phone: 'Phone' }],
  ['customers', ['Name', 'Phone'], { name: 'Name', mobile: 'Phone' }],
])('finds the columns of %s among %j', (kind, headers, columns) => {
  const found = Object.entries(autoMap(kind, headers)).flatMap(([column, source]) =>
    source && 'from' in source ? [[column, headers[source.from]]] : [],
  );
  expect(Object.fromEntries(found)).toEqual(columns);
});
