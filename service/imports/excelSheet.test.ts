/*
 * Checks how workbooks of many formats become CSV, and which files are refused. Most workbooks are
 * built in memory, written in the format under test and handed to `csvOfWorkbook` as bytes, so the
 * reading starts from a file as it would arrive.
 */
import { CFB, utils, write, type BookType } from '@e965/xlsx';
import { strToU8, zipSync } from 'fflate';
import { readFileSync } from 'node:fs';
import { join } from 'node:path';

import { csvOfWorkbook } from './excelSheet';

it('turns a workbook into CSV as it reads there, one line a row', () => {
  const { csv } = csvOfWorkbook(readFileSync(join(__dirname, 'medicines.xlsx')));
  // The last, empty text is what follows the CRLF of the last row.
  expect(csv.split('\r\n')).toEqual([
    'Name,Barcode,MRP,Expiry,Disc',
    '"Syrup ""Kids"", 60 ml",2994510210005,42.3,2027-03-31,7%',
    'पैरासिटामोल,,10,12,12.5%',
    '',
  ]);
});

it.each<BookType>(['xlsx', 'biff8', 'xlsb', 'xlml'])(
  'finds the list behind a cover in a workbook saved as %s, with all that only its formats say',
  (bookType) => {
    const list = utils.aoa_to_sheet([
      ['Party', 'Cl. Bal.', 'Disc', 'Since'],
      [],
      ['आशा', 3400.5, 0.07, 46477],
      ['Ravi', -200, 0.125, 46477],
    ]);
    // Dr and Cr stand only in the format, and a negative balance loses its minus there: -200 reads
    // "200.00 Cr". For the others the value counts: 100 * 0.07 is rounded to 7 though the cell
    // shows "7.0%", and the date keeps its day though only month and year are shown.
    const formats = { B: '#,##0.00" Dr";#,##0.00" Cr"', C: '0.0%', D: 'mmm-yy' };
    Object.entries(formats).forEach(([column, format]) =>
      [3, 4].forEach((row) => Object.assign(list[`${column}${row}`], { z: format })),
    );
    // The cover has 2 filled cells and the list 12, so the list is read although it comes second.
    const workbook = utils.book_new(utils.aoa_to_sheet([['Shree Medicals'], ['Parties']]), 'Cover');
    utils.book_append_sheet(workbook, list, 'List');
    expect(csvOfWorkbook(Buffer.from(write(workbook, { type: 'buffer', bookType })))).toEqual({
      csv: 'Party,Cl. Bal.,Disc,Since\r\n\r\nआशा,"3,400.50 Dr",7%,2027-03-31\r\nRavi,200.00 Cr,12.5%,2027-03-31\r\n',
      otherSheets: ['Cover'],
    });
  },
);

it.each<BookType>(['biff2', 'biff5'])('reads an .xls file from the time of DOS, %s', (bookType) => {
  const list = utils.book_new(
    utils.aoa_to_sheet([
      ['Party', 'Cl. Bal.'],
      ['Asha', 3400.5],
    ]),
    'List',
  );
  const content = Buffer.from(write(list, { type: 'buffer', bookType }));
  expect(csvOfWorkbook(content).csv).toBe('Party,Cl. Bal.\r\nAsha,3400.5\r\n');
});

it('reads the table of a web page word for word', () => {
  // Cells without an end, marks inside them and numbered letters all occur here. "1-10" must not
  // become a date, nor "00 12" lose its zeros. "&#38;amp;" must be read once only, as "&amp;".
  const page =
    '<html><body><table><tr><th>Pack<th>Code</tr><tr><td>1-10<br>tab<td><b>00</b><span> </span>12<tr><td>15&#39;S &#x20B9;&#2310;<td>&#38;amp;</table></body></html>';
  expect(csvOfWorkbook(Buffer.from(page)).csv).toBe("Pack,Code\r\n1-10 tab,00 12\r\n15'S ₹आ,&amp;\r\n");
});

it('shows a value that Excel could not work out, or has not, as one that is missing', () => {
  const sheet = utils.aoa_to_sheet([['Party', 'Due'], ['Asha'], ['Ravi'], ['Zoe']]);
  // An error, a formula saved without a result, and a formula whose result is an empty text: only
  // the last counts as an empty cell.
  Object.assign(sheet, {
    B2: { t: 'e', v: 0x17 },
    B3: { t: 'z', f: 'C3-D3' },
    B4: { t: 's', v: '', f: 'IF(C4=0,"",C4)' },
  });
  const workbook = write(utils.book_new(sheet, 'List'), { type: 'buffer', bookType: 'xlsx' });
  expect(csvOfWorkbook(workbook).csv).toBe('Party,Due\r\nAsha,#REF!\r\nRavi,#N/A\r\nZoe,\r\n');
});

it('says that a workbook has a password', () => {
  // A workbook with a password is a container with these two entries in place of its sheets.
  const locked = CFB.utils.cfb_new();
  const version = Buffer.from('0400040040000000', 'hex');
  CFB.utils.cfb_add(locked, '/EncryptionInfo', Buffer.concat([version, Buffer.from('<encryption/>')]));
  CFB.utils.cfb_add(locked, '/EncryptedPackage', Buffer.alloc(64));
  const content = Buffer.from(CFB.write(locked, { type: 'buffer' }) as Buffer);
  expect(() => csvOfWorkbook(content)).toThrow('has a password');
});

it('opens nothing that is no workbook, or that would fill the machine', () => {
  // One MiB above the limit when unpacked, so it is refused by the size that the archive states.
  // Of the others, "hello" has no known beginning, and the four bytes begin like a packed workbook
  // but hold none.
  const huge = zipSync({ 'xl/workbook.xml': new Uint8Array(65 * 1024 * 1024) });
  for (const content of [Buffer.from('hello'), Buffer.from('504b0304', 'hex'), Buffer.from(huge)]) {
    expect(() => csvOfWorkbook(content)).toThrow('Save it again as .xlsx or as CSV');
  }
  // One cell above the limit in a file of under 5 MB, so it is the count that refuses it, with
  // another message.
  const cells = '<row><c/></row>'.repeat(300_001);
  const full = zipSync({ 'xl/worksheets/sheet1.xml': strToU8(`<sheetData>${cells}</sheetData>`) });
  expect(() => csvOfWorkbook(Buffer.from(full))).toThrow('Split it');
});

it('reads long blanks without keeping others waiting', () => {
  // A pattern that looked for a line break anew from each blank would take about 32,000² / 2, or
  // 512 million, steps for one cell.
  const cells = Array.from({ length: 10 }, (_, row) => [`${row}${' '.repeat(32_000)}x\r\n y`]);
  const content = Buffer.from(write(utils.book_new(utils.aoa_to_sheet(cells), 'List'), { type: 'buffer' }));
  const start = performance.now();
  expect(csvOfWorkbook(content).csv).toMatch(/^0 +x y\r\n/);
  expect(performance.now() - start).toBeLessThan(1000);
});
