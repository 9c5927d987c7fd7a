import { useState } from 'react';

import { ApiError } from '@/api/ApiError';
import { useRecentPicks } from '@/components/session/useRecentPicks';
import { useSearch } from '@/data/useSearch';
import type { ScanCartItem } from '@/devices/scanning/scanCart';
import type { TextKey } from '@/i18n/translate';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

import { findBarcode, looksLikeBarcode, packWithBarcode } from '../products/barcode';
import { fetchProduct, searchProducts, type Product } from '../products/product';

/** Where products go that were found. The function given at the moment of a tap or scan is called, however late the product arrives. */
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
  const { picks: recent, remember } = useRecentPicks<Product>();
  const [query, setQuery] = useState(searchedFirst);
  const [openingId, setOpeningId] = useState<string | null>(null);
  const [problem, setProblem] = useState<string | null>(null);
  const search = useSearch(query, (term) => searchProducts(api, term), { enabled, ahead });

  const open = async (productId: string, code?: string): Promise<boolean> => {
    setOpeningId(productId);
    setProblem(null);
    const product = await fetchProduct(api, productId).catch((error: Error) => setProblem(error.message));
    setOpeningId((latest) => (latest === productId ? null : latest));
    if (!product) return false;
    remember(product);
    onPick(product, code ? packWithBarcode(product, code)?.id : undefined);
    return true;
  };

  /** One tap at a time: a double tap must not put two on the bill. */
  const pick = async (productId: string) => {
    if (openingId === null && (await open(productId))) setQuery('');
  };

  /** Tells whether a product came of it. A text that only may be a barcode stays a search for a name. */
  const lookUp = async (text: string, isBarcode = looksLikeBarcode(text)): Promise<boolean> => {
    const code = text.trim();
    if (!code) return false;
    if (isBarcode) {
      setQuery('');
      setProblem(null);
    }
    const match = await findBarcode(api, code).catch((error: Error) => {
      const isUnknown = error instanceof ApiError && error.status === 404;
      if (isBarcode) setProblem(isUnknown ? t(unknownBarcode, { code }) : error.message);
    });
    const isPicked = match !== undefined && (await open(match.productId, code));
    // Behind a barcode somebody may be typing the next one.
    if (isPicked && !isBarcode) setQuery('');
    return isPicked;
  };

  return {
    query,
    search,
    openingId,
    problem,
    clearProblem: () => setProblem(null),
    recent,
    pick,
    lookUp,
    /** What both search fields have in common. */
    field: {
      value: query,
      onChangeText: (text: string) => {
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
      loading: search.searching || openingId !== null,
      voice: true,
    },
  };
}
