import { useRef } from 'react';
import type { TextInputProps } from 'react-native';

import { barcodeKind } from '@/features/catalog/products/barcode';

import { LETTER_MS, RETURN_MS, scanTaker } from './scanTaker';

type Field = Pick<TextInputProps, 'value' | 'onChangeText' | 'onSubmitEditing' | 'onBlur'>;

const NOTHING = { held: '', code: '', at: -Infinity };

/**
 * Keeps scanned codes out of a text field: the code goes to the search in sight, and the field gets back what
 * it held. On a busy device the letters of a person may arrive together, too, so only a maker's code counts,
 * which its last digit proves.
 */
export function useScansKeptOut(
  { value = '', onChangeText, onSubmitEditing, onBlur }: Field,
  takesScans: boolean,
): Field {
  const typed = useRef(NOTHING);

  /** What a scanner has typed to its end just now, and what the field held before. */
  function takeScan(): typeof NOTHING | undefined {
    const scan = typed.current;
    typed.current = NOTHING;
    return performance.now() - scan.at <= RETURN_MS && barcodeKind(scan.code) === 'Gtin' ? scan : undefined;
  }

  function giveOn({ held, code }: typeof NOTHING): void {
    onChangeText?.(held);
    scanTaker().take(code);
  }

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
      const scan = takeScan();
      if (scan && !takesScans) giveOn(scan);
      else onSubmitEditing?.(event);
    },
    onBlur: (event) => {
      onBlur?.(event);
      // Some scanners end with the tab key, which leaves the field.
      const scan = takeScan();
      if (scan && !takesScans) giveOn(scan);
      else if (scan) onSubmitEditing?.({ ...event, nativeEvent: { ...event.nativeEvent, text: value } });
    },
  };
}
