import { autoMapColumns, buildCsv, missingColumns, unusedHeaders } from './columnMapping';
import { readTable, type CsvRecord } from './csvTable';

const NEEDS_ROWS = 'The file needs a header row and at least one row.';

describe('reading a table', () => {
  it('takes the first line with content as the header, and leaves out empty rows', () => {
    expect(readTable('\n , \n Name , Mobile No \n,\n Asha ,98200\n', NEEDS_ROWS)).toEqual({
      headers: ['Name', 'Mobile No'],
      rows: [{ line: 5, fields: [' Asha ', '98200'] }],
    });
  });

  it('reads a list as old software prints it: its title, any separator, its sum', () => {
    const lines = [
      'Shree Medicals;;;',
      'List as on 31/12;;;',
      'Name;Mobile;City;Due',
      '"Asha; Nair";98200;Pune;1,5',
      ';;Grand Total;1,5',
    ];
    expect(readTable(lines.join('\n'), NEEDS_ROWS)).toEqual({
      headers: ['Name', 'Mobile', 'City', 'Due'],
      rows: [{ line: 4, fields: ['Asha; Nair', '98200', 'Pune', '1,5'] }],
    });
    expect(readTable('Name\tCity\nAsha\tPune, Baner', NEEDS_ROWS)).toMatchObject({
      rows: [{ fields: ['Asha', 'Pune, Baner'] }],
    });
  });

  it.each([
    [
      'its header between semicolons',
      'Name;Address;Due\nAsha;12, Karve Road, Pune;5\nRavi;3, FC Road, Pune;7',
      3,
      2,
    ],
    [
      'a title with a comma',
      'Shree Medicals, Pune\nName;Address\nAsha;Karve Road, Pune\nRavi;Karve Road',
      2,
      2,
    ],
    [
      'sums and page ends',
      [
        'Item,Pack,MRP',
        'A,10s,1',
        'Page 1 of 2,,',
        'Item,Pack,MRP',
        'Total Care,10s,2',
        'Total D,10,2',
        'TOTAL 500,10 tab,2',
        'Page,10s,2',
        'Total : 5000 items,,',
        'No. of items : 5000,,',
        'Grand Total,,"3,000.00 Dr"',
        '-----,----,---',
        '*** End of Report ***,,',
        '\x1A',
      ].join('\n'),
      3,
      5,
    ],
    ['one row', 'Name;City\nAsha;Pune', 2, 1],
    ['as many commas in its titles', 'A, B, C\nD, E, F\nName;City;Due\nAsha;Pune;5\nRavi;Wai;7', 3, 2],
    ['a long address', 'Name,Address,Due\nAsha,A, B, C, D, E, F,5\nRavi,Wai,7\nZoe,Wai,9', 3, 3],
    [
      'no names above its columns',
      'Shree Medicals\nAsha,9820011111,5.00 Dr\nAsha,9820022222,Nil\nZoe,,Nil',
      3,
      3,
    ],
    [
      'ruled columns, its title on each page, and its sum in Hindi',
      [
        'DEBTORS, PUNE  Page 1',
        '+-------+-----+',
        '| Party | Due |',
        '+-------+-----+',
        '| Asha  |   5 |',
        '| C/F   |   5 |',
        'DEBTORS, PUNE  Page 2',
        '| Party | Due |',
        '| AREA : WAI |',
        '| योगेश  |   7 |',
        '| योग    |  12 |',
        '| G. Total Rs. | 12 |',
      ].join('\n'),
      4,
      2,
    ],
  ])('reads a list with %s', (_what, text, columns, rows) => {
    const table = readTable(text, NEEDS_ROWS);
    expect(table).toMatchObject({ headers: { length: columns }, rows: { length: rows } });
  });

  it('puts a header of two lines together, and takes no row for one', () => {
    const lines = ['Particulars,Closing Balance,', ',Debit,Credit', 'Asha,500,', 'Ravi,,20'];
    expect(readTable(lines.join('\n'), NEEDS_ROWS)).toMatchObject({
      headers: ['Particulars', 'Closing Balance Debit', 'Credit'],
      rows: [{ line: 3 }, { line: 4 }],
    });
    expect(readTable('Name,City,\nAsha,Pune,Old\nRavi,Pune,', NEEDS_ROWS)).toMatchObject({
      rows: [{ line: 2 }, {}],
    });
  });

  it('keeps an address whole that stands there without quotes, and marks a row whose cells nobody can tell apart', () => {
    const lines = ['Name,Phone,Address', 'Aarti,,Peth, Pune', 'Ravi,98200,Peth,Pune', 'Zoe,98201,Wai'];
    const table = readTable(lines.join('\n'), NEEDS_ROWS);
    expect(table).toMatchObject({
      headers: ['Name', 'Phone', 'Address'],
      rows: [{ fields: ['Aarti', '', 'Peth, Pune'] }, { isTorn: true }, { fields: ['Zoe', '98201', 'Wai'] }],
    });
    expect('rows' in table && buildCsv(table.rows, ['name'], { name: { from: 0 } }).csv).toBe(
      'name\r\nAarti\r\nRavi,\r\nZoe\r\n',
    );
  });

  it('takes no list whose columns only blanks keep apart', () => {
    const lines = ['SHREE MEDICALS, PUNE', 'PARTY      PHONE     DUE', 'ASHA       98200     1,234.00 Dr'];
    expect(readTable(lines.join('\n'), NEEDS_ROWS)).toEqual({
      error: expect.stringContaining('Only blanks'),
    });
  });

  it.each([[null], ['Name,Mobile\n , \n']])('asks for a header and a row when it reads %j', (text) => {
    expect(readTable(text, NEEDS_ROWS)).toEqual({ error: NEEDS_ROWS });
  });
});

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
    expect(autoMapColumns(headers, keys, aliases)).toEqual(mapping);
  });

  it('knows which required columns have no source, and which headers are left over', () => {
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
    expect(unusedHeaders(['Name', 'Fax', '', 'Name'], mapping)).toEqual(['Fax', 'Name']);
  });
});

describe('the rebuilt file', () => {
  const keys = ['name', 'state', 'code', 'notes', 'email'];
  const mapping = {
    email: null,
    notes: { from: 2 },
    code: { derive: true as const },
    state: { value: ' MH ' },
    name: { from: 0 },
  };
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
    const cell = (record: { line: number }, key: string) => (key === 'code' ? record.line : null);
    expect(buildCsv(records, ['name', 'code'], mapping, cell).csv).toBe('name,code\r\n,2\r\n,5\r\n');
  });
});
