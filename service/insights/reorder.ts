import type { ReorderSuggestionSet } from '@/features/insights/reorder/suggestion';

import { suggestionsAt } from './suggestions';
import type { Api } from '../server/api';
import type { Service } from '../server/service';

/** What a branch should order, and the drafts that are made of it. */
export function reorderRoutes({ get }: Api, service: Service): void {
  get('/reorder/suggestions', 'ai.forecast', ({ branch, language }): ReorderSuggestionSet =>
    suggestionsAt(service, branch, language),
  );
}
