import { createContext, use } from 'react';

/** A product as its picker holds it; `id`, or else `productId`, says which one it is. */
export interface PickedProduct {
  id?: string;
  productId?: string;
}

interface RecentPicks<Product extends PickedProduct> {
  /** Newest first. */
  picks: readonly Product[];
  remember: (product: Product) => void;
}

export const RecentPicksContext = createContext<RecentPicks<PickedProduct>>({
  picks: [],
  remember: () => {},
});

/** The products that the cashier picked last at this branch, as the pickers remembered them. */
export function useRecentPicks<Product extends PickedProduct>(): RecentPicks<Product> {
  const { picks, remember } = use(RecentPicksContext);
  return { picks: picks as readonly Product[], remember };
}
