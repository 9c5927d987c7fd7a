import type { LiveCamera } from '@/devices/scanning/nativeLiveCamera';
import type { ClosingReason, LiveScanEvent } from '@/platform/nativeModules';

/** A camera that sees what the test says, and closes when it is told to or when the test closes it. */
export function fakeLiveCamera() {
  let report: (event: LiveScanEvent) => void = () => {};
  let close: (closed: { reason: ClosingReason }) => void = () => {};
  const camera: jest.Mocked<LiveCamera> = {
    requestPermission: jest.fn(async () => 'granted'),
    open: jest.fn((_options, onEvent) => {
      report = onEvent;
      return new Promise((resolve) => {
        close = resolve;
      });
    }),
    status: jest.fn(),
    choices: jest.fn(),
    ocrDone: jest.fn(),
    add: jest.fn(),
    doneFailed: jest.fn(),
    finish: jest.fn(() => close({ reason: 'finished' })),
  };
  return {
    camera,
    /** Resolves when the app has had a moment to answer. */
    async see(...events: LiveScanEvent[]) {
      await aMoment();
      events.forEach((event) => report(event));
      await aMoment();
    },
    async close(reason: ClosingReason = 'closed') {
      await aMoment();
      close({ reason });
    },
  };
}

function aMoment(): Promise<void> {
  return new Promise((resolve) => setTimeout(resolve));
}
