import { compact } from '@/devices/imports/columnMapping';
import type { CsvRecord, CsvTable } from '@/devices/imports/csvTable';
import { asciiDigits } from '@/format/typed';

/** "Closing Balance", "Cl. Bal.", "Outstanding", "Current Due", "Balance as on 31/12"; a due date or an old balance is none. */
const BALANCE_NOW =
  /^(?:cl(?:osing)?|net|current|total|amount)*(?:bal(?:ance)?|outstanding|os|dues?|closing)(?:dues?|amount|amt|in|rs|inr|ason.*|on\d.*|(?:debit|dr).*)*$/;

/** Whether a column is called as if it held what is owed now, not what was at the start of the year. */
export function saysBalanceNow(header = ''): boolean {
  const [name = '', credit] = header.split(' / ');
  return BALANCE_NOW.test(compact(credit ? name.replace(/^(?:debit|dr)\b/i, '') : name));
}

/** Whether a column holds debits and credits, of which each row has only one: "Dr Amt / Cr Amt". */
export function saysBothSides(header = ''): boolean {
  const [debit = '', credit = ''] = header.split(' / ').map(compact);
  return DEBIT.test(debit) && CREDIT.test(credit);
}

/** Books write "500 Dr", "(Dr)", "500 D" and "500 नामे", or "Cr. 500" and "500 जमा". */
const SIDE = /\(?(?<![\p{L}\p{M}])(?:(d(?:r|ebit)?|नामे?)|c(?:r|redit)?|जमा)(?![\p{L}\p{M}])\.?\)?/iu;

/** The side of an account on which an amount stands, if it says one, and the amount without it. */
export function splitSide(written: string): { side?: 'Dr' | 'Cr'; amount: string } {
  const [mark, debit] = SIDE.exec(written) ?? [];
  if (!mark) return { amount: written };
  return { side: debit ? 'Dr' : 'Cr', amount: written.replace(mark, '').trim() };
}

/** Telephone numbers are larger. */
const isMoney = (cell: string) => Number(asciiDigits(cell).replace(/[₹,\s]/g, '')) < 1e9;

const cellAt = ({ fields }: CsvRecord, place: number) => (fields[place] ?? '').trim();
const isOwed = (row: CsvRecord, place: number) => /[1-9]/.test(asciiDigits(cellAt(row, place)));

/**
 * The table with each balance and its side in one cell, as "300 Cr". A list may have the side in a column of its own,
 * or two columns, "Debit" and "Credit".
 */
export function withSides(table: CsvTable): CsvTable {
  const { headers, rows } = table;
  const credits = creditsBeside(table);
  const balances = headers.map((_, place) => balanceOf(table, place));
  const sides = headers.map((_, place) => balances.indexOf(place));

  function cellOf(row: CsvRecord, place: number): string {
    const [cell, credit = -1, side = -1] = [cellAt(row, place), credits[place], sides[place]];
    if (side >= 0) return [cell, cell && splitSide(cellAt(row, side)).side].filter(Boolean).join(' ');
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

const DEBIT = /(?:debit|dr)(?:bal(?:ance)?|amount|amt|rs)*$/;
const CREDIT = /(?:credit|(?<!dr)cr)(?:bal(?:ance)?|amount|amt|rs)*$/;

/** For each column of debits the one of credits, on whichever side it stands; -1 for any other column. */
function creditsBeside({ headers, rows }: CsvTable): number[] {
  const names = headers.map(compact);
  const credits = headers.map(() => -1);
  for (let place = 0; place + 1 < names.length; place += 1) {
    const isDebitFirst = DEBIT.test(names[place] ?? '');
    const [debit, credit] = isDebitFirst ? [place, place + 1] : [place + 1, place];
    if (!DEBIT.test(names[debit] ?? '') || !CREDIT.test(names[credit] ?? '')) continue;
    // Amounts on both sides of one row may say what went to and fro, not what is owed.
    const isBalance = saysBalanceNow(names[debit]);
    if (!isBalance && rows.some((row) => isOwed(row, debit) && isOwed(row, credit))) continue;
    credits[debit] = credit;
    place += 1;
  }
  return credits;
}

/** The column of the balances whose sides stand in this one; undefined when it holds something else. */
function balanceOf({ headers, rows }: CsvTable, side: number): number | undefined {
  const cellsAt = (place: number) => rows.map((row) => cellAt(row, place)).filter(Boolean);
  const marks = cellsAt(side);
  const sides = marks.map(splitSide);
  const isOfSides = sides.some((mark) => mark.side) && sides.every(({ amount }) => /^[.-]?$/.test(amount));
  if (!isOfSides) return undefined;
  const beside = [side - 1, side + 1].filter((place) => {
    const amounts = cellsAt(place);
    return 2 * amounts.filter(isMoney).length > amounts.length;
  });
  return beside.find((place) => saysBalanceNow(headers[place])) ?? beside[0];
}
