/*
 * Checks parseCsv in two ways: short texts for the rules of a single field, and whole files for
 * the line at which a record begins. Line numbers matter because problems are reported by them,
 * and a quoted field may span several lines. Errors are compared as well, with the line they name.
 */
import { parseCsv } from './parseCsv';

/**
 * Leaves out the line numbers, and gives an error as its bare text so that a failed reading shows
 * up in the comparison.
 */
function fieldsOf(text: string | null) {
  const parsed = parseCsv(text);
  return 'error' in parsed ? parsed.error : parsed.records.map(({ fields }) => fields);
}

describe('comma-separated text', () => {
  it.each([
    ['a quoted comma', 'a,"b,c",d', ['a', 'b,c', 'd']],
    ['doubled quotes', '"say ""hi""",""""', ['say "hi"', '"']],
    ['text after a closing quote', '"ab"cd"e,f', ['abcd"e', 'f']],
    ['a quote that comes after a blank', 'a, "b,c"', ['a', ' "b', 'c"']],
    ['a quote inside a field', '5" pipe,x', ['5" pipe', 'x']],
    ['an empty last field', 'a,', ['a', '']],
    ['an empty last field after a quoted one', '"a",', ['a', '']],
    ['only commas', ',,', ['', '', '']],
    ['blanks, which stay', ' a ,\t', [' a ', '\t']],
    ['semicolons, which separate nothing', 'a;b', ['a;b']],
  ])('reads %s', (_what, text, fields) => {
    expect(fieldsOf(text)).toEqual([fields]);
  });

  // A lone pair of quotes gives one empty field, which counts as an empty line.
  it.each([[null], [''], ['\uFEFF'], ['\r\n\n\r'], ['""\n""']])('finds no record in %j', (text) => {
    expect(fieldsOf(text)).toEqual([]);
  });

  it('keeps the line of every record in a file with all that spreadsheets and people put into one', () => {
    // Asha's address holds two line breaks and an empty line follows, so Ravi is on 6. Meena
    // begins on 8 and has two breaks in quotes, which puts Last on 11.
    const file = [
      '\uFEFFName,Address,Due\r\n',
      'Asha,"12, MG Road\r\nnear the ""old"" temple\nPune",100\r\n',
      '\r\n',
      'Ravi,Flat 5"B",\r',
      '   \n',
      '"Meena"" S",,"\r\r"\n',
      'Last,"no line end"',
    ].join('');

    expect(parseCsv(file)).toEqual({
      records: [
        { line: 1, fields: ['Name', 'Address', 'Due'] },
        { line: 2, fields: ['Asha', '12, MG Road\r\nnear the "old" temple\nPune', '100'] },
        { line: 6, fields: ['Ravi', 'Flat 5"B"', ''] },
        { line: 7, fields: ['   '] },
        { line: 8, fields: ['Meena" S', '', '\r\r'] },
        { line: 11, fields: ['Last', 'no line end'] },
      ],
    });
  });

  it('names the line on which a quote was opened that never closes', () => {
    const file = 'a\n"b\nb"\n\nc,d"\n\nx,"y ""z""\n1,2\n3,4';
    expect(parseCsv(file)).toEqual({ error: 'A quote opened on line 7 is never closed.' });
  });
});
