import { startTransition, type ReactNode } from 'react';

import { useWorkplace } from '@/session/useAuth';
import { useOwnedState } from '@/session/useOwnedState';

import { RecentPicksContext, type PickedProduct } from './useRecentPicks';

interface RecentPicksProviderProps {
  children: ReactNode;
}

const MOST_KEPT = 5;
const NO_PICKS: readonly PickedProduct[] = [];

/** Remembers the last products that a user picked at a branch, so that a repeat item is one tap away. */
export function RecentPicksProvider({ children }: RecentPicksProviderProps) {
  const [picks, changePicks] = useOwnedState(useWorkplace(), NO_PICKS);

  const remember = (product: PickedProduct) => {
    const id = idOf(product);
    if (!id) return;
    // The whole app is asked who shows them; the line that was just picked comes first.
    startTransition(() =>
      changePicks((held) => [product, ...held.filter((pick) => idOf(pick) !== id)].slice(0, MOST_KEPT)),
    );
  };

  return <RecentPicksContext value={{ picks, remember }}>{children}</RecentPicksContext>;
}

function idOf({ id, productId }: PickedProduct): string | undefined {
  return id ?? productId;
}
