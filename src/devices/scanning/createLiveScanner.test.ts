/*
 * Drives `createLiveScanner` through a fake camera and a fake server, covering single scans, cart
 * sessions and the renewal of the scan index. `scannerAt` wires one scanner to both fakes and
 * hands out `see`, which plays camera events, and `close`, which shuts the camera. A test starts a
 * scan or session, plays events into it and checks its promise, the `onCommit` calls or what the
 * camera was told. Time stays at 0 until a test moves `clock.now`, so the repeat rule is tested
 * without waiting.
 */
import { waitFor } from '@testing-library/react-native';

import type { ClosingReason, LiveScanEvent, ScanRow } from '@/platform/nativeModules';
import { clientOf } from '@/testing/clientOf';
import { fakeLiveCamera } from '@/testing/fakeLiveCamera';
import { fakeServer, refusal, type Answers } from '@/testing/fakeServer';
import { testProduct } from '@/testing/products';

import type { CameraPermission } from './cameraPermission';
import { createLiveScanner } from './createLiveScanner';
import { REPEAT_MS } from './createSeenPacks';

const dolo = testProduct({ id: 'dolo', name: 'Dolo 650' });
const crocin = testProduct({ id: 'crocin', name: 'Crocin' });
const withdrawn = testProduct({ id: 'withdrawn', name: 'Withdrawn', isActive: false });

const BARCODE = { kind: 'Gtin', isActive: true } as const;

/**
 * The two batch numbers differ only in punctuation and one batch is expired, so that the hand-over
 * test can expect a batch read as `b-12/a` to end up as `fresh`.
 */
const CATALOG: Answers = {
  'GET /api/v1/catalog/barcodes/111': () => ({ productId: 'dolo', productName: 'Dolo 650' }),
  'GET /api/v1/catalog/barcodes/222': () => ({ productId: 'crocin', productName: 'Crocin' }),
  'GET /api/v1/catalog/products/dolo': () => dolo,
  'GET /api/v1/catalog/products/crocin': () => crocin,
  'GET /api/v1/catalog/products/withdrawn': () => withdrawn,
  'GET /api/v1/catalog/products/dolo/batches': () => [
    { id: 'expired', batchNumber: 'B12A', status: 'Expired' },
    { id: 'fresh', batchNumber: 'B-12 A', status: 'Active' },
  ],
};
const LABEL = 'POST /api/v1/catalog/labels/read';

/**
 * Entries in `answers` replace those of `CATALOG` for the same route, since they are spread last.
 * The clock is an object read at each call, so moving it also reaches a scanner that is already
 * open.
 */
function scannerAt(answers: Answers = {}) {
  const server = fakeServer({ ...CATALOG, ...answers });
  const device = fakeLiveCamera();
  const clock = { now: 0 };
  const scanner = createLiveScanner({
    api: clientOf(server),
    camera: device.camera,
    photo: async () => ({ value: '333', format: 'EAN13' }),
    now: () => clock.now,
  });
  return { ...device, ...scanner, server, clock };
}

const barcode = (value: string): LiveScanEvent => ({ type: 'barcode', value, format: 'EAN13', frameAt: 7 });
const label: LiveScanEvent = { type: 'ocr', image: { base64: 'photo' }, frameAt: 7 };
/**
 * The quotes tell the camera's wording from the server's: a skipped row that shows them was named
 * from the row, not from a product.
 */
const row = (productId: string, change: object = {}): ScanRow => ({
  productId,
  name: `“${productId}”`,
  quantity: 1,
  batch: '',
  ...change,
});
const done = (...rows: ScanRow[]): LiveScanEvent => ({ type: 'done', rows });

describe('a single scan', () => {
  const match = { productId: 'dolo', name: 'Dolo 650', confidence: 'High' };

  test.each<[string, LiveScanEvent, object]>([
    ['a code, which is not looked up', barcode('111'), { value: '111', format: 'EAN13' }],
    ['a product that the camera knows', { type: 'match', productId: 'dolo' }, { productId: 'dolo' }],
    ['a product that the user chose', { type: 'choice', productId: 'dolo', name: '' }, { productId: 'dolo' }],
    ['a label that the server knows', label, { productId: 'dolo' }],
  ])('ends with %s', async (_first, event, result) => {
    const { scan, see, server } = scannerAt({ [LABEL]: () => ({ status: 'Matched', match }) });
    const scanned = scan();
    await see(event);
    // Arrives after the scan has finished and must be dropped, or 222 could replace the first
    // result.
    await see(barcode('222'));
    expect(await scanned).toEqual(result);
    expect(server.sent('GET')).toEqual([]);
  });

  test('passes over the QR code that a pack has beside its barcode', async () => {
    const { scan, see } = scannerAt();
    const scanned = scan();
    // Either of the first two texts would end the scan at once if it were taken for a barcode, so
    // getting 111 shows that both were skipped.
    await see(
      barcode('https://pack.example/8904510210176'),
      barcode('Batch: DK7177 Exp: 07/28'),
      barcode('111'),
    );
    expect(await scanned).toEqual({ value: '111', format: 'EAN13' });
  });

  test('tells the name on a box that is not in the catalog, once the user closes the camera', async () => {
    const { scan, see, close, camera } = scannerAt({ [LABEL]: () => ({ readName: 'Zincovit' }) });
    const scanned = scan();
    await see(label);
    await waitFor(() =>
      expect(camera.status).toHaveBeenCalledWith({ text: 'Read “Zincovit” — not in your products' }),
    );
    // A name alone is no match, so the scan stayed open; the name becomes the result only because
    // nothing better was taken before closing.
    await close();
    expect(await scanned).toEqual({ readName: 'Zincovit' });
  });

  test.each<[ClosingReason, object | null]>([
    ['closed', null],
    ['photo', { value: '333', format: 'EAN13' }],
  ])('of a camera closed by "%s" gives %j', async (reason, result) => {
    const { scan, close } = scannerAt();
    const scanned = scan();
    await close(reason);
    expect(await scanned).toEqual(result);
  });

  // The first two rows fail in `requireCamera`, before the camera opens, so their closing reason
  // plays no part. In the other two the camera does open, and its reason is looked up in
  // `PROBLEMS`.
  test.each<[CameraPermission, ClosingReason, string]>([
    ['denied', 'closed', 'Allow the camera to scan medicines.'],
    ['blocked', 'closed', 'Camera access is off for Tarvelo.'],
    ['granted', 'permission_denied', 'Allow the camera to scan medicines.'],
    ['granted', 'no_camera', 'This device has no camera that can scan.'],
  ])('with a camera that is %s and closes with "%s" says why', async (permission, reason, message) => {
    const { scan, camera } = scannerAt();
    camera.requestPermission.mockResolvedValue(permission);
    camera.open.mockResolvedValue({ reason });
    await expect(scan()).rejects.toThrow(message);
  });
});

describe('a scan session', () => {
  test('counts a pack once however long it is held, again when it comes back, and another one at once', async () => {
    const { session, see, camera, clock } = scannerAt();
    void session({ onCommit: jest.fn() });
    const seenAt = async (now: number, code: string) => {
      clock.now = now;
      await see(barcode(code));
      return camera.add.mock.calls.map(([{ name }]) => name);
    };
    // Each sighting renews the time, so no gap reaches 2000 ms: the longest is 1400, from 2600 to
    // 4000. Measured from 0 instead, the sighting at 2600 would count as a second pack.
    for (const now of [0, 700, 1900, 2600, 4000]) {
      expect(await seenAt(now, '111')).toEqual(['Dolo 650']);
    }
    expect(await seenAt(4100, '222')).toEqual(['Dolo 650', 'Crocin']);
    // Last seen at 4000, the pack has been away for exactly 2000 ms, which is enough: only a gap
    // below `REPEAT_MS` is a repeat.
    expect(await seenAt(6000, '111')).toEqual(['Dolo 650', 'Crocin', 'Dolo 650']);
  });

  test('looks a code that is held up again after two seconds when the server did not answer', async () => {
    let isAway = true;
    const { session, see, camera, clock } = scannerAt({
      'GET /api/v1/catalog/barcodes/111': () => {
        if (isAway) throw refusal(503);
        return { productId: 'dolo', productName: 'Dolo 650' };
      },
    });
    void session({ onCommit: jest.fn() });
    await see(barcode('111'));
    isAway = false;
    // A failed lookup leaves no product for the code, so seeing it at 1000 doesn't renew the time
    // of 0, and at 2000 it is looked up again. Were the time renewed, a pack held still could wait
    // for its second try as long as it is held.
    for (const now of [1000, 2000]) {
      expect(camera.add).not.toHaveBeenCalled();
      clock.now = now;
      await see(barcode('111'));
    }
    expect(camera.add).toHaveBeenCalledTimes(1);
  });

  test('offers what a label may mean, and goes on when it is unknown or can’t be read', async () => {
    // Each label takes the next answer: choices, then a 500, then a 503. Only the last is in
    // `NO_LABELS`, so only then is `ocrDone` told `true`.
    const answers = [
      () => ({ choices: [{ productId: 'dolo', name: 'Dolo 650' }], readName: 'Dol' }),
      () => {
        throw refusal(500);
      },
      () => {
        throw refusal(503);
      },
    ];
    const { session, see, camera } = scannerAt({ [LABEL]: () => answers.shift()?.() });
    void session({ onCommit: jest.fn() });
    for (const off of [false, false, true]) {
      await see(label);
      await waitFor(() => expect(camera.ocrDone).toHaveBeenLastCalledWith(off));
    }
    // The choices go before the name `Dol` that came with them, and each `productId` reaches the
    // camera as `id`.
    expect(camera.choices.mock.calls).toEqual([[[{ id: 'dolo', name: 'Dolo 650' }]]]);

    await see(barcode('999'));
    await waitFor(() => expect(camera.status).toHaveBeenCalledWith({ text: 'Unknown barcode 999' }));
  });

  test('tells a box from the strips of the same product', async () => {
    const packs = ['strip', 'box'].map((name, index) => ({
      ...(dolo.packs[0] as (typeof dolo.packs)[number]),
      id: name,
      name,
      isDefault: index === 0,
    }));
    const barcodes = packs.map(({ name }) => ({ ...BARCODE, id: name, code: `of ${name}`, packName: name }));
    const product = { ...dolo, packs, barcodes };
    const found = () => ({ productId: 'dolo', productName: 'Dolo 650' });
    const { session, see, clock } = scannerAt({
      'GET /api/v1/catalog/products/dolo': () => product,
      'GET /api/v1/catalog/barcodes/of%20strip': found,
      'GET /api/v1/catalog/barcodes/of%20box': found,
    });
    const onCommit = jest.fn();
    const ended = session({ onCommit });
    for (const code of ['of box', 'of strip', 'of box']) {
      // All three codes lead to one product, which counts again only after `REPEAT_MS`; without
      // this step the second and third would be dropped.
      clock.now += REPEAT_MS;
      await see(barcode(code));
    }
    // The row counts by product and doesn't tell which packs make up the 3. The codes kept for
    // `dolo` are box, strip, box, and they split it into two boxes and one strip.
    await see(done(row('dolo', { quantity: 3 })));
    await ended;
    expect(onCommit.mock.calls[0][0]).toEqual([
      { product, packId: 'box', quantity: 2, batchId: null },
      { product, packId: 'strip', quantity: 1, batchId: null },
    ]);
  });

  test('hands over what can be sold and names the rest', async () => {
    const { session, see } = scannerAt();
    const onCommit = jest.fn();
    const ended = session({ onCommit });
    await see(
      done(
        row('dolo', { quantity: '2', batch: 'b-12/a' }),
        row('crocin', { quantity: 3 }),
        row('withdrawn'),
        row('deleted'),
        ...[0, 1000, 2.5, 'two'].map((quantity) => row('dolo', { name: `${quantity}`, quantity })),
      ),
    );
    // The text `2` passes as a number and makes 5 units with the three of `crocin`. Skipped rows
    // add nothing: an inactive product, one without a route, and quantities that are 0, 1000,
    // fractional or no number.
    expect(await ended).toEqual({ added: 5 });
    expect(onCommit).toHaveBeenCalledWith(
      [
        { product: dolo, quantity: 2, batchId: 'fresh' },
        { product: crocin, quantity: 3, batchId: null },
      ],
      ['Withdrawn', '“deleted”', '0', '1000', '2.5', 'two'],
    );
  });

  test('stays open when nothing could be added, so that Done can be tapped again', async () => {
    const { session, see, camera } = scannerAt();
    const onCommit = jest.fn().mockRejectedValueOnce(new Error('The bill is full.'));
    const ended = session({ onCommit });
    // The second event comes while the first cart is still being handed over and is ignored, so
    // `doneFailed` is called once. The failure clears the pending commit, which lets the later tap
    // start a new one.
    await see(done(row('dolo')), done(row('dolo')));
    await waitFor(() => expect(camera.doneFailed).toHaveBeenCalledTimes(1));
    expect(camera.status).toHaveBeenCalledWith({
      text: 'The bill is full. Nothing was added. Tap Done to try again.',
    });
    await see(done(row('dolo')));
    expect(await ended).toEqual({ added: 1 });
    expect(onCommit).toHaveBeenCalledTimes(2);
  });

  test.each([
    ['succeeds', null],
    ['fails', new Error('The bill is full.')],
  ])('that is closed while its cart is handed over %s with it', async (_outcome, failure) => {
    const { session, see, close, camera } = scannerAt();
    let settle = () => {};
    const onCommit = jest.fn(
      () =>
        new Promise<void>((resolve, reject) => {
          settle = () => (failure ? reject(failure) : resolve());
        }),
    );
    const ended = session({ onCommit });
    await see(done(row('dolo', { quantity: 4 })));
    await waitFor(() => expect(onCommit).toHaveBeenCalled());
    // Closing doesn't abandon the cart: `outcome` waits for the commit under way, then gives its
    // units or its error. The camera isn't told of a failure, as it may already be open for
    // another scan.
    await close();
    settle();
    if (failure) await expect(ended).rejects.toBe(failure);
    else expect(await ended).toEqual({ added: 4 });
    expect(camera.doneFailed).not.toHaveBeenCalled();
  });

  test('that was closed adds nothing to the next one', async () => {
    let answer = (_found: object) => {};
    // Held open so that the answer for 111 comes only after the first session has closed and a
    // second one uses the same camera.
    const lookup = new Promise((resolve) => {
      answer = resolve;
    });
    const { session, see, close, camera } = scannerAt({ 'GET /api/v1/catalog/barcodes/111': () => lookup });
    const first = session({ onCommit: jest.fn() });
    await see(barcode('111'));
    await close();
    expect(await first).toEqual({ added: 0 });

    void session({ onCommit: jest.fn() });
    answer({ productId: 'dolo', productName: 'Dolo 650' });
    await see(barcode('222'));
    await waitFor(() => expect(camera.add).toHaveBeenCalled());
    expect(camera.add.mock.calls).toEqual([[{ productId: 'crocin', name: 'Crocin', frameAt: 7 }]]);
  });
});

test('the scan index is renewed while the camera opens; without any the user hears of it', async () => {
  const { session, camera } = scannerAt();
  // With no index stored, and no route in `CATALOG` to supply one, the renewal fails. That only
  // changes the status line; the session stays open.
  Object.assign(camera, { indexInfo: async () => null, saveIndex: jest.fn() });
  void session({ onCommit: jest.fn() });
  await waitFor(() =>
    expect(camera.status).toHaveBeenCalledWith({
      text: expect.stringContaining("Can't download the product list"),
    }),
  );
});
