import { useRef } from 'react';
import type { TextInputProps } from 'react-native';

import { barcodeKind } from '@/features/catalog/products/barcode';

import { LETTER_MS, RETURN_MS, scanTaker } from './scanTaker';

type Field = Pick<TextInputProps, 'value' | 'onChangeText' | 'onSubmitEditing'>;

/**
 * A scanner types wherever the cursor stands. Its code goes to the search in sight, and the field gets back what it
 * held. On a busy device the letters of a person may arrive together, too: so only a maker's code counts, which its
 * last digit proves.
 */
export function useScansKeptOut({ value, onChangeText, onSubmitEditing }: Field, takesScans: boolean): Field {
  const typed = useRef({ held: value, code: '', at: -Infinity });
  if (takesScans) return { onChangeText, onSubmitEditing };
  return {
    onChangeText: (text) => {
      const { held, code, at } = typed.current;
      const now = performance.now();
      const letter = text.slice(-1);
      typed.current =
        now - at < LETTER_MS
          ? { held, code: code + letter, at: now }
          : { held: value, code: letter, at: now };
      onChangeText?.(text);
    },
    onSubmitEditing: (event) => {
      const { held, code, at } = typed.current;
      if (performance.now() - at > RETURN_MS || barcodeKind(code) !== 'Gtin') return onSubmitEditing?.(event);
      onChangeText?.(held ?? '');
      scanTaker().take(code);
    },
  };
}
