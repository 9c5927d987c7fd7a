/*
 * Offers stock adjustments over HTTP: list, read, request, approve, reject and cancel. The rules
 * lie in the functions of ./adjustment; the handlers pass them the user and the record and turn
 * the result into what the browser app shows. The list gives short summaries, while the other
 * routes give the full answer, so a client sees the new status right after a write.
 */
import {
  latestFirst,
  type AdjustmentSummary,
  type StockAdjustment,
  type StockAdjustmentRequest,
} from '@/features/stock/adjustments/adjustment';

import {
  approveAdjustment,
  batchOfLine,
  isSelfApproved,
  rejectAdjustment,
  requestAdjustment,
  waitsFor,
  withdrawAdjustment,
  type Adjustment,
} from './adjustment';
import { locationPath } from './location';
import type { Api } from '../server/api';
import { byId } from '../server/byId';
import { pageOf } from '../server/pageOf';
import type { Service } from '../server/service';

export function adjustmentRoutes({ get, post }: Api, service: Service): void {
  const { state } = service;
  // Turns the id in a path into the adjustment that the handlers receive; an unknown id is refused
  // with this code.
  const adjustments = byId(state.adjustments, 'adjustment.not_found');

  get('/inventory/adjustments', 'inventory.view', ({ branch, query }) => {
    // Without a status in the query all of the branch's adjustments are listed.
    const listed = state.adjustments
      .where({ branchId: branch.id })
      .filter(({ status }) => !query.status || status === query.status)
      .sort(latestFirst);
    return pageOf(listed, query, summary);
  });

  get('/inventory/adjustments/:id', 'inventory.view', adjustments, answer);

  post('/inventory/adjustments', 'inventory.adjust', ({ user, branch, body }) =>
    answer(requestAdjustment(service, user, branch, body as StockAdjustmentRequest)),
  );

  post(
    '/inventory/adjustments/:id/approve',
    'inventory.adjust.approve',
    adjustments,
    (adjustment, { user }) => answer(approveAdjustment(service, user, adjustment)),
  );

  post(
    '/inventory/adjustments/:id/reject',
    'inventory.adjust.approve',
    adjustments,
    (adjustment, { user, body }) =>
      answer(rejectAdjustment(service, user, adjustment, (body as { note: string | null }).note)),
  );

  // Being signed in is enough here, because withdrawAdjustment itself refuses everybody but the
  // requester.
  post('/inventory/adjustments/:id/cancel', 'signedIn', adjustments, (adjustment, { user }) =>
    answer(withdrawAdjustment(service, user, adjustment)),
  );

  // Null while nobody has decided, and also when the user isn't found.
  const nameOf = (userId: string | null) => state.users.get(userId ?? '')?.displayName ?? null;

  function summary(adjustment: Adjustment): AdjustmentSummary {
    const { id, number, reason, status, requestedBy, requestedAt, lines } = adjustment;
    const requestedByName = nameOf(requestedBy) ?? '';
    return {
      id,
      number,
      reason,
      status,
      requestedBy,
      requestedByName,
      requestedAt,
      lineCount: lines.length,
    };
  }

  // The approvers are worked out anew for each answer, so pendingWith follows later changes of
  // roles and settings.
  function answer(adjustment: Adjustment): StockAdjustment {
    const { notes, decidedBy, decidedAt, decisionNote } = adjustment;
    return {
      ...summary(adjustment),
      notes,
      pendingWith: waitsFor(state, adjustment),
      decidedByName: nameOf(decidedBy),
      decidedAt,
      selfApproved: isSelfApproved(adjustment),
      decisionNote,
      lines: adjustment.lines.map((line, index) => {
        // Before approval a new batch exists only in the line, so its details can't be read from
        // state.batches alone.
        const { batchNumber, expiryDate } = batchOfLine(state, line);
        return {
          lineNumber: index + 1,
          productName: state.products.get(line.productId)?.name ?? '',
          batchNumber,
          expiryDate,
          locationName: locationPath(state, line.locationId),
          quantity: line.quantity,
          note: line.note,
        };
      }),
    };
  }
}
