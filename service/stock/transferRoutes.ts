/*
 * Exposes transfers over HTTP: listing, reading, sending, receiving and calling back. The lookups
 * set up at the top find the record and name the branches that count for the permission, so the
 * handlers get a transfer or branch that has been found already. The rules of moving stock lie in
 * the functions called here. What those return goes through `answer`, which adds names and days to
 * the stored ids and times.
 */
import {
  type StockTransfer,
  type StockTransferRequest,
  type TransferSummary,
} from '@/features/stock/transfers/transfer';
import { todayIst } from '@/format/dates';

import { locationPath } from './location';
import { callBackTransfer, receiveTransfer, sendTransfer, transfersOf, type Transfer } from './transfer';
import type { Api } from '../server/api';
import { byId, inBody } from '../server/byId';
import { pageOf } from '../server/pageOf';
import type { Service } from '../server/service';

export function transferRoutes({ get, post }: Api, service: Service): void {
  const { state } = service;
  const { branches, transfers } = state;
  const seen = byId(transfers, 'transfer.not_found', ({ fromBranchId, toBranchId }) => [
    fromBranchId,
    toBranchId,
  ]);
  // Receiving counts for the destination branch alone: someone who works only in the sending
  // branch is refused.
  const received = byId(transfers, 'transfer.not_found', ({ toBranchId }) => [toBranchId]);
  // Calling back is the sender's affair, so only that branch is named.
  const sent = byId(transfers, 'transfer.not_found', ({ fromBranchId }) => [fromBranchId]);
  const sender = byId(branches, 'stock.branch_not_found', ({ id }) => [id]);

  // The whole sorted list goes in, and `pageOf` gets `summary` to shape the entries.
  get('/inventory/transfers', 'inventory.view', ({ branch, query }) =>
    pageOf(transfersOf(state, branch.id), query, summary),
  );

  get('/inventory/transfers/:id', 'inventory.view', seen, answer);

  // No transfer exists yet, so the sending branch is found by `fromBranchId` in the body and
  // handed over as `from`.
  post('/inventory/transfers', 'inventory.transfer', inBody('fromBranchId', sender), (from, { body }) =>
    answer(sendTransfer(service, from, body as StockTransferRequest)),
  );

  // Only `toLocationId` is taken from the body; quantities come from the stored transfer.
  post('/inventory/transfers/:id/receive', 'inventory.transfer', received, (transfer, { body }) =>
    answer(receiveTransfer(service, transfer, (body as { toLocationId: string }).toLocationId)),
  );

  post('/inventory/transfers/:id/cancel', 'inventory.transfer', sent, (transfer) =>
    answer(callBackTransfer(service, transfer)),
  );

  function summary(transfer: Transfer): TransferSummary {
    const { id, number, fromBranchId, toBranchId, status, sentAt, lines } = transfer;
    // A branch that can't be found gives an empty code instead of failing the whole list.
    return {
      id,
      number,
      fromBranchId,
      fromBranchCode: branches.get(fromBranchId)?.code ?? '',
      toBranchId,
      toBranchCode: branches.get(toBranchId)?.code ?? '',
      status,
      dispatchedOn: todayIst(sentAt),
      lineCount: lines.length,
    };
  }

  function answer(transfer: Transfer): StockTransfer {
    const { receivedAt, cancelledAt, notes } = transfer;
    // `receivedOn` stays null until there is a time to turn into a day.
    return {
      ...summary(transfer),
      receivedOn: receivedAt && todayIst(receivedAt),
      cancelledAt,
      notes,
      lines: transfer.lines.map(({ productId, batchId, fromLocationId, toLocationId, quantity }, index) => {
        const batch = state.batches.get(batchId);
        // Names, batch number and expiry are looked up for each answer, not stored with the
        // transfer. An empty destination path becomes null, which is what a transfer on its way
        // shows.
        return {
          lineNumber: index + 1,
          productName: state.products.get(productId)?.name ?? '',
          batchNumber: batch?.batchNumber ?? '',
          expiryDate: batch?.expiryDate ?? '',
          fromLocationName: locationPath(state, fromLocationId),
          toLocationName: locationPath(state, toLocationId) || null,
          quantity,
        };
      }),
    };
  }
}
