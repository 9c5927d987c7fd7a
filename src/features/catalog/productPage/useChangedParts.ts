import { useState } from 'react';

import { saysTheSame } from '@/data/keepUnchanged';

import type { Product } from '../products/product';

/** The properties of each part of the product page. */
export interface ProductPart {
  product: Product;
  canManage: boolean;
  /** Says which rows have just been changed; for `FlashRow`. */
  flashOf: (id: string) => number;
  /** Gives the product as it is by now, undefined when nobody knows. */
  reload: () => Promise<Product | undefined>;
  /** Takes the server's answer to a change, and says what was done. */
  onChanged: (changed: Product, message: string) => void;
}

/** Lights up the packs and barcodes that the last change has added or altered. */
export function useChangedParts() {
  const [marked, setMarked] = useState({ change: 0, ids: new Set<string>() });
  return {
    /** For `FlashRow`. */
    flashOf: (id: string) => (marked.ids.has(id) ? marked.change : 0),
    markChanged(before: Product, after: Product) {
      setMarked(({ change }) => ({ change: change + 1, ids: changedIds(before, after) }));
    },
  };
}

function changedIds(before: Product, after: Product): Set<string> {
  const known = [...before.packs, ...before.barcodes];
  const changed = [...after.packs, ...after.barcodes].filter(
    (part) => !known.some((earlier) => saysTheSame(earlier, part)),
  );
  return new Set(changed.map(({ id }) => id));
}
