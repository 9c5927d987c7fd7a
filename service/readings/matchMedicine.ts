import { meantProduct } from '@/features/catalog/products/meantProduct';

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
  return { product: meantProduct(written, found), choices: found.slice(0, MAX_CHOICES) };
}
