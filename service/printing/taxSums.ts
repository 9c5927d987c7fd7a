import type { PrintedSum } from './printedDocument';
import { toRupees } from '../money/amounts';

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
