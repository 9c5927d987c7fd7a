/*
 * Checks how headers are matched to an import's keys and how the CSV for the server is rebuilt,
 * comparing plain results without a screen or a server. The first group follows a mapping from its
 * automatic start to the columns still missing and the headers left over. The second feeds shared
 * keys, mapping and records through the rebuild, which changes none of them, so its tests can run
 * in any order.
 */
import { autoMapColumns, buildCsv, missingColumns, unusedHeaders } from './columnMapping';
import type { CsvRecord } from './csvTable';

describe('matching the columns of a file', () => {
  it.each([
    [
      'by their own names, however they are spelled, and each header once',
      ['Name', 'OPENING-balance', 'Name'],
      ['name', 'opening_balance', 'contact'],
      { contact: ['name'] },
      { name: { from: 0 }, opening_balance: { from: 1 }, contact: { from: 2 } },
    ],
    [
      'by their own name before any other name',
      ['Phone', 'Mobile No'],
      ['mobile', 'phone'],
      { mobile: ['phone', 'mobileno'] },
      { mobile: { from: 1 }, phone: { from: 0 } },
    ],
    [
      'by the first of their other names that the file has',
      ['Party', 'Customer'],
      ['name', 'firm'],
      { name: ['customer', 'party'], firm: ['customer'] },
      { name: { from: 1 }, firm: null },
    ],
    ['never by a header in another script', ['नाम', ''], ['name'], { name: ['naam'] }, { name: null }],
  ])('finds them %s', (_how, headers, keys, aliases, mapping) => {
    // A matched header is spent: in the third case `name` takes "Customer" at 1, so `firm`, with
    // only that alias, stays null.
    expect(autoMapColumns(headers, keys, aliases)).toEqual(mapping);
  });

  it('knows which required columns have no source, and which headers are left over', () => {
    // A blank fixed value counts as no source, while `derive` counts as one without any value
    // here.
    const mapping = {
      name: { from: 0 },
      state: { value: ' ' },
      city: { value: 'Pune' },
      notes: { derive: true as const },
      email: null,
    };
    expect(missingColumns(mapping, ['state', 'city', 'email', 'mobile', 'notes', 'name'])).toEqual([
      'state',
      'email',
      'mobile',
    ]);
    // Use goes by position, so the second "Name" is left over although the first is mapped; the
    // empty header is dropped.
    expect(unusedHeaders(['Name', 'Fax', '', 'Name'], mapping)).toEqual(['Fax', 'Name']);
  });
});

describe('the rebuilt file', () => {
  const keys = ['name', 'state', 'code', 'notes', 'email'];
  // Listed in reverse of `keys`, to show that the mapping's order doesn't matter.
  const mapping = {
    email: null,
    notes: { from: 2 },
    code: { derive: true as const },
    state: { value: ' MH ' },
    name: { from: 0 },
  };
  // The second record is shorter than the mapping expects; its absent cell at 2 becomes empty.
  const records = [
    { line: 2, fields: [' Asha, Nair ', '', 'says\r\n\n"hi"'] },
    { line: 5, fields: ['007; Ravi'] },
  ];

  it('has the chosen columns in the order of the import, one line a record, and leads back to the lines of the file', () => {
    expect(buildCsv(records, keys, mapping)).toEqual({
      csv: 'name,state,code,notes\r\n"Asha, Nair",MH,,"says ""hi"""\r\n007; Ravi,MH,,\r\n',
      lines: { 1: 1, 2: 2, 3: 5 },
      columns: ['name', 'state', 'code', 'notes'],
    });
  });

  it('takes what the user says of a row, and keeps the numbers of all others when one is left out', () => {
    // `email` has no source below, so these answers alone bring in its column.
    const answered: CsvRecord[] = [
      { line: 1, fields: ['Total'], answers: { name: false, email: 'a@b.in' } },
      { line: 2, fields: ['Asha'], answers: { email: '' } },
      { line: 5, fields: ['Ravi'], answers: { name: 'Ravi J', email: 'ravi@b.in' } },
    ];
    expect(buildCsv(answered, keys, { name: { from: 0 } })).toMatchObject({
      csv: 'name,email\r\n\r\nAsha,\r\nRavi J,ravi@b.in\r\n',
      lines: { 3: 2, 4: 5 },
    });
  });

  it('fills only the blanks of a column with a value for every row', () => {
    // " H " is trimmed and kept; only the empty cell becomes "None".
    const source = { value: 'None', blanksOf: 1 };
    expect(
      buildCsv(
        [
          { line: 2, fields: ['A', ' H '] },
          { line: 3, fields: ['B', ''] },
        ],
        ['state'],
        { state: source },
      ).csv,
    ).toBe('state\r\nH\r\nNone\r\n');
    expect(unusedHeaders(['Name', 'Sch'], { state: source })).toEqual(['Name']);
  });

  it('takes derived values from the import', () => {
    // This replaces the mapped lookup entirely, so `name` comes out empty despite its source.
    const cell = (record: { line: number }, key: string) => (key === 'code' ? record.line : null);
    expect(buildCsv(records, ['name', 'code'], mapping, cell).csv).toBe('name,code\r\n,2\r\n,5\r\n');
  });
});
