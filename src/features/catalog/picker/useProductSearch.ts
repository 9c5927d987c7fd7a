import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { ApiError } from '@/api/ApiError';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { useRecentPicks } from '@/components/session/useRecentPicks';
import { useSearch } from '@/data/useSearch';
import type { ScanCartItem } from '@/devices/scanning/scanCart';
import type { TextKey } from '@/i18n/translate';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

import {
  codeBehindSearch,
  findBarcode,
  looksLikeBarcode,
  mayBeOwnLabel,
  packWithBarcode,
} from '../products/barcode';
import { fetchProduct, searchProducts, type Product, type ProductSummary } from '../products/product';

/** A product to pick: found by the server, or remembered from an earlier pick. */
export type ListedProduct = ProductSummary | Product;

export function usualPackName(product: ListedProduct): string | null {
  if ('defaultPackName' in product) return product.defaultPackName;
  return product.packs.find(({ isDefault }) => isDefault)?.name ?? null;
}

/**
 * Takes the products that were found. The function given at the moment of a tap or scan is called, however
 * late the product arrives.
 */
export interface ProductTaker {
  /** With the pack whose barcode was scanned or typed. */
  onPick: (product: Product, packId?: string) => void;
  /** Takes what a scan session has collected, and the names of what is no longer sold. */
  onScanAdd?: (items: ScanCartItem[], skipped: string[]) => void;
}

interface ProductSearchOptions extends ProductTaker {
  enabled?: boolean;
  ahead?: boolean;
  /** What is looked for before anything is typed. */
  searchedFirst?: string;
  unknownBarcode: TextKey;
}

/** A product that was tapped, while it is on its way. */
interface Tap {
  productId: string;
  isCorrected: boolean;
}

const TIME_TO_READ_MS = 3000;

/** Finds products by name, barcode and scan, and opens the one that is picked. */
export function useProductSearch({
  enabled,
  ahead,
  searchedFirst = '',
  unknownBarcode,
  onPick,
  onScanAdd,
}: ProductSearchOptions) {
  const t = useT();
  const { api } = useAuth();
  const { show } = useSnackbar();
  const { picks: recent, remember } = useRecentPicks<Product>();
  const [query, setQuery] = useState(searchedFirst);
  const [opening, setOpening] = useState<{ productId: string; foundBy: string } | null>(null);
  const [problem, setProblem] = useState<string | null>(null);
  /** The last tap, until something else is looked for. */
  const lastTap = useRef<Tap | null>(null);
  /** The field is ready for the next product at once; what was found stays until the tapped one is there. */
  const isWaiting = opening !== null && !query;
  const soughtText = isWaiting ? opening.foundBy : query;
  const search = useSearch(soughtText, (term) => searchProducts(api, term, { byEar: true }), {
    enabled,
    ahead,
  });

  /** The next scan takes a message away at once, and what nobody could read would leave the shop unpaid. */
  const sayAgain = useEffectEvent((message: string) => show(message, { tone: 'error' }));
  useEffect(() => {
    if (!problem) return undefined;
    const shownAt = Date.now();
    return () => {
      if (Date.now() - shownAt < TIME_TO_READ_MS) sayAgain(problem);
    };
  }, [problem]);

  const load = async (productId: string, foundBy = ''): Promise<Product | void> => {
    setOpening({ productId, foundBy });
    setProblem(null);
    const product = await fetchProduct(api, productId).catch((error: Error) => setProblem(error.message));
    setOpening((latest) => (latest?.productId === productId ? null : latest));
    return product;
  };

  const take = (product: Product, code?: string) => {
    if (product.isActive) remember(product);
    onPick(product, code ? packWithBarcode(product, code)?.id : undefined);
  };

  /** A double tap must not put two on the bill, and a tap on another product corrects the one before it. */
  const pick = async (productId: string) => {
    const before = lastTap.current;
    if (before?.productId === productId) return;
    if (before) before.isCorrected = true;
    const tap = { productId, isCorrected: false };
    lastTap.current = tap;
    setQuery('');
    const product = await load(productId, soughtText);
    if (lastTap.current === tap) lastTap.current = null;
    if (tap.isCorrected) return;
    if (product) take(product);
    else setQuery((typed) => typed || soughtText);
  };

  /** Tells whether a product came of it. A text that only may be a barcode stays a search for a name. */
  const lookUp = async (text: string, isScanned = false): Promise<boolean> => {
    const code = codeBehindSearch(text);
    if (!code) return false;
    const isBarcode = isScanned || looksLikeBarcode(code);
    // A scanner may type the next code at once, and would put it behind this one.
    if (isBarcode || mayBeOwnLabel(code)) setQuery('');
    if (isBarcode) setProblem(null);
    const match = await findBarcode(api, code).catch((error: Error) => {
      const isUnknown = error instanceof ApiError && error.status === 404;
      if (isBarcode) setProblem(isUnknown ? t(unknownBarcode, { code }) : error.message);
      else setQuery((typed) => typed || text);
    });
    const product = match && (await load(match.productId));
    if (!product) return false;
    take(product, code);
    setQuery((typed) => (typed === text ? '' : typed));
    return true;
  };

  return {
    soughtText,
    search,
    openingId: isWaiting ? opening.productId : null,
    problem,
    clearProblem: () => setProblem(null),
    recent,
    pick,
    lookUp,
    /** What both search fields have in common. */
    field: {
      value: query,
      onChangeText: (text: string) => {
        lastTap.current = null;
        setQuery(text);
        setProblem(null);
      },
      onScanProduct: (productId: string) => void pick(productId),
      onScanSession:
        onScanAdd &&
        ((items: ScanCartItem[], skipped: string[]) => {
          for (const { product } of items) remember(product);
          onScanAdd(items, skipped);
        }),
      loading: search.searching || opening !== null,
      voice: true,
    },
  };
}
