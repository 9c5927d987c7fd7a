import { compact } from '@/devices/imports/columnMapping';
import type { CsvRecord, CsvTable } from '@/devices/imports/csvTable';

/** "Closing Balance", "Cl. Bal.", "Cl. Balance Dr / Cr", and "Balance" when there is an opening one, too. */
const BALANCE_NOW = /^(?:cl(?:osing)?|net|current)?bal(?:ance)?(?:amount|amt|(?:debit|dr).*)?$/;

/** Whether a column is called as if it held what is owed now, not what was at the start of the year. */
export function saysBalanceNow(header = ''): boolean {
  return BALANCE_NOW.test(compact(header));
}

/** What stands in a column that says on which side each balance is. */
const SIDE = /^(?:d(?:r|ebit)?|c(?:r|redit)?)?[.-]?$/i;

function sideOf(mark: string): string {
  const [letter = ''] = mark.toUpperCase();
  return /[DC]/.test(letter) ? ` ${letter}r` : '';
}

/** Telephone numbers are larger. */
const isMoney = (cell: string) => Number(cell.replace(/[₹,\s]/g, '')) < 1e9;

const cellAt = ({ fields }: CsvRecord, place: number) => (fields[place] ?? '').trim();
const isOwed = (row: CsvRecord, place: number) => /[1-9]/.test(cellAt(row, place));

/**
 * The table with each balance and its side in one cell, as "300 Cr". A list may have the side in a column of its own,
 * or two columns, "Debit" and "Credit".
 */
export function withSides(table: CsvTable): CsvTable {
  const { headers, rows } = table;
  const credits = headers.map((_, place) => (isDebitBesideCredit(table, place) ? place + 1 : -1));
  const balances = headers.map((_, place) => balanceOf(table, place));
  const sides = headers.map((_, place) => balances.indexOf(place));

  function cellOf(row: CsvRecord, place: number): string {
    const [cell, credit = -1, side = -1] = [cellAt(row, place), credits[place], sides[place]];
    if (side >= 0) return cell && cell + sideOf(cellAt(row, side));
    if (credit < 0) return cell;
    const owed = [isOwed(row, place) && `${cell} Dr`, isOwed(row, credit) && `${cellAt(row, credit)} Cr`];
    return owed.filter(Boolean).join(' ');
  }
  const places = headers.flatMap((_, place) => ([...credits, ...sides].includes(place) ? [] : place));
  return {
    headers: places.map((place) =>
      [headers[place], headers[credits[place] ?? -1]].filter((name) => name !== undefined).join(' / '),
    ),
    rows: rows.map((row) => ({ ...row, fields: places.map((place) => cellOf(row, place)) })),
  };
}

function isDebitBesideCredit({ headers, rows }: CsvTable, place: number): boolean {
  const [debit, credit] = [compact(headers[place] ?? ''), compact(headers[place + 1] ?? '')];
  if (!/(?:debit|dr)$/.test(debit) || !/(?:credit|(?<!dr)cr)$/.test(credit)) return false;
  // Amounts on both sides of one row may say what went to and fro, not what is owed.
  return saysBalanceNow(debit) || !rows.some((row) => isOwed(row, place) && isOwed(row, place + 1));
}

/** The column of the balances whose sides stand in this one; undefined when it holds something else. */
function balanceOf({ headers, rows }: CsvTable, side: number): number | undefined {
  const cellsAt = (place: number) => rows.map((row) => cellAt(row, place)).filter(Boolean);
  const marks = cellsAt(side);
  if (!marks.some(sideOf) || !marks.every((mark) => SIDE.test(mark))) return undefined;
  const beside = [side - 1, side + 1].filter((place) => {
    const amounts = cellsAt(place);
    return 2 * amounts.filter(isMoney).length > amounts.length;
  });
  return beside.find((place) => saysBalanceNow(headers[place])) ?? beside[0];
}
