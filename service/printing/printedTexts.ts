import { formatInr, formatQuantity } from '@/format/money';

import { unitWord, type Product } from '../catalog/product';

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
