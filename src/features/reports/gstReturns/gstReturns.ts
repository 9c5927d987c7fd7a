import type { ApiClient } from '@/api/createApiClient';
import { withoutNulls } from '@/api/withoutNulls';
import type { GstRegistration } from '@/features/setup/registrations/gstRegistration';
import { sumOfRupees, type Rupees } from '@/format/money';

import { monthOf } from '../periods/reportPeriod';

/** Sums of GST; a missing or unreadable one counts as 0. */
export interface GstAmounts {
  taxable: Rupees;
  igst: Rupees;
  cgst: Rupees;
  sgst: Rupees;
  cess: Rupees;
}

interface GstRow {
  amounts: GstAmounts;
}

/** What was sold under one registration in a month. */
export interface Gstr1Report {
  gstin: string;
  /** One row for each rate of an invoice. */
  b2b?: (GstRow & { number: string })[];
  b2cs?: GstRow[];
  b2cl?: GstRow[];
  /** Credit notes to customers with a GSTIN, and to others. */
  cdnr?: GstRow[];
  cdnur?: GstRow[];
  exempt?: { nilRated: number; exempt: number; nonGst: number }[];
  documents?: IssuedDocuments[];
}

/** The numbers of one series that were used in the month. */
export interface IssuedDocuments {
  nature: string;
  from: string | null;
  to: string | null;
  total: number;
  cancelled: number;
}

/** The tax on the month's sales, and what was paid on purchases. */
export interface Gstr3bReport {
  outwardTaxable: GstAmounts;
  netInputTaxCredit: Omit<GstAmounts, 'taxable'>;
  outwardNilExempt: Rupees;
  outwardNonGst: Rupees;
}

/** The tables of GSTR-1 that can be exported, in the order of the return. */
export const SECTIONS = ['b2b', 'b2cs', 'b2cl', 'cdnr', 'cdnur', 'exempt', 'hsn', 'docs'] as const;
export type GstSection = (typeof SECTIONS)[number];

export function isSection(section: unknown): section is GstSection {
  return (SECTIONS as readonly unknown[]).includes(section);
}

/** The month with which GST returns and registers open: the present one. */
export function usualMonth(today: string): string {
  return monthOf(today);
}

/** The choices of the user that stay while the reports are open. */
export interface GstChoice {
  /** Undefined until one is chosen. */
  registrationId?: string;
  section: GstSection;
}

export const USUAL_GST_CHOICE: GstChoice = { section: 'b2b' };

/** The returns of one registration and month, with what they were asked for. */
export interface GstReturns {
  month: string;
  registrationId: string;
  gstr1: Gstr1Report;
  gstr3b: Gstr3bReport;
}

/** The registrations that have returns for a month, also when they were cancelled after it had begun. */
export function registrationsFor(
  registrations: readonly GstRegistration[],
  month: string,
): GstRegistration[] {
  return registrations.filter(
    ({ isActive, cancelledFrom }) => isActive || (cancelledFrom ?? '') > `${month}-01`,
  );
}

/** The registration whose returns are shown: the first one until another is chosen. */
export function shownRegistration(
  offered: readonly GstRegistration[],
  chosenId: string | undefined,
): GstRegistration | undefined {
  return offered.find(({ id }) => id === chosenId) ?? offered[0];
}

export async function fetchGstReturns(
  api: ApiClient,
  month: string,
  registrationId: string,
): Promise<GstReturns> {
  const query = `registrationId=${registrationId}&month=${month}`;
  const [gstr1, gstr3b] = await Promise.all([
    api.get<Gstr1Report>(`/api/v1/reports/gst/gstr1?${query}`),
    api.get<Gstr3bReport>(`/api/v1/reports/gst/gstr3b?${query}`),
  ]);
  return { month, registrationId, gstr1: withoutNulls(gstr1), gstr3b: withoutNulls(gstr3b) };
}

export type GstFigures = ReturnType<typeof gstFigures>;

/** The totals of GSTR-1 and GSTR-3B for a month. */
export function gstFigures(gstr1: Gstr1Report, gstr3b: Gstr3bReport | null) {
  const { b2b = [], b2cs = [], b2cl = [], cdnr = [], cdnur = [], exempt = [], documents = [] } = gstr1;
  const taxable = (rows: readonly GstRow[]) => sumOfRupees(rows.map(({ amounts }) => amounts?.taxable));
  const taxIn = (tax: Partial<GstAmounts> = {}) => sumOfRupees([tax.igst, tax.cgst, tax.sgst, tax.cess]);
  const outputTax = taxIn(gstr3b?.outwardTaxable);
  const inputCredit = taxIn(gstr3b?.netInputTaxCredit);

  const hasRows = [b2b, b2cs, b2cl, cdnr, cdnur, documents].some((rows) => rows.length > 0);
  const untaxed = exempt.flatMap((row) => [row.nilRated, row.exempt, row.nonGst]);
  const { outwardTaxable, outwardNilExempt, outwardNonGst } = gstr3b ?? {};
  const others = [outwardTaxable?.taxable, outwardNilExempt, outwardNonGst, outputTax, inputCredit];
  return {
    /** An invoice with several rates counts once. */
    invoices: new Set(b2b.map(({ number }) => number)).size,
    b2b: taxable(b2b),
    b2cs: taxable(b2cs),
    b2cl: taxable(b2cl),
    creditNotes: taxable([...cdnr, ...cdnur]),
    outputTax,
    inputCredit,
    /** Nothing happened in the month. */
    empty: !hasRows && [...untaxed, ...others].every((amount) => sumOfRupees([amount]) === 0),
  };
}
