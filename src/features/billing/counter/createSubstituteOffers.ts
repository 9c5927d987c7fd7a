import { createStore } from '@/data/useStore';
import type { SubstituteLookup } from '@/features/substitutes/candidates/substitute';

/** What could take the place of one product; neither answer nor error while that is being looked up. */
interface Offer {
  data?: SubstituteLookup;
  error?: Error;
}

interface SubstituteOffers {
  /** The products of the bill that are short or soon will be. */
  wanted: readonly string[];
  /** By product id. */
  offers: Readonly<Record<string, Offer | undefined>>;
}

const NOTHING_LOOKED_UP: SubstituteOffers = { wanted: [], offers: {} };

/** Looks up, once for each product of a bill, what could be sold in its place. */
export function createSubstituteOffers(lookUp: (productId: string) => Promise<SubstituteLookup>) {
  const store = createStore(NOTHING_LOOKED_UP);

  function take(productId: string, offer: Offer): void {
    const { wanted, offers } = store.get();
    store.set({ wanted, offers: { ...offers, [productId]: offer } });
  }

  function ask(productId: string): Promise<void> {
    take(productId, {});
    return askAgain(productId);
  }

  /** Until the answer comes, what was known stays. */
  async function askAgain(productId: string): Promise<void> {
    try {
      take(productId, { data: await lookUp(productId) });
    } catch (error) {
      take(productId, { error: error as Error });
    }
  }

  return {
    get: store.get,
    subscribe: store.subscribe,
    ask,

    /** Looks up what is on the bill and short, or soon will be. */
    follow(onBill: readonly string[], short: readonly string[], runningLow: readonly string[]): void {
      const { offers } = store.get();
      const wanted = onBill.filter((id) => short.includes(id) || runningLow.includes(id));
      store.set({ wanted, offers });
      for (const id of wanted) if (!offers[id]) void ask(id);
    },

    /** A pharmacist may have confirmed a substitute since, or withdrawn it. */
    refresh(): void {
      const { wanted } = store.get();
      for (const id of wanted) void askAgain(id);
    },

    /** For the next bill everything is looked up anew. */
    forget: () => store.set(NOTHING_LOOKED_UP),
  };
}

/** Whether a product is short, and there is something else to sell. */
export function hasOffer({ wanted, offers }: SubstituteOffers, productId: string): boolean {
  return wanted.includes(productId) && Boolean(offers[productId]?.data?.candidates?.length);
}
