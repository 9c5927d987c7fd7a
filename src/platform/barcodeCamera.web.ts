/*
 * Scans barcodes live in the browser: opening puts a scan screen over the camera's video, and a
 * loop reads codes from it until the user leaves. Codes go out as events to the registered
 * listeners, while the calls coming back act on the one open screen and do nothing when there is
 * none.
 */
import { openCamera } from './browser/openCamera';
import { openScanScreen, type ScanScreen } from './browser/openScanScreen';
import { photoOfFile } from './browser/shrinkPhoto';
import { chooseFile } from './chooseFile';
import type { DeviceError } from './DeviceError';
import type { BarcodePhoto, ClosingReason, LiveBarcodeCamera, LiveScanEvent } from './nativeModules';

/** Reads barcodes on the device; phones' browsers have it, few on computers do. */
declare class BarcodeDetector {
  detect(picture: CanvasImageSource): Promise<{ rawValue: string; format: string }[]>;
}

const WIDTH = 1920;
const HEIGHT = 1080;
const READ_INTERVAL_MS = 150;

const listeners = new Set<(event: LiveScanEvent) => void>();
let screen: ScanScreen | undefined;

function tell(event: LiveScanEvent): void {
  listeners.forEach((listener) => listener(event));
}

/** A browser's camera matches nothing by itself and so keeps no scan index: the server knows the codes and labels. */
const browserCamera: LiveBarcodeCamera = {
  async openLive(options) {
    // A camera that doesn't open ends the scan at once, with the error's code as the closing
    // reason.
    const camera = await openCamera(WIDTH, HEIGHT).catch(({ code }: DeviceError) => code as ClosingReason);
    if (typeof camera === 'string') return { reason: camera };
    const reason = await new Promise<ClosingReason>((leave) => {
      // The screen is set before the first event, so a listener that answers at once already
      // reaches it.
      screen = openScanScreen({ ...options, camera, tell, onLeave: leave });
      tell({ type: 'capabilities', autofocus: camera.autofocus });
      void readBarcodes(camera.video, screen);
    });
    screen?.close();
    screen = undefined;
    camera.close();
    return { reason };
  },
  liveStatus(status) {
    if ('text' in status) screen?.showStatus(status.text);
  },
  liveChoices: (products) => screen?.showChoices(products),
  liveOcrDone: (off) => screen?.labelDone(off),
  liveAdd: ({ productId, name }) => screen?.add(productId, name ?? ''),
  liveDoneFailed: () => screen?.doneFailed(),
  liveFinish: () => screen?.finish(),
};

async function readBarcodes(video: HTMLVideoElement, shownOn: ScanScreen): Promise<void> {
  const reader = new BarcodeDetector();
  // Compares with its own screen, so a loop still waiting when another scan opens ends instead of
  // reading on beside the new one.
  while (screen === shownOn) {
    // A failed read counts as a picture without codes, and the loop goes on.
    const codes = shownOn.isScanning() ? await reader.detect(video).catch(() => []) : [];
    for (const { rawValue, format } of codes) {
      tell({ type: 'barcode', value: rawValue, format, frameAt: Date.now() });
    }
    // Waits after each read, so reads never overlap; a code that stays in view is told again each
    // time.
    await new Promise((resolve) => setTimeout(resolve, READ_INTERVAL_MS));
  }
}

export function liveBarcodeCamera(): LiveBarcodeCamera | undefined {
  return 'BarcodeDetector' in window && 'mediaDevices' in navigator ? browserCamera : undefined;
}

/** Takes photos of barcodes. The server finds the code in them, so this works in every browser. */
export function barcodePhoto(): BarcodePhoto {
  return async () => {
    const file = await chooseFile('image/*', { camera: true });
    // Without a chosen file, the empty answer is passed on and nothing is converted.
    return file && photoOfFile(file);
  };
}

export function onLiveScanEvent(onEvent: (event: LiveScanEvent) => void): () => void {
  listeners.add(onEvent);
  return () => {
    listeners.delete(onEvent);
  };
}
