/*
 * Registers one route that finds the user's own products by shelf code and writes another code on
 * those that match.
 */
import { checkShelfCode } from './product';
import { ownRecords } from '../records/ownRecords';
import type { Api } from '../server/api';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';

/** Gives all products of one shelf the code of another one. */
export function shelfMoveRoutes({ post }: Api, { state }: Service): void {
  post('/catalog/products/shelf-move', 'catalog.manage', ({ user, body }): { updated: number } => {
    const given = body as { from?: string; to?: string };
    // A code left out is checked as an empty text; where the check gives nothing, the request ends
    // before a product has changed.
    const codeOf = (typed = '') => checkShelfCode(typed) ?? refuse('product.shelf_code_invalid');
    const [from, to] = [codeOf(given.from), codeOf(given.to)];
    // Stored codes are compared in upper case, so "a12" matches a checked "A12"; a product without
    // a shelf code never matches.
    const moved = ownRecords(state.products, user).filter(
      ({ shelfCode }) => shelfCode?.toUpperCase() === from,
    );
    if (moved.length === 0) refuse('product.shelf_empty', { values: { from } });
    for (const { id, version } of moved) state.products.change(id, { shelfCode: to, version: version + 1 });
    return { updated: moved.length };
  });
}
