import { getLanguage } from '@/i18n/translate';
import { liveBarcodeCamera, onLiveScanEvent } from '@/platform/barcodeCamera';
import type { ClosingReason, LiveBarcodeCamera, LiveOptions, LiveScanEvent } from '@/platform/nativeModules';

import { requestCameraPermission, type CameraPermission } from './cameraPermission';

/** A camera that scans while it is open, with a line of text, choices and a cart of its own. */
export interface LiveCamera {
  requestPermission: () => Promise<CameraPermission>;
  /** Resolves with the reason when the camera is closed. */
  open: (options: LiveOptions, onEvent: (event: LiveScanEvent) => void) => Promise<{ reason: ClosingReason }>;
  status: LiveBarcodeCamera['liveStatus'];
  choices: LiveBarcodeCamera['liveChoices'];
  ocrDone: LiveBarcodeCamera['liveOcrDone'];
  add: LiveBarcodeCamera['liveAdd'];
  doneFailed: LiveBarcodeCamera['liveDoneFailed'];
  finish: LiveBarcodeCamera['liveFinish'];
  /** Only a camera that matches by itself keeps a scan index. */
  indexInfo?: LiveBarcodeCamera['scanIndexInfo'];
  saveIndex?: LiveBarcodeCamera['saveScanIndex'];
}

/** The device's own camera, or null when it can't scan live. */
export function nativeLiveCamera(): LiveCamera | null {
  const camera = liveBarcodeCamera();
  if (!camera) return null;
  return {
    requestPermission: requestCameraPermission,
    async open(options, onEvent) {
      const stopListening = onLiveScanEvent(onEvent);
      try {
        return await camera.openLive({ ...options, language: getLanguage() });
      } finally {
        stopListening();
      }
    },
    status: camera.liveStatus,
    choices: camera.liveChoices,
    ocrDone: camera.liveOcrDone,
    add: camera.liveAdd,
    doneFailed: camera.liveDoneFailed,
    finish: camera.liveFinish,
    indexInfo: camera.scanIndexInfo,
    saveIndex: camera.saveScanIndex,
  };
}
