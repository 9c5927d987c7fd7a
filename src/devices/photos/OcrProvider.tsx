/*
 * Shares through context the OCR device and what it reports it can do. Until it answers, or if it
 * fails or reports nothing available, the context holds the values of NO_PHOTOS together with the
 * device.
 */
import { useEffect, useState, type ReactNode } from 'react';

import { createNativeOcr, NO_PHOTOS, OcrContext, type OcrDevice } from './useOcr';

interface OcrProviderProps {
  ocr?: OcrDevice;
  children: ReactNode;
}

/** Asks the device once how it can take photos for the server to read. */
export function OcrProvider({ ocr: given, children }: OcrProviderProps) {
  const [native] = useState(createNativeOcr);
  const ocr = given ?? native;
  const [abilities, setAbilities] = useState(NO_PHOTOS);

  useEffect(() => {
    let isInUse = true;
    const ask = async () => {
      const { available, scanner, picker, onServer } = await ocr.isAvailable();
      // An answer that comes after unmounting or after a change of device is dropped, so it can't
      // overwrite newer abilities.
      if (!isInUse || !available) return;
      setAbilities({
        ocr,
        available,
        scanner: Boolean(scanner),
        picker: picker !== false,
        onServer: Boolean(onServer),
      });
    };
    ask().catch(() => undefined);
    return () => {
      isInUse = false;
    };
  }, [ocr]);

  return <OcrContext value={{ ...abilities, ocr }}>{children}</OcrContext>;
}
