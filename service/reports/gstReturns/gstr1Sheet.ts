/*
 * Lays out one section of a finished GSTR-1 as headings and rows for CSV. The section picks a
 * builder, which turns the report's rows into cells through shared helpers for dates, places and
 * rate columns. Amounts come from the report as they are; only the HSN total is added up here.
 * Cells are matched to headings by position alone, so a column has to be added or moved in both.
 */
import { isSection, type GstSection } from '@/features/reports/gstReturns/gstReturns';
import { MONTHS } from '@/format/dates';
import { sumOfRupees } from '@/format/money';

import type { ReportSheet } from '../reportCsv';
import type { DocumentRow, Gstr1 } from './gstr1';
import type { State } from '../../records/state';
import { refuse } from '../../server/refuse';
import { stateNameOf } from '../../setup/gstStates';
import { hsnCodeId } from '../../tax/hsnCode';

/** A table of the return as the tax office's own spreadsheet has it. */
export function gstr1Sheet(
  state: State,
  organizationId: string,
  section: string | undefined,
  report: Gstr1,
): ReportSheet {
  // The builders are functions, so only the section asked for is laid out. Typing the record by
  // GstSection makes a new section fail to compile until it has a builder here.
  const sheets: Record<GstSection, () => ReportSheet> = {
    // A bill has one row for each of its taxed rates, and every row repeats the value of the whole
    // bill. A bill of 1,000 with goods at 5% and 12% gives two rows that both say 1,000, so this
    // column must not be added up.
    b2b: () => ({
      headings: [
        'GSTIN/UIN of Recipient',
        'Receiver Name',
        'Invoice Number',
        'Invoice date',
        'Invoice Value',
        'Place Of Supply',
        'Reverse Charge',
        'Applicable % of Tax Rate',
        'Invoice Type',
        'E-Commerce GSTIN',
        ...RATED,
      ],
      rows: report.b2b.map((row) => [
        row.gstin,
        row.name,
        row.number,
        dateText(row.date),
        row.value,
        placeText(row.place),
        'N',
        null,
        'Regular B2B',
        null,
        ...rated(row),
      ]),
    }),
    b2cl: () => ({
      headings: [
        'Invoice Number',
        'Invoice date',
        'Invoice Value',
        'Place Of Supply',
        'Applicable % of Tax Rate',
        ...RATED,
        'E-Commerce GSTIN',
      ],
      rows: report.b2cl.map((row) => [
        row.number,
        dateText(row.date),
        row.value,
        placeText(row.place),
        null,
        ...rated(row),
        null,
      ]),
    }),
    // These rows are already net of credit notes, so an amount is negative when more came back in
    // the month than was sold at that place and rate.
    b2cs: () => ({
      headings: ['Type', 'Place Of Supply', 'Applicable % of Tax Rate', ...RATED, 'E-Commerce GSTIN'],
      rows: report.b2cs.map((row) => ['OE', placeText(row.place), null, ...rated(row), null]),
    }),
    // Taxable values are positive although returned supplies are held as negative: gstr1 has
    // turned the sign for credit notes.
    cdnr: () => ({
      headings: [
        'GSTIN/UIN of Recipient',
        'Receiver Name',
        'Note Number',
        'Note Date',
        'Note Type',
        'Place Of Supply',
        'Reverse Charge',
        'Note Supply Type',
        'Note Value',
        'Applicable % of Tax Rate',
        ...RATED,
      ],
      rows: report.cdnr.map((row) => [
        row.gstin,
        row.name,
        row.number,
        dateText(row.date),
        'C',
        placeText(row.place),
        'N',
        'Regular B2B',
        row.value,
        null,
        ...rated(row),
      ]),
    }),
    cdnur: () => ({
      headings: [
        'UR Type',
        'Note Number',
        'Note Date',
        'Note Type',
        'Place Of Supply',
        'Note Value',
        'Applicable % of Tax Rate',
        ...RATED,
      ],
      rows: report.cdnur.map((row) => [
        'B2CL',
        row.number,
        dateText(row.date),
        'C',
        placeText(row.place),
        row.value,
        null,
        ...rated(row),
      ]),
    }),
    // There are at most four rows, one for each pairing of the two flags; a pairing without
    // untaxed supplies has no row.
    exempt: () => ({
      headings: [
        'Description',
        'Nil Rated Supplies',
        'Exempted(other than nil rated/non GST supply)',
        'Non-GST Supplies',
      ],
      rows: report.exempt.map(({ isInterState, isRegistered, nilRated, exempt, nonGst }) => [
        `${isInterState ? 'Inter' : 'Intra'}-State supplies to ${isRegistered ? 'registered' : 'unregistered'} persons`,
        nilRated,
        exempt,
        nonGst,
      ]),
    }),
    // Two tables share one sheet. The first title stands in as the headings, so the real column
    // names go in as an ordinary row, and an empty row parts the tables. Both titles and column
    // rows stay even when a table has no supplies.
    hsn: () => {
      const rowsFor = (isRegistered: boolean) =>
        report.hsn
          .filter((row) => row.isRegistered === isRegistered)
          .map((row) => hsnRow(state, organizationId, row));
      return {
        headings: ['hsn(b2b)'],
        rows: [HSN, ...rowsFor(true), [], ['hsn(b2c)'], HSN, ...rowsFor(false)],
      };
    },
    docs: () => ({
      headings: ['Nature of Document', 'Sr. No. From', 'Sr. No. To', 'Total Number', 'Cancelled'],
      rows: report.documents.map(({ nature, from, to, total, cancelled }) => [
        NATURES[nature] ?? nature,
        from,
        to,
        total,
        cancelled,
      ]),
    }),
  };
  // A missing or unknown section is refused, and isSection narrows the text so that the lookup is
  // sure to find a builder.
  return isSection(section) ? sheets[section]() : refuse('gst_report.section_invalid');
}

/** Two sheets of that spreadsheet are alike: what businesses bought, and what everybody else did. */
const HSN = [
  'HSN',
  'Description',
  'UQC',
  'Total Quantity',
  'Total Value',
  'Rate',
  'Taxable Value',
  'Integrated Tax Amount',
  'Central Tax Amount',
  'State/UT Tax Amount',
  'Cess Amount',
];

/**
 * The total value is built from the taxable value and the taxes, not taken from the bills: 100
 * taxable with 2.50 CGST and 2.50 SGST gives 105. A code that isn't in the organization's list
 * keeps its row, with an empty description.
 */
function hsnRow(
  state: State,
  organizationId: string,
  row: Gstr1['hsn'][number],
): ReportSheet['rows'][number] {
  const { code, quantityCode, units, ratePercent, amounts } = row;
  const { taxable, igst, cgst, sgst, cess } = amounts;
  return [
    code,
    state.hsnCodes.get(hsnCodeId(organizationId, code))?.description ?? '',
    quantityCode,
    units,
    sumOfRupees([taxable, igst, cgst, sgst, cess]),
    ratePercent,
    taxable,
    igst,
    cgst,
    sgst,
    cess,
  ];
}

/** What the tax office calls documents. */
const NATURES: Record<string, string> = {
  Invoices: 'Invoices for outward supply',
  'Credit notes': 'Credit Note',
};

/**
 * These three headings belong to the three cells of rated, in the same order.
 */
const RATED = ['Rate', 'Taxable Value', 'Cess Amount'];

function rated({ ratePercent, amounts }: Pick<DocumentRow, 'ratePercent' | 'amounts'>): number[] {
  return [ratePercent, amounts.taxable, amounts.cess];
}

/** "05-Mar-2026" */
function dateText(date: string): string {
  // The date is cut up as text, so no time zone can shift the day. "2026-03-05" gives month "03",
  // which is index 2 and so "Mar"; the day keeps its leading zero.
  const [year, month, day] = date.split('-');
  return `${day}-${MONTHS.en[Number(month) - 1]}-${year}`;
}

/** "27-Maharashtra". The template takes a place only as it spells it itself, also where that is wrong. */
function placeText(place: string): string {
  // The spaces around "and" matter: they leave names such as Uttarakhand whole.
  const name = stateNameOf(place).replaceAll(' and ', ' & ');
  return `${place}-${place === '31' ? 'Lakshdweep' : name}`;
}
