import { useState } from 'react';

import { useSnackbar } from '@/components/feedback/useSnackbar';
import { createStore, type Store } from '@/data/useStore';
import { useT } from '@/i18n/useLanguage';

import type { ProductSummary } from '../products/product';
import { MOST_CHANGED } from '../products/productChanges';

/** In the order of picking; null while nothing is being picked. */
type Picked = ReadonlyMap<string, ProductSummary> | null;

export interface Selection {
  picked: Pick<Store<Picked>, 'get' | 'subscribe'>;
  begin: () => void;
  end: () => void;
  pick: (products: readonly ProductSummary[]) => void;
  toggle: (product: ProductSummary) => void;
}

/** Products picked for a common change. Each row reads its own part, so that a tick draws one row. */
export function useSelection(): Selection {
  const t = useT();
  const { show } = useSnackbar();
  const [picked] = useState(() => createStore<Picked>(null));

  const pick = (products: readonly ProductSummary[]) => {
    const next = new Map(picked.get());
    for (const product of products) {
      if (next.size >= MOST_CHANGED && !next.has(product.id)) {
        show(t('catalog.bulk.limit', { count: MOST_CHANGED }));
        break;
      }
      next.set(product.id, product);
    }
    picked.set(next);
  };

  return {
    picked,
    begin: () => picked.set(new Map()),
    end: () => picked.set(null),
    pick,
    toggle(product: ProductSummary) {
      const next = new Map(picked.get());
      if (next.delete(product.id)) picked.set(next);
      else pick([product]);
    },
  };
}
