/*
 * Hands readTable short texts shaped like the lists that old software prints, and compares the
 * headers, rows, line numbers or errors that come back. NEEDS_ROWS is passed in as the message, so
 * a test can tell that error from the others. In one case the rows go on to buildCsv, since a torn
 * row must still be recognisable in the text made for the server.
 */
import { buildCsv } from './columnMapping';
import { readTable } from './csvTable';

const NEEDS_ROWS = 'The file needs a header row and at least one row.';

describe('reading a table', () => {
  it('takes the first line with content as the header, and leaves out empty rows', () => {
    expect(readTable('\n , \n Name , Mobile No \n,\n Asha ,98200\n', NEEDS_ROWS)).toEqual({
      headers: ['Name', 'Mobile No'],
      rows: [{ line: 5, fields: [' Asha ', '98200'] }],
    });
  });

  it('reads a list as old software prints it: its title, any separator, its sum', () => {
    // With the quoted name left out, all five lines hold three semicolons and two hold a comma, so
    // the semicolon wins. Both titles fill one cell of four, less than half, and can't be the
    // header.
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

  // The numbers are the expected columns and rows. Ruled lines begin and end with a bar, which
  // adds an empty cell at either side: two named columns count as four. "Total Care" stays a row
  // because "care" is no word of a sum.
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
    // Credit stands below an empty cell, the first name has nothing below it, and digits come on
    // the third line but not the second: together these make a second header line.
    const lines = ['Particulars,Closing Balance,', ',Debit,Credit', 'Asha,500,', 'Ravi,,20'];
    expect(readTable(lines.join('\n'), NEEDS_ROWS)).toMatchObject({
      headers: ['Particulars', 'Closing Balance Debit', 'Credit'],
      rows: [{ line: 3 }, { line: 4 }],
    });
    // Asha stands below Name, so this second line is a row although Old has no name above it.
    expect(readTable('Name,City,\nAsha,Pune,Old\nRavi,Pune,', NEEDS_ROWS)).toMatchObject({
      rows: [{ line: 2 }, {}],
    });
  });

  it('keeps an address whole that stands there without quotes, and marks a row whose cells nobody can tell apart', () => {
    // Three columns are named. Aarti's fourth cell begins with a blank and is joined to the one
    // before it; Ravi's doesn't, so four cells remain and the row is torn.
    const lines = ['Name,Phone,Address', 'Aarti,,Peth, Pune', 'Ravi,98200,Peth,Pune', 'Zoe,98201,Wai'];
    const table = readTable(lines.join('\n'), NEEDS_ROWS);
    expect(table).toMatchObject({
      headers: ['Name', 'Phone', 'Address'],
      rows: [{ fields: ['Aarti', '', 'Peth, Pune'] }, { isTorn: true }, { fields: ['Zoe', '98201', 'Wai'] }],
    });
    // The server asks about a row that has more cells than columns.
    expect('rows' in table && buildCsv(table.rows, ['name'], { name: { from: 0 } }).csv).toBe(
      'name\r\nAarti\r\nRavi,\r\nZoe\r\n',
    );
  });

  it('takes no list whose columns only blanks keep apart', () => {
    // Two of three lines have two gaps and no comma that separates, as the one in 1,234.00 is not
    // counted. That is more than half.
    const lines = ['SHREE MEDICALS, PUNE', 'PARTY      PHONE     DUE', 'ASHA       98200     1,234.00 Dr'];
    expect(readTable(lines.join('\n'), NEEDS_ROWS)).toEqual({
      error: expect.stringContaining('Only blanks'),
    });
  });

  it.each([[null], ['Name,Mobile\n , \n']])('asks for a header and a row when it reads %j', (text) => {
    expect(readTable(text, NEEDS_ROWS)).toEqual({ error: NEEDS_ROWS });
  });
});
