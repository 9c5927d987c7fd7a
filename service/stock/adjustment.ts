import { randomUUID } from 'node:crypto';

import {
  LONGEST_NOTE,
  mayApprove,
  mayDecide,
  mayWithdraw,
  MOST_LINES,
  needsNotes,
  REASON_META,
  type AdjustmentReason,
  type AdjustmentRequestLine,
  type AdjustmentStatus,
  type StockAdjustment,
  type StockAdjustmentRequest,
} from '@/features/stock/adjustments/adjustment';
import { todayIst } from '@/format/dates';
import type { Rupees } from '@/format/money';
import { optional } from '@/format/typed';
import { translate } from '@/i18n/translate';

import { costOfUnits, findBatch, findOrAddBatch, stockRowId } from './batch';
import { bookStock, checkStock, type StockLine } from './bookStock';
import { isQuantity } from './quantity';
import { toRupees } from '../money/amounts';
import { announce } from '../notifications/announce';
import { ownRecord } from '../records/records';
import type { State } from '../records/state';
import { checkPart, refuse } from '../server/refuse';
import type { Service } from '../server/service';
import type { Branch } from '../setup/branch';
import { nextDocumentNumber } from '../setup/numbering';
import { settingsOf } from '../setup/settings';
import { permissionsAt } from '../staff/rights';
import type { User } from '../staff/user';

/** A correction of a branch's stock. Nothing moves before it is approved. */
export interface Adjustment {
  id: string;
  branchId: string;
  /** The number of the adjustment; null until it is approved. */
  number: string | null;
  reason: AdjustmentReason;
  status: AdjustmentStatus;
  notes: string | null;
  requestedBy: string;
  requestedAt: string;
  decidedBy: string | null;
  decidedAt: string | null;
  decisionNote: string | null;
  lines: AdjustedLine[];
}

interface AdjustedLine extends AdjustmentRequestLine {
  /** What the goods had cost the business when they were booked, without GST; null when nobody knew it. */
  cost?: Rupees | null;
}

/**
 * Asks for a correction. Whoever may approve it has approved it with that, unless the business wants a second
 * person or the request `waits` for one in any case.
 */
export function requestAdjustment(
  service: Service,
  user: User,
  branch: Branch,
  request: StockAdjustmentRequest,
  { waits = false } = {},
): Adjustment {
  const { state, now } = service;
  checkRequest(state, branch, request, waits ? Infinity : MOST_LINES);
  if (!waits) checkStock(state, stockLines(request.lines));
  const adjustment = state.adjustments.put({
    id: randomUUID(),
    branchId: branch.id,
    number: null,
    reason: request.reason,
    status: 'Submitted',
    notes: optional(request.notes),
    requestedBy: user.id,
    requestedAt: new Date(now()).toISOString(),
    decidedBy: null,
    decidedAt: null,
    decisionNote: null,
    lines: request.lines,
  });
  if (!waits && isApprover(state, adjustment, user)) {
    return approveAdjustment(service, user, adjustment);
  }
  announce(service, { type: 'adjustment.submitted', branchId: branch.id, payload: {} });
  return adjustment;
}

/**
 * Approves a correction and moves the stock. Refused when there is too little by now, or when a batch has
 * become known with another MRP.
 */
export function approveAdjustment(service: Service, user: User, adjustment: Adjustment): Adjustment {
  const { state, now } = service;
  checkPending(adjustment);
  if (!isApprover(state, adjustment, user)) refuse('adjustment.self_approval');
  const isCounted = adjustment.reason === 'CountDifference';
  const corrected = adjustment.lines.map((line) => {
    const product = state.products.get(line.productId);
    if (line.newBatch && product) {
      return { ...line, batchId: findOrAddBatch(state, product, printed(line.newBatch)).id, newBatch: null };
    }
    return isCounted ? stillMissing(state, line) : line;
  });
  const lines = corrected.map((line) => {
    const cost = costOfUnits(state, state.batches.get(line.batchId ?? ''), Math.abs(line.quantity));
    return { ...line, cost: cost === null ? null : toRupees(cost) };
  });
  bookStock(service, stockLines(lines), isCounted ? 'counted' : 'reported');
  // Two lines may have made the same batch with two prices: by now it is in stock with one of them.
  for (const { productId, newBatch } of adjustment.lines) {
    const product = state.products.get(productId);
    if (newBatch && product) findBatch(state, product, printed(newBatch));
  }
  const branch = state.branches.get(adjustment.branchId) ?? refuse('stock.branch_not_found');
  const number = nextDocumentNumber(state, 'SA', branch, todayIst(now()));
  return decide(service, user, { ...adjustment, status: 'Approved', number, lines });
}

/** What a count has missed may have been found elsewhere and sold since: more than is in the books isn't missing. */
function stillMissing({ stock }: State, line: AdjustmentRequestLine): AdjustmentRequestLine {
  const inBooks = stock.get(stockRowId(line))?.quantity ?? 0;
  return { ...line, quantity: Math.max(line.quantity, -inBooks) };
}

export function rejectAdjustment(
  service: Service,
  user: User,
  adjustment: Adjustment,
  note: string | null,
): Adjustment {
  checkPending(adjustment);
  const decisionNote = optional(note) ?? refuse('adjustment.reject_reason_required', { field: 'note' });
  if (decisionNote.length > LONGEST_NOTE) {
    refuse('adjustment.reject_reason_too_long', { field: 'note', values: { maxLength: LONGEST_NOTE } });
  }
  return decide(service, user, { ...adjustment, status: 'Rejected', decisionNote });
}

export function withdrawAdjustment(service: Service, user: User, adjustment: Adjustment): Adjustment {
  if (!mayWithdraw(adjustment, user.id)) refuse('auth.permission_denied');
  checkPending(adjustment);
  return decide(service, user, { ...adjustment, status: 'Cancelled' });
}

/**
 * Closes the correction that an earlier count has asked for, when a newer count asks for the whole
 * difference.
 */
export function replaceAdjustment(service: Service, user: User, adjustment: Adjustment): Adjustment {
  return decide(service, user, { ...adjustment, status: 'Cancelled', decisionNote: 'Counted again' });
}

/** Who may approve an adjustment. */
function approversOf(state: State, adjustment: Adjustment): User[] {
  const { branchId } = adjustment;
  const branch = state.branches.get(branchId);
  const settings = settingsOf(state, branch?.organizationId ?? '');
  return state.users
    .where({ organizationId: branch?.organizationId })
    .filter((user) => permissionsAt(state, user, branchId).includes('inventory.adjust.approve'))
    .filter(({ id }) => mayApprove(adjustment, id, settings));
}

/** The people who may decide a correction; null once it is decided. */
export function waitsFor(state: State, adjustment: Adjustment): StockAdjustment['pendingWith'] {
  if (!mayDecide(adjustment)) return null;
  return approversOf(state, adjustment).map(({ displayName: name, username }) => ({ name, username }));
}

export function isSelfApproved({ status, requestedBy, decidedBy }: Adjustment): boolean {
  return status === 'Approved' && decidedBy === requestedBy;
}

function isApprover(state: State, adjustment: Adjustment, user: User): boolean {
  return approversOf(state, adjustment).some(({ id }) => id === user.id);
}

function decide(service: Service, user: User, decided: Adjustment): Adjustment {
  announce(service, { type: 'adjustment.decided', branchId: decided.branchId, payload: {} });
  const decidedAt = new Date(service.now()).toISOString();
  return service.state.adjustments.put({ ...decided, decidedBy: user.id, decidedAt });
}

function checkPending(adjustment: Adjustment): void {
  if (mayDecide(adjustment)) return;
  refuse('adjustment.not_pending', { values: { status: adjustment.status.toLowerCase() } });
}

function checkRequest(
  state: State,
  branch: Branch,
  { reason, notes, lines }: StockAdjustmentRequest,
  maxLines: number,
): void {
  if (!Object.hasOwn(REASON_META, reason)) refuse('adjustment.reason_invalid');
  if (needsNotes(reason) && !optional(notes)) refuse('adjustment.notes_required');
  if (!Array.isArray(lines) || lines.length === 0 || lines.length > maxLines) {
    refuse('adjustment.lines_invalid', { values: { maxLines } });
  }
  lines.forEach((line, index) =>
    checkPart(`lines[${index}]`, () => checkLine(state, branch, reason, line, index + 1)),
  );
}

function checkLine(
  state: State,
  branch: Branch,
  reason: AdjustmentReason,
  { productId, locationId, quantity, batchId, newBatch }: AdjustmentRequestLine,
  number: number,
): void {
  const values = { number, lineNumber: number };
  const product =
    ownRecord(state.products, branch, productId) ??
    refuse('adjustment.product_not_found', { field: 'productId', values });
  const location = state.locations.get(locationId);
  if (location?.branchId !== branch.id || !location.isActive) {
    refuse('adjustment.location_invalid', { field: 'locationId', values });
  }
  if (!isQuantity(quantity) || quantity === 0) {
    refuse('adjustment.quantity_invalid', { field: 'quantity', values });
  }
  const { direction, label } = REASON_META[reason];
  if (direction * quantity < 0) {
    const describe = translate('en', label);
    refuse('adjustment.direction_invalid', {
      field: 'quantity',
      values: { ...values, describe, direction: direction > 0 ? 'add' : 'remove' },
    });
  }
  if (newBatch) {
    if (quantity < 0) refuse('adjustment.new_batch_out', { field: 'quantity', values });
    checkPart('newBatch', () => findBatch(state, product, printed(newBatch)));
  } else if (state.batches.get(batchId ?? '')?.productId !== product.id) {
    refuse('adjustment.batch_invalid', { field: 'batchId', values });
  }
}

function printed({
  batchNumber,
  expiryDate,
  mrp,
  mrpPackId,
}: NonNullable<AdjustmentRequestLine['newBatch']>) {
  return { batchNumber, expiryDate, mrp, packId: mrpPackId };
}

/** The lines whose batch is known. */
function stockLines(lines: AdjustmentRequestLine[]): StockLine[] {
  return lines.flatMap(({ batchId, newBatch, locationId, quantity }) =>
    batchId && !newBatch ? [{ batchId, locationId, units: quantity }] : [],
  );
}

/** The number and the expiry date of a line's batch, also while the batch still has to be made. */
export function batchOfLine({ batches }: State, line: AdjustmentRequestLine) {
  return line.newBatch ?? batches.get(line.batchId ?? '') ?? { batchNumber: '', expiryDate: '' };
}
