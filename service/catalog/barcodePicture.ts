import { readFile } from 'node:fs/promises';
import { prepareZXingModule, writeBarcode } from 'zxing-wasm/writer';

import { barcodeKind } from '@/features/catalog/products/barcode';

let writer: Promise<void> | undefined;

/** A PNG picture of a barcode, as it stands on packs and labels. */
export async function barcodePicture(code: string): Promise<Buffer> {
  writer ??= openWriter();
  await writer;
  const isMakers = barcodeKind(code) === 'Gtin' && (code.length === 8 || code.length === 13);
  const format = isMakers ? (code.length === 8 ? 'EAN8' : 'EAN13') : 'Code128';
  const { image } = await writeBarcode(code, { format, scale: 3 });
  return image ? Buffer.from(await image.arrayBuffer()) : Buffer.alloc(0);
}

/** The library would fetch its WebAssembly part from the internet; it also lies beside it. */
async function openWriter(): Promise<void> {
  const wasmBinary = await readFile(require.resolve('zxing-wasm/writer/zxing_writer.wasm'));
  prepareZXingModule({ overrides: { wasmBinary: new Uint8Array(wasmBinary).buffer } });
}
