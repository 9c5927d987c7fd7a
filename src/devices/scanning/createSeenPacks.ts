import { ApiError } from '@/api/ApiError';
import type { ApiClient } from '@/api/createApiClient';
import { findBarcode, isQrText } from '@/features/catalog/products/barcode';
import { t } from '@/i18n/translate';
import type { LiveScanEvent, ScanRow, CapturedImage } from '@/platform/nativeModules';

import type { LiveCamera } from './nativeLiveCamera';
import { certainMatch, readPackLabel, type LabelReading } from './packLabel';
import { resolveScanCart } from './scanCart';
import type { ScanResult, ScanSession } from './scanResult';

interface LiveScanOptions extends Partial<ScanSession> {
  api: ApiClient;
  camera: LiveCamera;
  /** Have the server read what the camera can't. */
  labels: boolean;
  /** In milliseconds. */
  now: () => number;
}

/**
 * How long a pack must be out of view before it counts again. One that couldn't be looked up is tried again
 * after that time.
 */
export const REPEAT_MS = 2000;

/** The server reads no labels, or not for this user. */
const NO_LABELS = [403, 503];

/** Takes each pack that a camera sees once. With `onCommit` the packs fill a cart. */
export function createSeenPacks({ api, camera, labels, now, onCommit }: LiveScanOptions) {
  const takenAt = new Map<string, number>();
  /** The barcodes on the packs of a product that went into the cart, which itself knows only the product. */
  const codesOf = new Map<string, string[]>();
  /** What each barcode in view has put into the cart. */
  const productOf = new Map<string, string>();
  let result: ScanResult | null = null;
  let unknownName: string | null = null;
  let commit: Promise<number> | null = null;
  /** From then on the camera may be open for another scan, which late answers must not reach. */
  let isOver = false;

  function show(text: string): void {
    if (!isOver) camera.status({ text });
  }

  function finish(taken: ScanResult | null): void {
    if (isOver) return;
    isOver = true;
    result = taken;
    camera.finish();
  }

  function isNew(key: string, isHeld = false): boolean {
    const time = now();
    const isRepeated = time - (takenAt.get(key) ?? -Infinity) < REPEAT_MS;
    if (!isRepeated || isHeld) takenAt.set(key, time);
    return !isRepeated;
  }

  function isNewCode(code: string): boolean {
    const productId = productOf.get(code);
    if (isNew(`code:${code}`, productId !== undefined)) return true;
    // While the pack is held there, its label may be read too: that must not count as another pack.
    if (productId !== undefined) isNew(`product:${productId}`, true);
    return false;
  }

  function take(productId: string, name: string | null = null, frameAt = 0, code?: string): void {
    if (!onCommit) return finish({ productId });
    if (isOver || !isNew(`product:${productId}`)) return;
    if (code) {
      codesOf.set(productId, [...(codesOf.get(productId) ?? []), code]);
      productOf.set(code, productId);
    }
    camera.add({ productId, name, frameAt });
  }

  async function lookUp(code: string, frameAt: number): Promise<void> {
    try {
      const { productId, productName } = await findBarcode(api, code);
      take(productId, productName, frameAt, code);
    } catch (error) {
      const isUnknown = error instanceof ApiError && error.status === 404;
      throw isUnknown ? new Error(t('scanner.unknownBarcode', { code })) : error;
    }
  }

  async function takeLabel(image: CapturedImage, frameAt: number): Promise<void> {
    if (!labels) return camera.ocrDone(true);
    let reading: LabelReading;
    try {
      reading = await readPackLabel(api, image);
    } catch (error) {
      if (!isOver) camera.ocrDone(error instanceof ApiError && NO_LABELS.includes(error.status));
      return;
    }
    if (isOver) return;
    camera.ocrDone(false);
    const match = certainMatch(reading);
    const { choices, readName } = reading;
    if (match) {
      take(match.productId, match.name, frameAt);
    } else if (choices?.length) {
      camera.choices(choices.map(({ productId: id, name }) => ({ id, name })));
    } else if (readName) {
      unknownName = readName;
      show(t('scanner.readNotInProducts', { name: readName }));
    }
  }

  async function commitCart(rows: readonly ScanRow[]): Promise<number> {
    const { items, skipped } = await resolveScanCart(api, rows, codesOf);
    await onCommit?.(items, skipped);
    return items.reduce((units, { quantity }) => units + quantity, 0);
  }

  async function handOver(rows: readonly ScanRow[]): Promise<void> {
    if (commit) return;
    commit = commitCart(rows);
    try {
      await commit;
      finish(null);
    } catch (error) {
      // Once the camera is closed, `outcome` tells of the failure.
      if (isOver) return;
      commit = null;
      show(`${(error as Error).message} ${t('scanner.doneRetry')}`);
      camera.doneFailed();
    }
  }

  async function answer(event: LiveScanEvent): Promise<void> {
    switch (event.type) {
      case 'capabilities':
        if (!event.autofocus) show(t('scanner.fixedFocus'));
        return;
      case 'match':
        if (!onCommit) take(event.productId);
        return;
      case 'candidates':
        return camera.choices(event.items);
      case 'barcode': {
        const { value, format, frameAt } = event;
        if (isQrText(value) || !isNewCode(value)) return;
        if (onCommit) return lookUp(value, frameAt);
        camera.status({ frameAt });
        return finish({ format, value });
      }
      case 'ocr':
        return takeLabel(event.image, event.frameAt);
      case 'choice':
        return take(event.productId, event.name);
      case 'done':
        return handOver(event.rows);
    }
  }

  return {
    show,
    onEvent(event: LiveScanEvent): void {
      if (!isOver) answer(event).catch((error: Error) => show(error.message));
    },
    /** Says that the camera is closed, by whomever. */
    end(): void {
      isOver = true;
    },
    /** What came of the scan, once everything that was handed over has been taken or refused. */
    async outcome() {
      const added = (await commit) ?? 0;
      return { added, result: result ?? (unknownName === null ? null : { readName: unknownName }) };
    },
  };
}
