/*
 * Turns a request for labels into one printable HTML document. The copies are checked and each
 * product and pack is looked up before anything is written, so a refused request leaves no new
 * barcode behind. Then each pack gets its code, the state is saved, and only after that are
 * pictures drawn and sheets put together. That order has to stay: a label must not show a number
 * that is not yet kept.
 */
import { setImmediate as nextRequest } from 'node:timers/promises';

import { LABELS_PER_SHEET, MOST_LABELS, type LabelRequest } from '@/features/catalog/products/labelSheet';
import type { ProductPack } from '@/features/catalog/products/pack';
import { withGoodBreaks, withWordBreaks } from '@/format/lineBreaks';

import { newBarcode, ownNumbers, packToMark } from './barcode';
import { barcodePicture } from './barcodePictures';
import { changeProduct, type Product } from './product';
import { html, type Html } from '../printing/html';
import { ownRecord } from '../records/records';
import type { State } from '../records/state';
import { fieldMessage, refuse } from '../server/refuse';
import type { Service } from '../server/service';

interface Label {
  product: string;
  pack: string;
  code: string;
  /** The code as a PNG picture. */
  picture: Buffer;
}

/**
 * Eight rows of 37 mm and three columns of 70 mm fill 296 by 210 mm of an A4 page, so a section
 * has room for 24 labels. LABELS_PER_SHEET has to agree with this grid.
 */
const STYLE = html`<style>
  @page {
    size: A4;
    margin: 0;
  }
  body {
    font:
      8pt/1.25 'Noto Sans',
      'Segoe UI',
      Roboto,
      sans-serif;
    margin: 0;
  }
  section {
    display: grid;
    grid-template: repeat(8, 37mm) / repeat(3, 70mm);
    break-after: page;
  }
  section:last-child {
    break-after: auto;
  }
  div {
    display: flex;
    flex-direction: column;
    align-items: center;
    justify-content: center;
    overflow: hidden;
    padding: 2mm 4mm;
    box-sizing: border-box;
    text-align: center;
  }
  b {
    font-size: 9pt;
    display: -webkit-box;
    -webkit-box-orient: vertical;
    -webkit-line-clamp: 3;
    overflow: hidden;
  }
  img {
    height: 13mm;
    width: 46mm;
    image-rendering: pixelated;
  }
</style>`;

/** Barcode labels for the shelf and for packs without a barcode of their own, as a document to print. */
export async function labelSheets(
  { state, save }: Pick<Service, 'state' | 'save'>,
  owner: Pick<Product, 'organizationId'>,
  { items }: LabelRequest,
): Promise<string> {
  checkCopies(items.map(({ copies }) => copies));
  const wanted = items.map(({ productId, packId, copies }) => {
    const product = ownRecord(state.products, owner, productId) ?? refuse('product.not_found');
    return { productId, pack: packToMark(product, packId), copies };
  });
  // From here until the save nothing is awaited, so no other request can change the products
  // between the lookup and the new codes.
  const nextNumber = ownNumbers(state, owner);
  const coded = wanted.map(({ productId, pack, copies }) => {
    // Read again from the state because codeFor may have replaced this product for an earlier
    // item. With the older copy, a second pack of the same product would overwrite the barcode
    // that the first one just got.
    const product = state.products.get(productId) as Product;
    return {
      product: product.name,
      pack: pack.name,
      code: codeFor(state, product, pack, nextNumber),
      copies,
    };
  });
  // What is printed can't be taken back: no other pack may get its number.
  await save();
  const labels: Label[] = [];
  for (const { copies, ...printed } of coded) {
    // One picture is drawn per item, and its copies share the same label object.
    const label = { ...printed, picture: await barcodePicture(printed.code) };
    labels.push(...Array.from({ length: copies }, () => label));
    // Others are served between two pictures.
    await nextRequest();
  }
  return sheetsHtml(labels);
}

function checkCopies(copies: number[]): void {
  // An amount that is no number makes the total useless, but the check of each count refuses it
  // anyway. That check also stops 5 and -2, whose sum of 3 would pass. An empty list passes and
  // gives a document without sheets.
  const total = copies.reduce((sum, count) => sum + count, 0);
  if (copies.every((count) => Number.isInteger(count) && count > 0) && total <= MOST_LABELS) return;
  const sentence = fieldMessage('inclusiveBetween', {
    propertyName: 'How many labels',
    from: 1,
    to: MOST_LABELS,
  });
  refuse('validation_failed', { errors: { copies: [sentence] } });
}

/** The code on the pack's labels; a pack without one gets a number of the shop's own, and keeps it. */
function codeFor(state: State, product: Product, pack: ProductPack, nextNumber: () => string): string {
  // Retired barcodes are passed over, so a pack that has only those gets a new number.
  const known = product.barcodes.find(({ packId, isActive }) => isActive && packId === pack.id);
  if (known) return known.code;
  const code = nextNumber();
  changeProduct(state, product, { barcodes: [...product.barcodes, newBarcode(pack.id, 'Internal', code)] });
  return code;
}

/** The labels as A4 sheets that load nothing from elsewhere. */
function sheetsHtml(labels: Label[]): string {
  // The last sheet may be partly filled: with 24 to a sheet, 50 labels give sheets of 24, 24 and
  // 2.
  const sheets = Array.from({ length: Math.ceil(labels.length / LABELS_PER_SHEET) }, (_, sheet) =>
    labels.slice(sheet * LABELS_PER_SHEET, (sheet + 1) * LABELS_PER_SHEET),
  );
  return html`<!doctype html>
    <html lang="en">
      <head>
        <meta charset="utf-8" />
        <title>Barcode labels</title>
        ${STYLE}
      </head>
      <body>
        ${sheets.map((sheet) => html`<section>${sheet.map(labelHtml)}</section>`)}
      </body>
    </html>`.markup;
}

function labelHtml({ product, pack, code, picture }: Label): Html {
  // The picture is written into the page as a data URL, so printing waits for no further request.
  // Its alt text is empty because the code stands below it as text.
  return html`<div>
    <b>${withWordBreaks(withGoodBreaks(product))}</b>
    <span>${pack}</span>
    <img src="data:image/png;base64,${picture.toString('base64')}" alt="" />
    <span>${code}</span>
  </div>`;
}
