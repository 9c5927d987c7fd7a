import type { BusinessNarrative } from '@/features/insights/narrative/narrative';
import { isLanguage } from '@/i18n/languages';

import { lastWeek } from './narrative';
import type { Api } from '../server/api';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';

export function narrativeRoutes({ get }: Api, service: Service): void {
  get('/narratives/business', 'ai.forecast', ({ branch, query, may }): BusinessNarrative => {
    const { language } = query;
    if (!may('reports.view')) refuse('auth.permission_denied');
    if (!isLanguage(language)) return refuse('narrative.language_invalid');
    return lastWeek(service, branch, language);
  });
}
