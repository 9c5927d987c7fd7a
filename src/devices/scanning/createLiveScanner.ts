/*
 * Runs one visit to the live camera: it asks for permission, opens the camera, passes its events
 * to a fresh `createSeenPacks` and turns the closing reason and the outcome into a result. `scan`
 * and `session` share `open`; giving it a session is what makes the packs fill a cart.
 */
import type { ApiClient } from '@/api/createApiClient';
import { t, type TextKey } from '@/i18n/translate';
import type { ClosingReason } from '@/platform/nativeModules';

import { requireCamera } from './cameraPermission';
import { createSeenPacks } from './createSeenPacks';
import type { LiveCamera } from './nativeLiveCamera';
import type { BarcodeScanner, ScanResult, ScanSession } from './scanResult';
import { syncScanIndex } from './syncScanIndex';

interface LiveScannerOptions {
  api: ApiClient;
  camera: LiveCamera;
  /** The way out to a photo, which the camera offers in a single scan. */
  photo?: () => Promise<ScanResult | null>;
  labels?: boolean;
  now?: () => number;
}

/** The camera's reasons for closing that the user has to hear of. */
const PROBLEMS: Partial<Record<ClosingReason, TextKey>> = {
  permission_denied: 'scanner.cameraDenied',
  no_camera: 'scanner.noCamera',
};

/** Scans with a camera that reads what comes into view. */
export function createLiveScanner({
  api,
  camera,
  photo,
  labels = true,
  now = Date.now,
}: LiveScannerOptions): Required<BarcodeScanner> {
  async function open(session?: ScanSession) {
    await requireCamera(camera.requestPermission);
    const scan = createSeenPacks({ api, camera, labels, now, ...session });
    const options = {
      session: Boolean(session),
      photo: Boolean(photo && !session),
      dev: false,
      labels,
    };
    // `end` must run before the outcome is read, so that late answers can't reach a camera that is
    // open again.
    const closed = camera.open(options, scan.onEvent).finally(scan.end);
    // Not awaited, so scanning can start while the index is renewed; a failure only shows a line
    // of text.
    syncScanIndex(api, camera).catch(() => scan.show(t('scanner.noIndexOffline')));

    const { reason } = await closed;
    const problem = PROBLEMS[reason];
    if (problem) throw new Error(t(problem));
    // Waits for a cart still being handed over, and fails if that fails.
    return { reason, ...(await scan.outcome()) };
  }

  return {
    async scan() {
      const { reason, result } = await open();
      return reason === 'photo' && photo ? photo() : result;
    },
    async session(session) {
      const { added } = await open(session);
      return { added };
    },
  };
}
