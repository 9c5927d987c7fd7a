import { formatInr, formatQuantity } from '@/format/money';

import type { PrintedSum } from './printedDocument';
import { unitWord, type Product } from '../catalog/product';
import { addressText } from '../customers/customer';
import type { State } from '../records/state';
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
  taxableTotal: number;
  cgstTotal: number;
  sgstTotal: number;
  igstTotal: number;
  cessTotal?: number;
  roundOff?: number;
}

/** Only what the document has: no IGST within a state, no rounding of a whole sum. */
export function taxSums({ cessTotal = 0, roundOff = 0, ...taxes }: TaxFigures): PrintedSum[] {
  const isTaxed = [taxes.cgstTotal, taxes.sgstTotal, taxes.igstTotal].some((amount) => amount !== 0);
  return [
    { label: isTaxed ? 'Taxable value' : 'Value', amount: taxes.taxableTotal },
    { label: 'CGST', amount: taxes.cgstTotal },
    { label: 'SGST', amount: taxes.sgstTotal },
    { label: 'IGST', amount: taxes.igstTotal },
    { label: 'Cess', amount: cessTotal },
    { label: 'Round off', amount: roundOff },
  ].filter(({ amount }) => amount !== 0);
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
