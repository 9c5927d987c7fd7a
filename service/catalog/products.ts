/*
 * Registers read routes of the catalogue: a searched and paged list, one product, its batches, and
 * an index for scanning on devices. The list and the index start from the user's own records and
 * drop inactive products, though the list can be asked to keep them. The other two look the
 * product up by its id. Values such as incomplete and the expiry status are worked out for each
 * request.
 */
import { createHash } from 'node:crypto';

import { todayIst } from '@/format/dates';

import { defaultPackOf, type Product } from './product';
import { searchProducts } from './searchProducts';
import { ownRecords } from '../records/ownRecords';
import type { Api } from '../server/api';
import { byId } from '../server/byId';
import { pageOf } from '../server/pageOf';
import type { Service } from '../server/service';
import { settingsOf } from '../setup/settings';
import { expiryStatus } from '../stock/batch';
import { hsnCodeId } from '../tax/hsnCode';

export function productRoutes({ get }: Api, { state, now }: Service): void {
  const products = byId(state.products, 'product.not_found');

  get('/catalog/products', 'catalog.view', ({ user, query }) => {
    const listed = ownRecords(state.products, user).filter(
      ({ isActive }) => isActive || query.includeInactive === 'true',
    );
    const page = pageOf(searchProducts(listed, query.search ?? ''), query);
    return { ...page, items: page.items.map(summary) };
  });

  get('/catalog/products/:id', 'catalog.view', products, (product) => {
    const hsnCode = state.hsnCodes.get(hsnCodeId(product.organizationId, product.hsnCode));
    return { ...product, incomplete: !product.hsnCode, hsnDescription: hsnCode?.description ?? null };
  });

  get('/catalog/products/:id/batches', 'catalog.view', products, ({ id, organizationId }) => {
    const { nearExpiryDays } = settingsOf(state, organizationId);
    // The dates are compared as text, which is date order as long as they are written year first.
    // The status depends on today in India and on the organization's nearExpiryDays, so it can
    // change while the batch stays the same.
    return state.batches
      .where({ productId: id })
      .sort((a, b) => a.expiryDate.localeCompare(b.expiryDate))
      .map((batch) => ({ ...batch, status: expiryStatus(batch, todayIst(now()), nearExpiryDays) }));
  });

  /** What a device needs to match barcodes and names by itself; it asks again with the version that it has. */
  get('/catalog/scan-index', 'catalog.view', ({ user, reply }) => {
    const index = ownRecords(state.products, user)
      .filter(({ isActive }) => isActive)
      .map(({ id, name, barcodes }) => ({ id, name, barcodes: activeCodes(barcodes) }));
    // Keeps the first 16 hex digits of the hash, 64 bits. The same list in the same order gives
    // the same version; a new name, a retired barcode or another order gives a different one.
    const version = createHash('sha256').update(JSON.stringify(index)).digest('hex').slice(0, 16);
    reply.header('etag', `"${version}"`);
    return { version, products: index };
  });
}

function summary(product: Product) {
  const { id, version, name, genericName, manufacturerName, baseUnit, shelfCode } = product;
  const { schedule, requiresPrescription, isActive, hsnCode } = product;
  return {
    id,
    version,
    name,
    genericName,
    manufacturerName,
    baseUnit,
    defaultPackName: defaultPackOf(product)?.name ?? null,
    shelfCode,
    schedule,
    requiresPrescription,
    isActive,
    incomplete: !hsnCode,
  };
}

/**
 * A retired code must not match on a device, since another product may use it by now.
 */
function activeCodes(barcodes: Product['barcodes']): string[] {
  return barcodes.filter(({ isActive }) => isActive).map(({ code }) => code);
}
