/*
 * Takes a drawer count over HTTP. `countCash` checks and stores it, and the answer carries only
 * three figures, without the id, note or amounts moved before.
 */
import type { CashCountRequest, CashCountResult } from '@/features/reports/accounts/accountBook';

import { countCash } from './cashCount';
import type { Api } from '../server/api';
import type { Service } from '../server/service';

export function cashCountRoutes({ post }: Api, service: Service): void {
  post('/accounts/cash-counts', 'reports.financial', ({ branch, body }): CashCountResult => {
    const { counted, expected, difference } = countCash(service, branch, body as CashCountRequest);
    return { counted, expected, difference };
  });
}
