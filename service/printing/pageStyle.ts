import { html } from './html';

/** How our A4 pages look. */
export const PAGE_STYLE = html`<style>
  @page {
    size: A4;
    margin: 14mm;
  }
  body {
    font:
      10pt/1.4 'Noto Sans',
      'Segoe UI',
      Roboto,
      sans-serif;
    color: #1b1b1f;
    margin: 0;
  }
  h1 {
    font-size: 16pt;
    margin: 0;
  }
  header,
  section {
    display: flex;
    justify-content: space-between;
    gap: 8mm;
    margin-bottom: 5mm;
  }
  header {
    border-bottom: 1.5pt solid;
    padding-bottom: 3mm;
  }
  table {
    border-collapse: collapse;
    width: 100%;
    margin-bottom: 5mm;
  }
  tr {
    break-inside: avoid;
  }
  th,
  td {
    border-bottom: 0.25pt solid #c6c6d0;
    padding: 1mm 1.5mm;
    text-align: left;
    vertical-align: top;
  }
  .number {
    font-variant-numeric: tabular-nums;
    text-align: right;
    white-space: nowrap;
  }
  .words {
    white-space: normal;
  }
  .sums {
    margin-left: auto;
    width: 45%;
  }
  .sums tr:last-child td {
    border: 0;
    font-size: 13pt;
    font-weight: 700;
  }
</style>`;
