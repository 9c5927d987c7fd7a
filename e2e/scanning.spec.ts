/*
 * Brings barcodes to the bill in three ways: as a photo, through a live camera, and from a scanner
 * that types like a keyboard. The codes are looked up in freshly made demo data, so none is
 * written down here. For the live camera the browser's camera and detector are replaced, while the
 * pictures are really decoded, outside the page. The scanner is imitated with raw key events whose
 * times are set by hand, since its pace is what sets it apart from a person typing.
 */
import type { Page } from '@playwright/test';

import { now } from './clock';
import { counterOn } from './counter';
import { expect, test } from './journey';
import { barcodePicture, readBarcodes } from '../service/catalog/barcodePictures';
import { createDemoPharmacy } from '../service/demo/demoPharmacy';
import { SHOWCASE } from '../service/demo/showcase';

async function barcodeOf(productName: string, packName: string): Promise<string> {
  const { products } = await createDemoPharmacy(now());
  const product = products.find(({ name }) => name === productName);
  const pack = product?.packs.find(({ name }) => name === packName);
  // A product that isn't found gives an empty code and no error, so the test fails later, where
  // the product is missing from the bill.
  return product?.barcodes.find(({ packId }) => packId === pack?.id)?.code ?? '';
}

const pictureOfPack = async () => barcodePicture(await barcodeOf(SHOWCASE.everyday, 'Strip of 10'));

/** A browser that reads barcodes by itself, with a pack before its camera. */
async function holdBeforeCamera(page: Page, pack: Buffer): Promise<void> {
  // The decoder runs in the test's process. Arguments to it must be plain data, which is why the
  // frame travels as base64 text.
  await page.exposeFunction('readFrame', (frame: string) => readBarcodes(Buffer.from(frame, 'base64')));
  await page.addInitScript(
    (picture) => {
      const canvas = document.createElement('canvas');
      // The camera gives a stream of this canvas, which needs neither a device nor a permission.
      navigator.mediaDevices.getUserMedia = async () => {
        const image = new Image();
        image.src = picture;
        await image.decode();
        Object.assign(canvas, { width: image.width, height: image.height });
        // A canvas stream yields a new frame when the canvas is painted, so the same picture is
        // drawn again every 50 ms.
        setInterval(() => canvas.getContext('2d')?.drawImage(image, 0, 0), 50);
        return canvas.captureStream();
      };
      class BarcodeDetector {
        /**
         * What the caller wants examined is ignored; the canvas behind the camera is read
         * directly.
         */
        async detect() {
          // The part before the comma only names the type; the decoder wants the base64 after it.
          const [, frame] = canvas.toDataURL('image/png').split(',');
          const { readFrame } = window as unknown as { readFrame: typeof readBarcodes };
          const codes = await readFrame(frame as never);
          return codes.map(({ value, format }) => ({ rawValue: value, format }));
        }
      }
      Object.assign(window, { BarcodeDetector });
    },
    `data:image/png;base64,${pack.toString('base64')}`,
  );
}

test('a photo of its barcode puts a product on the bill', async ({ page, signIn }) => {
  // Without the browser's own detector the app asks for a photo instead of opening the live
  // camera.
  await page.addInitScript(() => Reflect.deleteProperty(window, 'BarcodeDetector'));
  await signIn('cashier');
  await page.getByRole('tab', { name: 'Billing' }).click();
  // The wait starts before the click, or the file chooser could open unnoticed.
  const camera = page.waitForEvent('filechooser');
  await page.getByRole('button', { name: 'Scan barcode' }).click();
  await (await camera).setFiles({ name: 'pack.png', mimeType: 'image/png', buffer: await pictureOfPack() });
  await expect(page.getByTestId('cart-0')).toContainText(SHOWCASE.everyday);
});

test('packs scanned live are counted, put right and added together', async ({ page, signIn }) => {
  await holdBeforeCamera(page, await pictureOfPack());
  await signIn('cashier');
  await page.getByRole('tab', { name: 'Billing' }).click();
  await page.getByRole('button', { name: 'Scan barcode' }).click();

  const camera = page.getByRole('dialog', { name: 'Scan barcode' });
  await camera.getByRole('button', { name: `One more: ${SHOWCASE.everyday}` }).click();
  await page.keyboard.press('Escape');
  // Escape doesn't throw away what has been counted: it leads to a question, and scanning can go
  // on from there.
  await camera.getByRole('button', { name: 'Keep scanning' }).click();
  await camera.getByRole('button', { name: /^Done/ }).click();

  await expect(camera).toHaveCount(0);
  // Two packs of the same product still count as one product.
  await expect(page.getByTestId('toast')).toContainText('Added 1 product');
  await expect(page.getByTestId('cart-0')).toContainText(SHOWCASE.everyday);
});

test('a box that a scanner reads is billed as one box', async ({ page, signIn }) => {
  const counter = counterOn(page);
  const code = await barcodeOf(SHOWCASE.twoBatches, 'Box of 10 strips');
  await signIn('cashier');
  await counter.open();
  for (let box = 1; box <= 2; box++) {
    await counter.openSearch();
    // A scanner types the code and presses Enter.
    await counter.search.fill(code);
    await counter.search.press('Enter');
    // The second scan raises the same line to 2 and doesn't start another.
    await expect(page.getByTestId('cart-0-quantity')).toHaveValue(String(box));
  }
  await expect(page.getByTestId('cart-0')).toContainText('Box of 10 strips × ');
});

const RETURN = { text: '\r', key: 'Enter', windowsVirtualKeyCode: 13 };
/** Some scanners press Tab at the end instead of Enter. */
const TAB = { text: '\t', key: 'Tab', windowsVirtualKeyCode: 9 };

/** Types the code and the last key as a scanner does: at its pace, however busy the machine is. */
async function scan(page: Page, code: string, end = RETURN): Promise<void> {
  const scanner = await page.context().newCDPSession(page);
  const startedAt = Date.now();
  // The closing key is sent in the same row as the letters, so it comes at the same pace.
  for (const [index, key] of [...[...code].map((letter) => ({ text: letter, key: letter })), end].entries()) {
    // Each key is stamped 8 ms after the one before, whatever the real delay: the third letter
    // stands at 16 ms. The protocol counts in seconds, hence the division.
    const timestamp = (startedAt + index * 8) / 1000;
    await scanner.send('Input.dispatchKeyEvent', { type: 'keyDown', timestamp, ...key });
    await scanner.send('Input.dispatchKeyEvent', { type: 'keyUp', timestamp, ...key });
  }
}

test('a scan after a press on a button goes on the bill, and never presses the button again', async ({
  page,
  signIn,
}) => {
  const counter = counterOn(page);
  const code = await barcodeOf(SHOWCASE.twoBatches, 'Box of 10 strips');
  await signIn('cashier');
  await counter.open();
  await counter.add(SHOWCASE.everyday);
  await page.getByRole('button', { name: 'Increase Packs' }).click();
  // The plus button still has the focus, so the scanner's Enter would normally press it again.
  await scan(page, code);
  await expect(page.getByTestId('cart-1')).toContainText(SHOWCASE.twoBatches);
  // 1 from adding and 1 from the press. A 3 would mean that the scan had pressed the button too.
  await expect(page.getByTestId('cart-0-quantity')).toHaveValue('2');
});

test('a scan with the cursor in a field leaves the field as it was', async ({ page, signIn }) => {
  const counter = counterOn(page);
  const code = await barcodeOf(SHOWCASE.everyday, 'Strip of 10');
  const patient = page.getByLabel('Patient');
  const quantity = page.getByTestId('cart-0-quantity');
  await signIn('cashier');
  await counter.open();
  await counter.add(SHOWCASE.prescription);
  await page.getByLabel('Doctor', { exact: true }).fill('Dr Kulkarni');
  await patient.click();
  // At 60 ms a key this is a person's pace, far from the scanner's 8 ms, so the letters must stay
  // in the field.
  await page.keyboard.type('Ramesh', { delay: 60 });
  await scan(page, code);
  await expect(page.getByTestId('cart-1')).toContainText(SHOWCASE.everyday);
  await expect(patient).toHaveValue('Ramesh');
  await quantity.fill('3');
  await scan(page, code, TAB);
  // The strip was on the bill once already. The scan goes to its line, though the cursor is in the
  // quantity of the other one.
  await expect(page.getByTestId('cart-1-quantity')).toHaveValue('2');
  await expect(quantity).toHaveValue('3');
  await counter.openSearch();
  await counter.search.click();
  await scan(page, code, TAB);
  await expect(page.getByTestId('cart-1-quantity')).toHaveValue('3');

  // While money is taken, the bill stays as it is.
  await counter.pay();
  const received = counter.payment.getByLabel('Cash received (₹, optional)');
  await received.fill('500');
  await scan(page, code);
  await expect(received).toHaveValue('500');
  await counter.payment.getByRole('button', { name: 'Cancel' }).click();
  // Still 3 after the payment is closed: the scan was dropped and not saved up for later.
  await expect(page.getByTestId('cart-1-quantity')).toHaveValue('3');
});
