import type { ProductPack } from '@/features/catalog/products/pack';
import { formatInr, formatQuantity, type Rupees } from '@/format/money';

import type { PrintedItem } from './printedDocument';
import { unitWord, type Product } from '../catalog/product';
import { isAmount } from '../money/amounts';

/**
 * How much it was of a product and what one cost, before any discount: whole packs ("15 × 1 SACHET"), else loose units
 * ("5 tablets"), whose price multiplies too.
 */
export function countedItem(
  product: Product | undefined,
  units: number,
  amount: number,
  pack?: Pick<ProductPack, 'name' | 'unitsPerPack'>,
): Pick<PrintedItem, 'quantity' | 'price'> {
  const word = product && unitWord(product, units);
  const packs = units / (pack?.unitsPerPack ?? 1);
  if (!pack || pack.name === (product && unitWord(product)) || !Number.isInteger(packs)) {
    return { quantity: given(formatQuantity(units), word).join(' '), price: amount / units };
  }
  return { quantity: `${formatQuantity(packs)} × ${pack.name}`, price: amount / packs };
}

/** A price as text; with four decimals where the price of one unit isn't a whole number of paise. */
export function priceText(price: Rupees): string {
  const exact = Number(price.toFixed(4));
  return formatInr(exact, { symbol: false, decimals: isAmount(exact) ? 2 : 4 });
}

/** An amount as text without the rupee sign, which many receipt printers can't print. */
export function rupees(amount: Rupees): string {
  return formatInr(amount, { symbol: false });
}

export function labelled(label: string, value: string | null | undefined): string | null {
  return value ? `${label} ${value}` : null;
}

export function given(...texts: (string | number | false | null | undefined)[]): string[] {
  return texts.filter(Boolean).map(String);
}
