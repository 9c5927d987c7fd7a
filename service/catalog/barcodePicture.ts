import { readFile } from 'node:fs/promises';
import { prepareZXingModule, writeBarcode } from 'zxing-wasm/writer';

/** A PNG picture of a pack's barcode, for tests. */
export async function barcodePicture(code: string): Promise<Buffer> {
  const wasmBinary = await readFile(require.resolve('zxing-wasm/writer/zxing_writer.wasm'));
  prepareZXingModule({ overrides: { wasmBinary: new Uint8Array(wasmBinary).buffer } });
  const { image } = await writeBarcode(code, { format: 'EAN13', scale: 3 });
  return image ? Buffer.from(await image.arrayBuffer()) : Buffer.alloc(0);
}
