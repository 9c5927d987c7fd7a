import { useOptionalQuery } from '@/data/useOptionalQuery';
import { useAuth } from '@/session/useAuth';

import { fetchReorderLevels, type ReorderLevel } from './reorderLevel';

/** A product's reorder level at the selected branch, once its stock is there. */
export function useReorderLevel(productId: string, after: boolean) {
  const { api, branch } = useAuth();
  const branchId = branch?.branchId ?? '';
  const { status, data, reload, change } = useOptionalQuery(
    () => fetchReorderLevels(api, branchId),
    [productId],
    { after },
  );
  return {
    status,
    reload,
    /** Null when the product has none; undefined while nobody knows. */
    level: data && (data.find((level) => level.productId === productId) ?? null),
    putInPlace: (saved: ReorderLevel) =>
      change((levels) => [...levels.filter((level) => level.productId !== productId), saved]),
  };
}
