import { randomUUID } from 'node:crypto';

import type { ProductPack } from '@/features/catalog/products/product';

import { nextOwnNumber } from './barcode';
import { barcodePicture } from './barcodePicture';
import { changeProduct } from './changeProducts';
import { labelSheetsHtml } from './labelSheetsHtml';
import { packOf } from './pack';
import { defaultPackOf, type Product } from './product';
import { ownRecord } from '../records/ownRecords';
import type { State } from '../records/state';
import type { Api } from '../server/api';
import { fieldMessage, refuse } from '../server/refuse';
import type { Service } from '../server/service';

interface LabelRequest {
  items: { productId: string; packId: string | null; copies: number }[];
}

const MAX_LABELS = 480;

/** Sheets of barcode labels for the shelf and for packs without a barcode of their own. */
export function labelSheetRoutes({ post }: Api, { state }: Service): void {
  post('/catalog/labels/print/html', 'catalog.manage', async ({ user, body, reply }) => {
    const { items } = body as LabelRequest;
    checkCopies(items.map(({ copies }) => copies));
    const wanted = items.map(({ productId, packId, copies }) => {
      const product = ownRecord(state.products, user, productId) ?? refuse('product.not_found');
      const pack = packId ? packOf(product, packId) : defaultPackOf(product);
      return pack?.isActive
        ? { productId, pack, copies }
        : refuse('product.pack_inactive', { detail: 'Barcodes can only point at a pack in use.' });
    });
    const labels = await Promise.all(
      wanted.map(async ({ productId, pack, copies }) => {
        const product = state.products.get(productId) as Product;
        const code = codeFor(state, product, pack);
        const label = { product: product.name, pack: pack.name, code, picture: await barcodePicture(code) };
        return Array.from({ length: copies }, () => label);
      }),
    );
    reply.type('text/html; charset=utf-8');
    return labelSheetsHtml(labels.flat());
  });
}

function checkCopies(copies: number[]): void {
  const total = copies.reduce((sum, count) => sum + count, 0);
  if (copies.every((count) => Number.isInteger(count) && count > 0) && total <= MAX_LABELS) return;
  const sentence = fieldMessage('inclusiveBetween', {
    propertyName: 'How many labels',
    from: 1,
    to: MAX_LABELS,
  });
  refuse('validation_failed', { errors: { copies: [sentence] } });
}

/** The code on the pack's labels; a pack without one gets a number of the shop's own, and keeps it. */
function codeFor(state: State, product: Product, pack: ProductPack): string {
  const known = product.barcodes.find(({ packId, isActive }) => isActive && packId === pack.id);
  if (known) return known.code;
  const code = nextOwnNumber(state, product);
  const barcode = { id: randomUUID(), code, kind: 'Internal' as const, packId: pack.id, isActive: true };
  changeProduct(state, product, { barcodes: [...product.barcodes, barcode] });
  return code;
}
