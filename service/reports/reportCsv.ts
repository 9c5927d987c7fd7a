import type { FastifyReply } from 'fastify';

import { csvOf } from '../imports/csvOf';

/** A report as a table for a spreadsheet. Amounts are given as numbers, in rupees. */
export interface ReportSheet {
  headings: string[];
  rows: (string | number | null)[][];
}

/** A spreadsheet would run such a text as a formula, and customers' names end up in spreadsheets. */
const FORMULA = /^[=+\-@\t\r]/;

/** Answers with a file for a spreadsheet. */
export function reportCsv(reply: FastifyReply, { headings, rows }: ReportSheet): string {
  reply.type('text/csv; charset=utf-8');
  const written = [headings, ...rows].map((row) =>
    row.map((cell) => {
      if (typeof cell === 'number') return String(cell);
      return cell && FORMULA.test(cell) ? `'${cell}` : cell;
    }),
  );
  return csvOf(written);
}
