/*
 * Builds a complete HTML page for a printed document as one string. The small helpers return Html
 * pieces that are nested in the page's template, and only the outermost piece is turned into text,
 * through its markup. The document's number serves as the page title too.
 */
import { formatInr } from '@/format/money';

import { html, type Html } from './html';
import { PAGE_STYLE } from './pageStyle';
import type { PrintedDocument, PrintedItem, PrintedSum } from './printedDocument';

/** The document as an A4 page that needs nothing from elsewhere. */
export function documentHtml(document: PrintedDocument): string {
  const { from, title, number, date, items, sums, total } = document;
  return html`<!doctype html>
    <html lang="en">
      <head>
        <meta charset="utf-8" />
        <title>${number}</title>
        ${PAGE_STYLE}
      </head>
      <body>
        <header>
          <div>
            <h1>${from}</h1>
            ${document.fromDetails.map(line)}
          </div>
          <div class="number"><b>${title}</b>${line(number)}${line(date)}</div>
        </header>
        <section><div>${document.to.map(line)}</div></section>
        <table>
          <thead>
            <tr>
              ${['Item', 'HSN', 'Batch', 'Exp'].map((heading) => html`<th>${heading}</th>`)}
              ${['Qty', 'Price', 'Disc.', 'GST', 'Amount'].map(
                (heading) => html`<th class="number">${heading}</th>`,
              )}
            </tr>
          </thead>
          ${items.map(itemRow)}
        </table>
        <table class="sums">
          ${[...sums, total].map(sumRow)}
        </table>
        ${document.notes.map(line)}
      </body>
    </html>`.markup;
}

function line(text: string): Html {
  return html`<div>${text}</div>`;
}

/**
 * Gives nine cells, in the order of the nine headings: four texts, the quantity, then four
 * figures. A column added here needs a heading as well.
 */
function itemRow({ name, hsnCode, batch, expiry, quantity, ratePercent, ...item }: PrintedItem): Html {
  // Without a discount the text is empty but its cell stays, so that GST and the amount keep their
  // columns.
  const discount = item.discount > 0 ? formatInr(item.discount) : '';
  const figures = [formatInr(item.price), discount, `${ratePercent}%`, formatInr(item.amount)];
  return html`<tr>
    ${[name, hsnCode, batch, expiry].map((text) => html`<td>${text}</td>`)}
    <td class="number words">${quantity}</td>
    ${figures.map((text) => html`<td class="number">${text}</td>`)}
  </tr>`;
}

/**
 * The total passes through here too, as the last row after the sums.
 */
function sumRow({ label, amount }: PrintedSum): Html {
  return html`<tr>
    <td>${label}</td>
    <td class="number">${formatInr(amount)}</td>
  </tr>`;
}
