import type { DraftOrderRequest, ReorderSuggestionSet } from '@/features/insights/reorder/reorderSuggestion';

import { suggestionsAt } from './reorderSuggestions';
import { defaultPackOf } from '../catalog/pack';
import { draftOrder } from '../purchasing/purchaseOrder';
import { ownRecord } from '../records/ownRecords';
import type { Api } from '../server/api';
import { fieldMessage, refuse } from '../server/refuse';
import type { Service } from '../server/service';

/** What a branch should order, and the drafts that are made of it. */
export function reorderRoutes({ get, post }: Api, service: Service): void {
  const { state } = service;

  get('/reorder/suggestions', 'ai.forecast', ({ branch, language }): ReorderSuggestionSet =>
    suggestionsAt(service, branch, language),
  );

  post('/reorder/draft-order', 'purchases.create', ({ branch, body, language }): { id: string } => {
    const { supplierId, lines } = body as DraftOrderRequest;
    const { suggestions } = suggestionsAt(service, branch, language);
    const { id } = draftOrder(state, branch, {
      branchId: branch.id,
      supplierId,
      expectedOn: null,
      notes: null,
      lines: [lines].flat().map((line, index) => {
        const suggestion = suggestions.find(({ productId }) => productId === line?.productId);
        const product = ownRecord(state.products, branch, line?.productId ?? '');
        const pack = product && defaultPackOf(product);
        if (!suggestion || !pack) {
          // Its place in the list says nothing to somebody whose list has changed by now.
          const detail = product && fieldMessage('hasNoReorderSuggestionNow', { product: product.name });
          return refuse('reorder.not_suggested', { detail, values: { n: index + 1 } });
        }
        return {
          productId: product.id,
          packId: pack.id,
          quantity: line.packs,
          ratePerPack: suggestion.lastRatePerPack,
        };
      }),
    });
    return { id };
  });
}
