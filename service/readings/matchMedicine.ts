import { isAnotherMedicine } from '@/features/catalog/products/isAnotherMedicine';

import type { Product } from '../catalog/product';
import { searchProducts } from '../catalog/searchProducts';

const MAX_CHOICES = 6;

export interface Match {
  /** The one product that is meant, when there is no doubt. */
  product: Product | null;
  /** What else it could be, the closest first. */
  choices: Product[];
}

/** Finds a medicine by what was written, heard or read of its name, "Paracetamol 650 mg". */
export function matchMedicine(products: Product[], written: string): Match {
  const wordCount = ({ name }: Product) => name.split(' ').length;
  const found = searchProducts(products, written).sort((a, b) => wordCount(a) - wordCount(b));
  const [first, second] = found.filter(({ name }) => !isAnotherMedicine(written, name));
  // A name that says no more than what was written is meant before one that adds a maker or a strength.
  const isClear = first !== undefined && (!second || wordCount(first) < wordCount(second));
  return { product: isClear ? first : null, choices: found.slice(0, MAX_CHOICES) };
}
