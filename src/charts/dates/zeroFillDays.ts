import { dayNumber, dayText } from '@/format/dates';

/** What the server's sales summary tells of a day. */
export interface DayFigures {
  invoices: number;
  sales: number;
  refunds: number;
  netSales: number;
}

export const NO_SALES: DayFigures = { invoices: 0, sales: 0, refunds: 0, netSales: 0 };

type FilledDay<Row> = DayFigures & Partial<Row> & { date: string };

/** One row for each day from the first to the last; days that the server leaves out sold nothing. */
export function zeroFillDays<Row extends { date: string }>(
  rows: readonly Row[] | null | undefined,
  firstDate: string,
  lastDate: string,
): FilledDay<Row>[] {
  const first = dayNumber(firstDate);
  const last = dayNumber(lastDate);
  if (first === null || last === null) return [];

  const rowOfDay = new Map<string, Row>();
  for (const row of rows ?? []) {
    if (!rowOfDay.has(row.date)) rowOfDay.set(row.date, row);
  }
  return Array.from({ length: Math.max(0, last - first + 1) }, (_, index) => {
    const date = dayText(first + index);
    const row: Partial<Row> = rowOfDay.get(date) ?? {};
    return { ...NO_SALES, ...row, date };
  });
}
