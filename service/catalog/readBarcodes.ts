import { readFile } from 'node:fs/promises';
import { prepareZXingModule, readBarcodes as read } from 'zxing-wasm/reader';

import type { DecodedBarcode } from '@/devices/scanning/scanResult';

let reader: Promise<unknown> | undefined;

/** The barcodes in a JPEG or PNG photo; none when there are none, or when the photo is damaged. */
export async function readBarcodes(photo: Buffer): Promise<DecodedBarcode[]> {
  reader ??= openReader();
  await reader;
  const found = await read(photo, { tryHarder: true });
  return found.filter(({ isValid }) => isValid).map(({ text, format }) => ({ value: text, format }));
}

/** The library would fetch its WebAssembly part from the internet; it also lies beside it. */
async function openReader(): Promise<unknown> {
  const wasmBinary = await readFile(require.resolve('zxing-wasm/reader/zxing_reader.wasm'));
  return prepareZXingModule({
    overrides: { wasmBinary: new Uint8Array(wasmBinary).buffer },
    fireImmediately: true,
  });
}
