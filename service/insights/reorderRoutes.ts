/*
 * Serves the reorder suggestions of a branch and turns chosen ones into a draft purchase order.
 * Both routes use the same calculation, so a draft is checked against what is suggested at that
 * moment.
 */
import type { DraftOrderRequest, ReorderSuggestionSet } from '@/features/insights/reorder/reorderSuggestion';

import { draftSuggested, suggestionsAt } from './reorderSuggestion';
import type { Api } from '../server/api';
import type { Service } from '../server/service';

/** What a branch should order, and the drafts that are made of it. */
export function reorderRoutes({ get, post }: Api, service: Service): void {
  get('/reorder/suggestions', 'ai.forecast', ({ branch, language }): ReorderSuggestionSet =>
    suggestionsAt(service, branch, language),
  );

  post('/reorder/draft-order', 'purchases.create', ({ branch, body, language }): { id: string } => {
    // Only the id goes back, not the whole order.
    const { id } = draftSuggested(service, branch, body as DraftOrderRequest, language);
    return { id };
  });
}
