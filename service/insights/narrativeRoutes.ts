/*
 * Serves the weekly narrative of a branch as a GET route.
 */
import type { BusinessNarrative } from '@/features/insights/narrative/narrative';

import { lastWeek } from './narrative';
import type { Api } from '../server/api';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';

export function narrativeRoutes({ get }: Api, service: Service): void {
  get('/narratives/business', 'ai.forecast', ({ branch, query, may }): BusinessNarrative => {
    // The narrative tells sales figures, so the permission for forecasts isn't enough by itself.
    if (!may('reports.view')) refuse('auth.permission_denied');
    return lastWeek(service, branch, query.language);
  });
}
