/*
 * Turns a report's tables of raw cells into a printable page for one branch. reportHtml takes the
 * sender from letterhead and the span from the report's dates, and hands both to pageHtml with the
 * tables that tableHtml has made. There the headings decide how a column is aligned, while written
 * decides by the type of each cell how it is formatted.
 */
import type { ReportRange } from '@/features/reports/periods/reportPeriod';
import { formatBusinessDate } from '@/format/dates';
import { withWordBreaks } from '@/format/lineBreaks';

import { html, type Html } from './html';
import { letterhead } from './letterhead';
import { line, pageHtml } from './pageHtml';
import { rupees } from './printedTexts';
import type { State } from '../records/state';
import type { Branch } from '../setup/branch';

/** A text, some lines of text, or an amount in rupees. */
export type Cell = string | string[] | number | null;

export interface PrintedTable {
  title?: string;
  /** A column of amounts or quantities is written "#Value". */
  headings: string[];
  rows: Cell[][];
  total?: Cell[];
  /** Said in place of a table without rows. */
  empty: string;
  /** What else has to be known about its figures. */
  notes?: string[];
}

export interface PrintedReport extends ReportRange {
  title: string;
  tables: PrintedTable[];
  isRegister?: boolean;
}

/** A branch's report as an A4 page. */
export function reportHtml(
  state: State,
  branch: Branch,
  { title, from, to, tables, isRegister }: PrintedReport,
): string {
  const { from: business, fromDetails } = letterhead(
    { branchId: branch.id, branchGstin: branch.gstin },
    state,
  );
  // The Set drops a repeated date, so a report on a single day names that day once, without "to".
  const span = [...new Set([from, to])].map((date) => formatBusinessDate(date)).join(' to ');
  return pageHtml({
    name: `${title} ${span}`,
    from: business,
    fromDetails,
    title,
    details: [branch.name, span],
    isRegister,
    body: html`${tables.map(tableHtml)}`,
  });
}

function tableHtml({ title, headings, rows, total, empty, notes = [] }: PrintedTable): Html {
  const heading = title && html`<h2>${title}</h2>`;
  // The text stands in for the whole table, so a total or notes given with no rows aren't printed.
  if (rows.length === 0) return html`${heading} ${line(empty)}`;
  // Cells are matched to headings by position, so rows and total must keep the headings' order.
  // "#Value" aligns its column as numbers and is printed as "Value".
  const isNumber = headings.map((name) => name.startsWith('#'));
  const rowHtml = (cells: Cell[], bold = false) =>
    html`<tr>
      ${cells.map(
        (cell, column) =>
          html`<td class="${isNumber[column] ? 'number' : ''}">
            ${bold ? html`<b>${written(cell)}</b>` : written(cell)}
          </td>`,
      )}
    </tr>`;
  const across = (content: Html | string) =>
    html`<tr>
      <td colspan="${headings.length}">${content}</td>
    </tr>`;
  // The title sits inside the table's head, which browsers repeat on each page that a long table
  // runs over.
  return html`<table>
    <thead>
      ${heading && across(heading)}
      <tr>
        ${headings.map(
          (name, column) =>
            html`<th class="${isNumber[column] ? 'number' : ''}">${name.replace('#', '')}</th>`,
        )}
      </tr>
    </thead>
    ${rows.map((cells) => rowHtml(cells))} ${total && rowHtml(total, true)} ${notes.map(across)}
  </table>`;
}

function written(cell: Cell): string | Html[] | null {
  if (Array.isArray(cell)) return cell.map(line);
  // The type is tested, not the value, so 0 is still printed as an amount, while null leaves the
  // cell empty. A number is written as rupees whatever its heading, so other figures have to come
  // as text.
  return typeof cell === 'number' ? rupees(cell) : cell && withWordBreaks(cell);
}
