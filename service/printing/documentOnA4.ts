import { formatInr } from '@/format/money';

import { html, type Html } from './html';
import { line, pageHtml } from './pageHtml';
import type { PrintedDocument, PrintedItem, PrintedSum } from './printedDocument';

/** The document as an A4 page. */
export function documentOnA4(document: PrintedDocument): string {
  const { from, fromDetails, title, number, date, items, sums, total } = document;
  return pageHtml({
    name: number,
    from,
    fromDetails,
    title,
    details: [number, date],
    body: html`<section><div>${document.to.map(line)}</div></section>
      <table>
        <thead>
          <tr>
            ${['Item', 'HSN/SAC', 'Batch', 'Exp'].map((heading) => html`<th>${heading}</th>`)}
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
      <section>
        <div>${document.notes.map(line)}</div>
        <div class="signature">${[`For ${from}`, 'Authorised signatory'].map(line)}</div>
      </section>`,
  });
}

function itemRow({ name, hsnCode, batch, expiry, quantity, ratePercent, ...item }: PrintedItem): Html {
  const discount = item.discount > 0 ? formatInr(item.discount) : '';
  const figures = [formatInr(item.price), discount, `${ratePercent}%`, formatInr(item.amount)];
  return html`<tr>
    ${[name, hsnCode, batch, expiry].map((text) => html`<td>${text}</td>`)}
    <td class="number quantity">${quantity}</td>
    ${figures.map((text) => html`<td class="number">${text}</td>`)}
  </tr>`;
}

function sumRow({ label, amount }: PrintedSum): Html {
  return html`<tr>
    <td>${label}</td>
    <td class="number">${formatInr(amount)}</td>
  </tr>`;
}
