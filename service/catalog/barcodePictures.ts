import { readFile } from 'node:fs/promises';
import { prepareZXingModule as prepareReader, readBarcodes as read } from 'zxing-wasm/reader';
import { prepareZXingModule as prepareWriter, writeBarcode } from 'zxing-wasm/writer';

import type { DecodedBarcode } from '@/devices/scanning/scanResult';
import { barcodeKind } from '@/features/catalog/products/barcode';

let reader: Promise<unknown> | undefined;
let writer: Promise<void> | undefined;

/**
 * The barcodes in a JPEG or PNG photo; none when there are none, or when the photo is damaged. Packs bear lines: to seek
 * squares too takes many times as long, and half a minute where a picture has stripes all over.
 */
export async function readBarcodes(photo: Buffer): Promise<DecodedBarcode[]> {
  reader ??= openReader();
  await reader;
  const found = await read(photo, { tryHarder: true, formats: ['AllLinear'] });
  return found.filter(({ isValid }) => isValid).map(({ text, format }) => ({ value: text, format }));
}

/** A PNG picture of a barcode, as it stands on packs and labels. */
export async function barcodePicture(code: string): Promise<Buffer> {
  writer ??= openWriter();
  await writer;
  const isMakers = barcodeKind(code) === 'Gtin' && (code.length === 8 || code.length === 13);
  const format = isMakers ? (code.length === 8 ? 'EAN8' : 'EAN13') : 'Code128';
  const { image } = await writeBarcode(code, { format, scale: 3 });
  return image ? Buffer.from(await image.arrayBuffer()) : Buffer.alloc(0);
}

async function openReader(): Promise<unknown> {
  return prepareReader({ overrides: { wasmBinary: await wasmOf('reader') }, fireImmediately: true });
}

async function openWriter(): Promise<void> {
  prepareWriter({ overrides: { wasmBinary: await wasmOf('writer') } });
}

/** The library would fetch its WebAssembly part from the internet; it also lies beside it. */
async function wasmOf(part: 'reader' | 'writer'): Promise<ArrayBuffer> {
  const binary = await readFile(require.resolve(`zxing-wasm/${part}/zxing_${part}.wasm`));
  return new Uint8Array(binary).buffer;
}
