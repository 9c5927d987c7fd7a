/*
 * Moves stock in two steps, with a transfer record holding what is on the way between them.
 * Sending checks the request, books the units out and stores the record; receiving or calling back
 * books them in again and closes it. A move within one branch does both in one booking and is
 * stored as received from the start. In each case the booking comes before the record is written,
 * so a refused booking leaves the record as it was. An `InTransit` transfer can become `Received`
 * or `Cancelled`, and neither leads any further.
 */
import { randomUUID } from 'node:crypto';

import {
  isInterstate,
  MOST_LINES,
  onTheWayFirst,
  type StockTransferRequest,
  type TransferRequestLine,
  type TransferStatus,
} from '@/features/stock/transfers/transfer';
import { todayIst } from '@/format/dates';
import { optional } from '@/format/typed';

import { bookStock, type StockLine } from './bookStock';
import { placeToReturnTo } from './location';
import { isQuantity } from './quantity';
import { ownRecord } from '../records/records';
import type { State } from '../records/state';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';
import type { Branch } from '../setup/branch';
import { nextDocumentNumber } from '../setup/numbering';

/** Stock that has left its place. Until the other branch receives it, it is in no branch's books. */
export interface Transfer {
  id: string;
  number: string;
  fromBranchId: string;
  toBranchId: string;
  status: TransferStatus;
  sentAt: string;
  /**
   * Equals `sentAt` for a move within one branch, and stays null while in transit or when called
   * back.
   */
  receivedAt: string | null;
  cancelledAt: string | null;
  notes: string | null;
  /**
   * `toLocationId` is null in these lines until the other branch receives them; a move within one
   * branch has it from the start.
   */
  lines: TransferRequestLine[];
}

/** All that a branch has sent, moved or is sent, as it is listed. */
export function transfersOf({ transfers }: State, branchId: string): Transfer[] {
  const sent = transfers.where({ fromBranchId: branchId });
  const toHere = transfers.where({ toBranchId: branchId });
  // A move within one branch is found by both queries, and the Set keeps it from being listed
  // twice.
  return [...new Set([...sent, ...toHere])].sort(onTheWayFirst);
}

/**
 * Sends stock to another branch, or moves it between two places of one. It leaves its place at once; within
 * one branch it also arrives at once.
 */
export function sendTransfer(service: Service, from: Branch, request: StockTransferRequest): Transfer {
  const { state, now } = service;
  const to = ownRecord(state.branches, from, request.toBranchId) ?? refuse('stock.branch_not_found');
  // A deactivated branch gets the same answer as an unknown one.
  if (!to.isActive) refuse('stock.branch_not_found');
  if (isInterstate(from, to)) refuse('transfer.interstate');
  const isShelfMove = to.id === from.id;
  const lines = checkLines(state, from, request.lines, isShelfMove);

  const sentAt = new Date(now()).toISOString();
  // Both sides of a shelf move go into one call, so units can't leave one place without reaching
  // the other: moving 100 books -100 and +100 together.
  bookStock(service, [...leaving(lines), ...(isShelfMove ? arriving(lines) : [])]);
  // The document number is drawn only now, after the checks and the booking, so a refused transfer
  // doesn't use one up.
  return state.transfers.put({
    id: randomUUID(),
    number: nextDocumentNumber(state, 'ST', from, todayIst(now())),
    fromBranchId: from.id,
    toBranchId: to.id,
    status: isShelfMove ? 'Received' : 'InTransit',
    sentAt,
    receivedAt: isShelfMove ? sentAt : null,
    cancelledAt: null,
    notes: optional(request.notes),
    lines,
  });
}

/** Puts stock that has arrived down at a place of the receiving branch. */
export function receiveTransfer(service: Service, transfer: Transfer, toLocationId: string): Transfer {
  checkInTransit(transfer);
  const location = service.state.locations.get(toLocationId);
  // An unknown location has no `branchId` and so fails the first comparison too.
  if (location?.branchId !== transfer.toBranchId || !location.isActive) {
    const detail = 'Line 1: choose an active location of the receiving branch.';
    refuse('transfer.destination_invalid', { detail });
  }
  // All lines go to the one chosen place, and the stored lines remember it.
  const lines = transfer.lines.map((line) => ({ ...line, toLocationId }));
  bookStock(service, arriving(lines));
  const receivedAt = new Date(service.now()).toISOString();
  return service.state.transfers.put({ ...transfer, status: 'Received', receivedAt, lines });
}

/** Takes back stock that hasn't been received: it lies where it was. */
export function callBackTransfer(service: Service, transfer: Transfer): Transfer {
  checkInTransit(transfer);
  const { state, now } = service;
  // The place is looked up for each line, because its old one may have been retired since the
  // stock was sent.
  const returned = transfer.lines.map(({ fromLocationId, ...line }) => ({
    ...line,
    toLocationId: placeToReturnTo(state, fromLocationId).id,
  }));
  bookStock(service, arriving(returned));
  const cancelledAt = new Date(now()).toISOString();
  // Stores the lines as they were sent: the places in `returned` serve the booking only, so
  // `toLocationId` stays null.
  return state.transfers.put({ ...transfer, status: 'Cancelled', cancelledAt });
}

/**
 * Keeps the same units from being booked in twice, say by calling back what was received. The
 * status goes into the message in lower case, as in "already received".
 */
function checkInTransit({ status }: Transfer): void {
  if (status !== 'InTransit') {
    refuse('transfer.not_in_transit', { values: { status: status.toLowerCase() } });
  }
}

function leaving(lines: TransferRequestLine[]): StockLine[] {
  return lines.map(({ batchId, fromLocationId, quantity }) => ({
    batchId,
    locationId: fromLocationId,
    units: -quantity,
  }));
}

/**
 * Every caller has filled in `toLocationId` by now, so the empty string only satisfies the type.
 */
function arriving(lines: Pick<TransferRequestLine, 'batchId' | 'toLocationId' | 'quantity'>[]): StockLine[] {
  return lines.map(({ batchId, toLocationId, quantity }) => ({
    batchId,
    locationId: toLocationId ?? '',
    units: quantity,
  }));
}

/**
 * Refuses at the first bad line and otherwise builds new lines from the known fields, so nothing
 * else from the request gets into the record. It doesn't look at how much is in stock; that is
 * left to `bookStock`.
 */
function checkLines(
  state: State,
  from: Branch,
  lines: TransferRequestLine[],
  isShelfMove: boolean,
): TransferRequestLine[] {
  // The request is a cast body, so `lines` may be something other than an array.
  if (!Array.isArray(lines) || lines.length === 0 || lines.length > MOST_LINES) {
    refuse('transfer.lines_invalid', { values: { maxLines: MOST_LINES } });
  }
  return lines.map(({ productId, batchId, fromLocationId, toLocationId, quantity }, index) => {
    const values = { number: index + 1, lineNumber: index + 1 };
    if (!isQuantity(quantity) || quantity <= 0) refuse('transfer.quantity_invalid', { values });
    const product = ownRecord(state.products, from, productId);
    // The batch must belong to the product named in the same line; an unknown batch fails here as
    // well.
    if (!product || state.batches.get(batchId)?.productId !== productId) {
      refuse('transfer.batch_invalid', { values });
    }
    if (state.locations.get(fromLocationId)?.branchId !== from.id) {
      refuse('transfer.source_invalid', { values });
    }
    const moved = { productId, batchId, fromLocationId, quantity };
    // A destination sent along for another branch is dropped: the receiver chooses it.
    if (!isShelfMove) return { ...moved, toLocationId: null };

    if (!toLocationId) return refuse('transfer.destination_required', { values });
    if (toLocationId === fromLocationId) refuse('transfer.same_location', { values });
    const place = state.locations.get(toLocationId);
    if (place?.branchId !== from.id || !place.isActive) {
      const detail = `Line ${index + 1}: choose an active location of this branch.`;
      refuse('transfer.destination_invalid', { detail });
    }
    return { ...moved, toLocationId };
  });
}
