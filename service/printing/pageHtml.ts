/*
 * Builds a complete printable web page as one string from a sender, a title and a finished body.
 * pageHtml sets these into a skeleton through the html tag, which escapes plain strings and lets
 * Html pieces through as they are, and takes out the bare markup only at the very end. STYLE goes
 * onto every page; a register gets REGISTER after it, which adds to those rules.
 */
import { withWordBreaks } from '@/format/lineBreaks';

import { html, type Html } from './html';

interface Page {
  /** Names the file when the page is saved, and stands at the foot of each further page. */
  name: string;
  /** Who made it, then address, registrations and the like. */
  from: string;
  /**
   * Each entry becomes a line of its own below the name, in this order.
   */
  fromDetails: string[];
  /** What it is, then its number, its day or its span. */
  title: string;
  details: string[];
  /** Has wide pages, and a new one for each table. */
  isRegister?: boolean;
  /**
   * Has to be Html: a plain string would be escaped, and its tags would show as text.
   */
  body: Html;
}

/**
 * A document as a web page to print on A4 or A5. It holds its styles itself, so nothing has to be loaded for
 * it.
 */
export function pageHtml({ name, from, fromDetails, title, details, isRegister, body }: Page): string {
  // JSON.stringify gives the name the quotes that a CSS string needs, and html then escapes them
  // so that they don't end the style attribute early. The stylesheet reads the result as
  // var(--name).
  return html`<!doctype html>
    <html lang="en" style="--name: ${JSON.stringify(name)}">
      <head>
        <meta charset="utf-8" />
        <title>${name}</title>
        ${STYLE} ${isRegister ? REGISTER : null}
      </head>
      <body>
        <header>
          <div>
            <h1>${from}</h1>
            ${fromDetails.map(line)}
          </div>
          <div class="number"><b>${title}</b>${details.map(line)}</div>
        </header>
        ${body}
      </body>
    </html>`.markup;
}

/**
 * Gives a text a block of its own, so that several stack up. In a table cell STYLE sets each such
 * block after the first one smaller.
 */
export function line(text: string): Html {
  return html`<div>${withWordBreaks(text)}</div>`;
}

/**
 * The narrow rules at the end apply below 150mm because A5 measures 148 by 210 mm, whichever way
 * it is turned, while the shorter side of A4 is 210 mm.
 */
const STYLE = html`<style>
  /* Without a size, so that the print screen still lets people choose the paper. */
  @page {
    margin: 12mm 14mm;
    @bottom-left {
      content: var(--name);
      font-size: 8pt;
    }
    @bottom-right {
      content: counter(page) ' / ' counter(pages);
      font-size: 8pt;
    }
  }
  @page :first {
    @bottom-left {
      content: none;
    }
  }
  html {
    font:
      10pt/1.4 'Noto Sans',
      'Segoe UI',
      Roboto,
      'Noto Sans Devanagari',
      'Nirmala UI',
      sans-serif;
    color: #1b1b1f;
  }
  body {
    margin: 0;
  }
  h1 {
    font-size: 1.6em;
    margin: 0;
  }
  h2 {
    margin: 2mm 0;
  }
  h2,
  thead {
    break-after: avoid;
  }
  header,
  section {
    display: flex;
    justify-content: space-between;
    gap: 2em;
    margin-bottom: 1.4em;
  }
  header {
    border-bottom: 1.5pt solid;
    padding-bottom: 0.8em;
  }
  table {
    border-collapse: collapse;
    font-size: 0.9em;
    line-height: 1.25;
    width: 100%;
    margin-bottom: 1.5em;
  }
  tr,
  section {
    break-inside: avoid;
  }
  th,
  td {
    border-bottom: 0.25pt solid #c6c6d0;
    padding: 0.7mm 1.2mm;
    text-align: left;
    vertical-align: top;
  }
  .number {
    font-variant-numeric: tabular-nums;
    text-align: right;
    white-space: nowrap;
  }
  /* What is said below a name or an amount, about it. */
  td > div + div {
    font-size: 0.9em;
  }
  /* A pack's name may need two lines, but not one for each word. */
  .quantity {
    min-width: 7em;
    white-space: normal;
  }
  /* Sums and signatures are a row of the table, so that no page has them without an item. */
  .end {
    break-before: avoid;
  }
  .end > td {
    border: 0;
    /* Long notes widen no column above them. */
    max-width: 0;
    padding: 1.5em 0 0;
  }
  .end table {
    font-size: 1em;
    margin: 0;
    width: 45%;
  }
  .end tr:last-child td {
    border: 0;
    font-size: 1.4em;
    font-weight: 700;
  }
  .fill {
    border-bottom: 0.5pt solid;
    min-width: 90mm;
    padding-top: 3mm;
  }
  .signature {
    display: flex;
    flex-direction: column;
    min-height: 5.5em;
    text-align: center;
  }
  .signature:last-child {
    margin-left: auto;
  }
  .signature div:last-child {
    margin-top: auto;
  }
  /* A5 */
  @media (max-width: 150mm), (max-height: 150mm) {
    html {
      font-size: 8pt;
    }
    th,
    td {
      padding: 0.7mm 0.9mm;
    }
    th.number {
      white-space: normal;
    }
    .quantity {
      min-width: 5em;
    }
  }
</style>`;

/**
 * A new page begins only for a table that directly follows another, so the first one doesn't leave
 * an empty page before it.
 */
const REGISTER = html`<style>
  @page {
    size: landscape;
  }
  table + table {
    break-before: page;
  }
  /* Room to sign beside each entry. */
  td {
    height: 6.5mm;
  }
</style>`;
