import type { DemandForecast, SalesForecast } from '@/features/insights/forecasts/forecast';

import { daysAhead, demandForecast, salesForecast } from './forecast';
import type { Api } from '../server/api';
import type { Service } from '../server/service';

/** What a branch will probably sell from today on, as a whole and of single products. */
export function forecastRoutes({ get }: Api, service: Service): void {
  get('/forecasts/sales', 'ai.forecast', ({ branch, query }): SalesForecast =>
    salesForecast(service, branch, daysAhead(query.days)),
  );

  get('/forecasts/demand', 'ai.forecast', ({ branch, query }): DemandForecast => {
    const { productId, limit } = query;
    return demandForecast(service, branch, daysAhead(query.days), {
      productId,
      limit: Number(limit) || undefined,
    });
  });
}
