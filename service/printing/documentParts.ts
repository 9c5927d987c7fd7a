import { formatInr, formatQuantity } from '@/format/money';

import type { PrintedSum } from './printedDocument';
import { unitWord, type Product } from '../catalog/product';
import { toRupees } from '../money/amounts';
import type { State } from '../records/state';
import { addressText } from '../setup/address';
import { settingsOf } from '../setup/settings';

/** The pharmacy as it was registered then, where the document says so. */
export function letterhead(
  { branchId, branchGstin }: { branchId: string; branchGstin?: string | null },
  state: State,
) {
  const branch = state.branches.get(branchId);
  const organization = state.organizations.get(branch?.organizationId ?? '');
  return {
    from: organization?.tradeName ?? organization?.legalName ?? '',
    fromDetails: given(
      branch?.address && addressText(branch.address),
      labelled('Phone', branch?.phone),
      labelled('GSTIN', branchGstin ?? branch?.gstin),
      labelled('Drug licence', branch?.drugLicenceNumbers),
    ),
  };
}

export function hsnDigitsAt(state: State, branchId: string): number {
  return settingsOf(state, state.branches.get(branchId)?.organizationId ?? '').hsnDigitsOnInvoice;
}

interface TaxFigures {
  cgstTotal: number;
  sgstTotal: number;
  igstTotal: number;
  cessTotal?: number;
  roundOff?: number;
}

/** What a document has of one rate; the value is in paise, without GST. */
interface RatedPart {
  ratePercent: number;
  taxable: number;
}

/** Only what the document has: no IGST within a state, no rounding of a whole sum. */
export function taxSums(
  parts: RatedPart[],
  { cgstTotal, sgstTotal, igstTotal, cessTotal = 0, roundOff = 0 }: TaxFigures,
): PrintedSum[] {
  return [
    ...valuesByRate(parts),
    { label: 'CGST', amount: cgstTotal },
    { label: 'SGST', amount: sgstTotal },
    { label: 'IGST', amount: igstTotal },
    { label: 'Cess', amount: cessTotal },
    { label: 'Round off', amount: roundOff },
  ].filter(({ amount }) => amount !== 0);
}

/** Returns want the value of each rate, and what bears no GST by itself. */
function valuesByRate(parts: RatedPart[]): PrintedSum[] {
  const rates = [...new Set(parts.map(({ ratePercent }) => ratePercent))].sort((a, b) => a - b);
  const labelOf = (rate: number) => {
    if (rate === 0) return 'Exempt value';
    return rates.some((other) => other > 0 && other !== rate) ? `Taxable at ${rate}%` : 'Taxable value';
  };
  return rates.map((rate) => ({
    label: labelOf(rate),
    amount: toRupees(
      parts.reduce((sum, { ratePercent, taxable }) => (ratePercent === rate ? sum + taxable : sum), 0),
    ),
  }));
}

/** "15 × 1 SACHET", "2 × Strip of 10", but "5 tablets". */
export function quantityText(quantity: number, unitName: string, product: Product | undefined): string {
  const isLoose = product && unitName === unitWord(product);
  return isLoose ? looseText(quantity, product) : `${formatQuantity(quantity)} × ${unitName}`;
}

export function looseText(units: number, product: Product | undefined): string {
  return given(formatQuantity(units), product && unitWord(product, units)).join(' ');
}

/** Without the rupee sign, which many receipt printers don't know. */
export function rupees(amount: number): string {
  return formatInr(amount, { symbol: false });
}

export function labelled(label: string, value: string | null | undefined): string | null {
  return value ? `${label} ${value}` : null;
}

export function given(...texts: (string | number | false | null | undefined)[]): string[] {
  return texts.filter(Boolean).map(String);
}
