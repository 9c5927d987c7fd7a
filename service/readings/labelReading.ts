import type { LabelReading } from '@/devices/scanning/packLabel';
import { writtenPick } from '@/features/catalog/products/confidentPick';

import type { Product } from '../catalog/product';
import { searchProducts } from '../catalog/searchProducts';
import { ownRecords } from '../records/records';
import type { State } from '../records/state';
import { imageOf } from '../server/imageOf';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';
import type { User } from '../staff/user';

/** How many products somebody is offered where a name may mean several. */
export const MAX_CHOICES = 6;

export interface Match {
  /** The one product that is meant, when there is no doubt. */
  product: Product | null;
  /** What else it could be, the closest first. */
  choices: Product[];
}

/** Finds a medicine by what is written of it, "Paracetamol 650 mg". */
export function matchMedicine(products: Product[], written: string): Match {
  const found = searchProducts(products, written);
  return { product: writtenPick(written, found), choices: found.slice(0, MAX_CHOICES) };
}

/** The products that can be heard or read: those that the pharmacy still sells. */
export function activeProducts({ products }: State, user: User): Product[] {
  return ownRecords(products, user).filter(({ isActive }) => isActive);
}

/** Which medicine a photographed label names. */
export function readLabel({ state, readings }: Service, user: User, body: unknown): LabelReading {
  imageOf(body, 'label.image_invalid');
  const readName = readings.label.shift() ?? refuse('server_error', { status: 503 });
  const { product, choices } = matchMedicine(activeProducts(state, user), readName);
  return {
    status: product ? 'Matched' : choices.length > 0 ? 'Ambiguous' : 'NotFound',
    match: product && { productId: product.id, name: product.name, confidence: 'High' },
    choices: choices.map(({ id, name }) => ({ productId: id, name })),
    readName,
  };
}
