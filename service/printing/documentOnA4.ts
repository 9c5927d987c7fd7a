/*
 * Lays out a printed document for A4 by filling the body of the shared page frame, which pageHtml
 * completes with the sender, title and details. Items become rows of eight columns, and one last
 * row across all of them holds the notes, the sums and the signatures. That row's colspan must
 * change along with the number of columns.
 */
import { withGoodBreaks } from '@/format/lineBreaks';
import { formatInr } from '@/format/money';

import { html, type Html } from './html';
import { line, pageHtml } from './pageHtml';
import type { PrintedDocument, PrintedItem } from './printedDocument';
import { given, labelled, priceText, rupees } from './printedTexts';

/** The document as an A4 page. */
export function documentOnA4(document: PrintedDocument): string {
  const { from, fromDetails, title, copy, number, date, to, toFill = [], gst, items, sums, total } = document;
  // Each inner list is one signature block and each text in it a line. On a prescription the
  // pharmacist's block is put in front, which gives two blocks: one of a single line, then one of
  // two.
  const signatures = [[`For ${from}`, 'Authorised signatory']];
  if (document.isOnPrescription) signatures.unshift(['Registered pharmacist']);
  return pageHtml({
    name: number,
    from,
    fromDetails,
    title,
    details: given(copy, number, date),
    body: html`<section>
        <div>${to.map(line)} ${toFill.map((label) => html`<div class="fill">${label}</div>`)}</div>
      </section>
      <table>
        <thead>
          <tr>
            ${['Item', 'HSN/SAC', 'Batch', 'Exp'].map((heading) => html`<th>${heading}</th>`)}
            ${[['Qty'], ['Price', gst], ['GST'], ['Amount', gst]].map(
              (heading) => html`<th class="number">${heading.map(line)}</th>`,
            )}
          </tr>
        </thead>
        ${items.map(itemRow)}
        <tr class="end">
          <td colspan="8">
            <section>
              <div>${document.notes.map(line)}</div>
              <table>
                ${sums.map(({ label, amount }) => sumRow(label, rupees(amount)))}
                ${sumRow(total.label, formatInr(total.amount))}
              </table>
            </section>
            <section>
              ${signatures.map((lines) => html`<div class="signature">${lines.map(line)}</div>`)}
            </section>
          </td>
        </tr>
      </table>`,
  });
}

function itemRow({ name, maker, discount, ...item }: PrintedItem): Html {
  const { hsnCode, batch, expiry, quantity, price, ratePercent, amount } = item;
  // The discount shares the cell of the amount instead of having a column. At a discount of 0 the
  // second argument is false, so no "Disc." text is made.
  const paid = given(rupees(amount), discount > 0 && `Disc. ${rupees(discount)}`);
  return html`<tr>
    <td>${given(withGoodBreaks(name), labelled('Mfr', maker)).map(line)}</td>
    ${[hsnCode, batch, expiry].map((text) => html`<td>${text}</td>`)}
    <td class="number quantity">${withGoodBreaks(quantity)}</td>
    ${[[priceText(price)], [`${ratePercent}%`], paid].map(
      (lines) => html`<td class="number">${lines.map(line)}</td>`,
    )}
  </tr>`;
}

/**
 * Takes the amount as finished text, since the caller formats the total differently from the sums
 * above it.
 */
function sumRow(label: string, amount: string): Html {
  return html`<tr>
    <td>${label}</td>
    <td class="number">${amount}</td>
  </tr>`;
}
