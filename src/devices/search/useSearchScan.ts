import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { useAction } from '@/data/useAction';
import type { ScanCartItem } from '@/devices/scanning/scanCart';
import type { DecodedBarcode, ScanResult } from '@/devices/scanning/scanResult';
import { useBarcodeScanner } from '@/devices/scanning/useBarcodeScanner';

/** What a search field tells about a scan. */
export interface ScanHandlers {
  /** A code was read. Gives the field its barcode button. */
  onScan?: (code: string) => void;
  /** The camera knew the product. */
  onScanProduct?: (productId: string) => void;
  /** The name on a box that isn't in the catalog. */
  onScanReadName?: (name: string) => void;
  /** Takes what was scanned into the camera's own cart, where the device has one. */
  onScanSession?: (items: ScanCartItem[], skipped: string[]) => void | Promise<void>;
  onScanSessionEnd?: (added: number) => void;
  /** Scan as soon as the field is shown. */
  scanOnMount?: boolean;
}

/** Runs the camera for a search field, one scan at a time. */
export function useSearchScan(handlers: ScanHandlers) {
  const scanner = useBarcodeScanner();
  const { run, busy, error } = useAction();
  const [choices, setChoices] = useState<readonly DecodedBarcode[]>([]);
  /** The screen may have changed while the camera was open. */
  const latest = useRef(handlers);
  useEffect(() => {
    latest.current = handlers;
  });

  function report(result: ScanResult | null): void {
    const { onScan, onScanProduct, onScanReadName } = latest.current;
    if (!result) return;
    if ('productId' in result) onScanProduct?.(result.productId);
    else if ('readName' in result) onScanReadName?.(result.readName);
    else if (result.choices && result.choices.length > 1) setChoices(result.choices);
    else onScan?.(result.value);
  }

  const scan = () =>
    run(async () => {
      setChoices([]);
      if (!latest.current.onScanSession || !scanner.session) return report(await scanner.scan());
      const { added } = await scanner.session({
        onCommit: (items, skipped) => latest.current.onScanSession?.(items, skipped),
      });
      latest.current.onScanSessionEnd?.(added);
    });

  const scanAtOnce = useEffectEvent(() => {
    if (handlers.scanOnMount && handlers.onScan) void scan();
  });
  useEffect(() => scanAtOnce(), []);

  return {
    scan,
    isScanning: busy,
    error: error?.message,
    choices,
    choose(code: string) {
      setChoices([]);
      handlers.onScan?.(code);
    },
  };
}
