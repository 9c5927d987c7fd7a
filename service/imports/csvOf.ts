/**
 * Turns rows of cells into CSV, with a CRLF after each row.
 */
export type Cell = string | boolean | Date | null;

const NEEDS_QUOTES = /[",\r\n]|^\s|\s$/;

export function csvOf(rows: Cell[][]): string {
  return rows.map((row) => `${row.map(fieldOf).join(',')}\r\n`).join('');
}

function fieldOf(cell: Cell): string {
  // A date becomes its UTC day, ten characters long, as 2027-03-31.
  const text = cell instanceof Date ? cell.toISOString().slice(0, 'YYYY-MM-DD'.length) : String(cell ?? '');
  return NEEDS_QUOTES.test(text) ? `"${text.replaceAll('"', '""')}"` : text;
}
