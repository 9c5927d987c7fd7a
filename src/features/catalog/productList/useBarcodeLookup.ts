import { useRef, useState } from 'react';

import { ApiError } from '@/api/ApiError';
import { outcomeOf } from '@/data/outcomeOf';
import { useAuth } from '@/session/useAuth';

import { findBarcode, looksLikeBarcode } from '../products/barcode';

/** What a scan has not found, and what a new product could take over from it. */
export interface ScanNotice {
  message: string;
  newProduct?: { barcode: string } | { name: string };
}

interface Lookup {
  navigation: { isFocused: () => boolean };
  onFound: (productId: string) => void;
}

/** Opens the product that has a barcode. Only the last lookup counts, and only while the list is in front. */
export function useBarcodeLookup({ navigation, onFound }: Lookup) {
  const { api } = useAuth();
  const [notice, setNotice] = useState<ScanNotice | null>(null);
  const latest = useRef(0);

  const lookUp = async (typed: string) => {
    const code = typed.trim();
    if (!code) return;
    latest.current += 1;
    const number = latest.current;
    setNotice(null);
    const { result, failure } = await outcomeOf(() => findBarcode(api, code));
    if (number !== latest.current || !navigation.isFocused()) return;
    if (!failure) {
      onFound(result.productId);
    } else if (looksLikeBarcode(code)) {
      const isUnknown = failure instanceof ApiError && failure.status === 404;
      setNotice({ message: failure.message, newProduct: isUnknown ? { barcode: code } : undefined });
    }
  };

  return { notice, setNotice, lookUp };
}
