/*
 * Lays out finished labels, with their pictures already drawn, as a printable HTML document. It
 * reads and changes no state: labels are cut into groups of 24, each group becomes a section, and
 * each section prints as one page.
 */
import { html, type Html } from '../printing/html';

interface Label {
  product: string;
  pack: string;
  code: string;
  /** The code as a PNG picture. */
  picture: Buffer;
}

/**
 * Eight rows times three columns of the grid in STYLE; change both together, or labels run over
 * the page.
 */
const PER_SHEET = 24;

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
    -webkit-line-clamp: 2;
    overflow: hidden;
  }
  img {
    height: 13mm;
    width: 46mm;
    image-rendering: pixelated;
  }
</style>`;

/** The labels on sheets of 24, as an A4 document that needs nothing from elsewhere. */
export function labelSheetsHtml(labels: Label[]): string {
  // Rounding up keeps the rest: 30 labels give one sheet of 24 and one of 6. No labels give a body
  // without sections.
  const sheets = Array.from({ length: Math.ceil(labels.length / PER_SHEET) }, (_, sheet) =>
    labels.slice(sheet * PER_SHEET, (sheet + 1) * PER_SHEET),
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

/**
 * The fixed cell cuts off what doesn't fit, and a long product name ends after two lines, which
 * leaves room for the code.
 */
function labelHtml({ product, pack, code, picture }: Label): Html {
  return html`<div>
    <b>${product}</b>
    <span>${pack}</span>
    <img src="data:image/png;base64,${picture.toString('base64')}" alt="" />
    <span>${code}</span>
  </div>`;
}
