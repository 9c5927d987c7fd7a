/*
 * Takes a photo, sends it to the server to be decoded and gives back its first barcode, with all
 * readings as `choices` when they differ. `decode` handles the request and its failures, while
 * `photoScan` judges the list.
 */
import { ApiError } from '@/api/ApiError';
import type { ApiClient } from '@/api/createApiClient';
import { t } from '@/i18n/translate';
import type { BarcodePhoto } from '@/platform/nativeModules';

import type { DecodedBarcode, ScanResult } from './scanResult';

const DECODE_TIMEOUT_MS = 45_000;

/** Has the server find the barcodes in a photo; null when none was taken. */
export async function photoScan(api: ApiClient, takePhoto: BarcodePhoto): Promise<ScanResult | null> {
  const photo = await takePhoto();
  if (!photo) return null;
  const { base64: image, mediaType } = photo;
  const results = await decode(api, { image, mediaType });
  const [first] = results;
  if (!first) throw new Error(t('scanner.noBarcode'));
  // One code is often read several times.
  const isOneCode = results.every(({ value }) => value === first.value);
  // Readings of 111, 111 and 222 give 111 with all three as `choices`; repeats aren't removed.
  return isOneCode ? first : { ...first, choices: results };
}

async function decode(api: ApiClient, photo: object): Promise<readonly DecodedBarcode[]> {
  const path = '/api/v1/catalog/barcodes/decode';
  try {
    const options = { asks: true, timeoutMs: DECODE_TIMEOUT_MS };
    const answer = await api.post<{ results?: DecodedBarcode[] } | null>(path, photo, options);
    return answer?.results ?? [];
  } catch (error) {
    // Only a 413 gets words of its own here; other errors pass through unchanged.
    const isTooLarge = error instanceof ApiError && error.status === 413;
    throw isTooLarge ? new Error(t('scanner.photoTooLarge')) : error;
  }
}
