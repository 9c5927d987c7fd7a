import type { ReportRange } from '@/features/reports/periods/reportPeriod';
import { formatBusinessDate } from '@/format/dates';
import { formatInr } from '@/format/money';

import { html, type Html } from './html';
import { letterhead } from './letterhead';
import { line, pageHtml } from './pageHtml';
import type { State } from '../records/state';
import type { Branch } from '../setup/branch';

/** A text, or an amount in rupees. */
type Cell = string | number | null;

interface PrintedTable {
  title?: string;
  /** A column of amounts or quantities is written "#Value". */
  headings: string[];
  rows: Cell[][];
  total?: Cell[];
  /** Said in place of a table without rows. */
  empty: string;
}

export interface PrintedReport extends ReportRange {
  title: string;
  tables: PrintedTable[];
  notes?: string[];
  isLandscape?: boolean;
}

/** A branch's report as an A4 page. */
export function reportHtml(
  state: State,
  branch: Branch,
  { title, from, to, tables, notes = [], isLandscape }: PrintedReport,
): string {
  const { from: business, fromDetails } = letterhead(
    { branchId: branch.id, branchGstin: branch.gstin },
    state,
  );
  const span = [...new Set([from, to])].map((date) => formatBusinessDate(date)).join(' to ');
  return pageHtml({
    name: `${title} ${span}`,
    from: business,
    fromDetails,
    title,
    details: [branch.name, span],
    isLandscape,
    body: html`${tables.map(tableHtml)} ${notes.map(line)}`,
  });
}

function tableHtml({ title, headings, rows, total, empty }: PrintedTable): Html {
  const isNumber = headings.map((heading) => heading.startsWith('#'));
  const rowHtml = (cells: Cell[], bold = false) =>
    html`<tr>
      ${cells.map((cell, column) => {
        const text = typeof cell === 'number' ? formatInr(cell, { symbol: false }) : cell;
        return html`<td class="${isNumber[column] ? 'number' : ''}">
          ${bold ? html`<b>${text}</b>` : text}
        </td>`;
      })}
    </tr>`;
  return html`${title && html`<h2>${title}</h2>`}
  ${
    rows.length === 0
      ? line(empty)
      : html`<table>
          <thead>
            <tr>
              ${headings.map(
                (heading, column) =>
                  html`<th class="${isNumber[column] ? 'number' : ''}">${heading.replace('#', '')}</th>`,
              )}
            </tr>
          </thead>
          ${rows.map((cells) => rowHtml(cells))} ${total && rowHtml(total, true)}
        </table>`
  }`;
}
