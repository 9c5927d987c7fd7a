import type { ReportRange } from '@/features/reports/periods/reportPeriod';
import { formatBusinessDate } from '@/format/dates';
import { formatInr } from '@/format/money';

import { letterhead } from './documentParts';
import { html, type Html } from './html';
import { PAGE_STYLE } from './pageStyle';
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

interface PrintedReport extends ReportRange {
  title: string;
  tables: PrintedTable[];
  notes?: string[];
}

/** A branch's report as an A4 page that needs nothing from elsewhere. */
export function reportHtml(
  state: State,
  branch: Branch,
  { title, from, to, tables, notes = [] }: PrintedReport,
): string {
  const head = letterhead({ branchId: branch.id, branchGstin: branch.gstin }, state);
  const span = [...new Set([from, to])].map((date) => formatBusinessDate(date)).join(' to ');
  return html`<!doctype html>
    <html lang="en">
      <head>
        <meta charset="utf-8" />
        <title>${title} ${span}</title>
        ${PAGE_STYLE}
      </head>
      <body>
        <header>
          <div>
            <h1>${head.from}</h1>
            ${[branch.name, ...head.fromDetails].map(line)}
          </div>
          <div class="number"><b>${title}</b>${line(span)}</div>
        </header>
        ${tables.map(tableHtml)} ${notes.map(line)}
      </body>
    </html>`.markup;
}

function line(text: string): Html {
  return html`<div>${text}</div>`;
}

function tableHtml({ title, headings, rows, total, empty }: PrintedTable): Html {
  const isNumber = headings.map((heading) => heading.startsWith('#'));
  const rowHtml = (cells: Cell[], bold = false) =>
    html`<tr>
      ${cells.map((cell, column) => {
        const isAmount = typeof cell === 'number';
        const text = isAmount ? formatInr(cell, { symbol: false }) : cell;
        // A quantity has its unit with it, and may need two lines.
        return html`<td class="${isNumber[column] ? 'number' : ''} ${isAmount ? '' : 'words'}">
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
