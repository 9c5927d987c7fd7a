/*
 * Serves the stock counts of a branch: listing them, reading one, starting one, saving its lines,
 * submitting and cancelling. The routes that change a count leave the work to the functions of
 * './count' and turn the count that comes back into an answer. The list gives summaries, the other
 * routes the count in full, which is built on that same summary.
 */
import {
  isUncounted,
  openFirst,
  type CountedLine,
  type StockCount,
  type StockCountSummary,
} from '@/features/stock/counts/count';

import { cancelCount, differenceOf, saveCounted, startCount, submitCount, type Count } from './count';
import { locationPath } from './location';
import { keptBriefly } from '../server/answerOnce';
import type { Api } from '../server/api';
import { byId } from '../server/byId';
import { pageOf } from '../server/pageOf';
import type { Service } from '../server/service';

export function countRoutes({ get, post, put }: Api, service: Service): void {
  const { state } = service;
  const counts = byId(state.counts, 'count.not_found');

  get('/inventory/counts', 'inventory.view', ({ branch, query }) => {
    const listed = state.counts.where({ branchId: branch.id }).sort(openFirst);
    return pageOf(listed, query, summary);
  });

  get('/inventory/counts/:id', 'inventory.view', counts, answer);

  post('/inventory/counts', 'inventory.count', ({ branch, body }) =>
    answer(startCount(service, branch, (body as { locationId: string }).locationId)),
  );

  put('/inventory/counts/:id/lines', 'inventory.count', counts, (count, { body }) =>
    keptBriefly(answer(saveCounted(service, count, (body as { lines: CountedLine[] }).lines))),
  );

  post('/inventory/counts/:id/submit', 'inventory.count', counts, (count, { user, branch }) =>
    answer(submitCount(service, user, branch, count)),
  );

  post('/inventory/counts/:id/cancel', 'inventory.count', counts, (count) =>
    answer(cancelCount(service, count)),
  );

  function summary({ id, status, locationId, startedAt, lines }: Count): StockCountSummary {
    // With 40 lines of which 3 are uncounted, the summary says 40 for `lines` and 37 for
    // `counted`.
    const counted = lines.filter((line) => !isUncounted(line)).length;
    const locationName = locationPath(state, locationId);
    return { id, status, locationName, startedAt, lines: lines.length, counted };
  }

  // The summary is spread first because its `lines` is a number, which the array of lines has to
  // replace. Spread last, it would put the number back.
  function answer(count: Count): StockCount {
    return {
      ...summary(count),
      adjustmentId: count.adjustmentId,
      lines: count.lines.map((line) => {
        const { productId, batchId, expectedAtStart, counted } = line;
        // A batch or product that isn't found gives empty texts instead of an error, so the rest
        // of the count can still be read.
        const batch = state.batches.get(batchId);
        return {
          productId,
          productName: state.products.get(productId)?.name ?? '',
          batchId,
          batchNumber: batch?.batchNumber ?? '',
          expiryDate: batch?.expiryDate ?? '',
          expectedAtStart,
          counted,
          difference: differenceOf(line),
        };
      }),
    };
  }
}
