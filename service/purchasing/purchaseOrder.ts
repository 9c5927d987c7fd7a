/*
 * Keeps the life of a purchase order, from draft through sending and deliveries to its end.
 * Writing, correcting and sending share the same line checks, and what passes them is put back as
 * a new record with a higher version. Receipts come in from outside: `checkAwaited` decides
 * whether one may name an order, and `countReceived` later adds its goods and moves the status on.
 * Quantities are ordered in packs but compared in base units, so that deliveries in other packs
 * can be counted too.
 */
import { randomUUID } from 'node:crypto';

import {
  endingOf,
  hasEnded,
  isAwaited,
  mayChange,
  MOST_ORDER_LINES,
  STATUS_AFTER,
  type OrderRequestLine,
  type OrderStatus,
  type PurchaseOrderInput,
} from '@/features/purchasing/orders/purchaseOrder';
import { isPackPrice } from '@/features/purchasing/receipts/goodsReceipt';
import { isIsoDate, todayIst } from '@/format/dates';
import { optional } from '@/format/typed';
import { uncapitalized } from '@/format/words';
import { translate } from '@/i18n/translate';

import { isCount, unitsOf } from './packs';
import { ownRecord } from '../records/records';
import type { State } from '../records/state';
import { nextVersion } from '../server/nextVersion';
import { checkPart, refuse } from '../server/refuse';
import type { Service } from '../server/service';
import type { Branch } from '../setup/branch';
import { nextDocumentNumber } from '../setup/numbering';
import { exactQuantity } from '../stock/quantity';

/** What a supplier is asked to deliver. */
export interface PurchaseOrder {
  id: string;
  branchId: string;
  /**
   * Starts at 1 and goes up with each change, also when goods are counted, so that a correction
   * based on an older state can be told apart.
   */
  version: number;
  /** The order's number; null until it is sent. */
  number: string | null;
  status: OrderStatus;
  supplierId: string;
  expectedOn: string | null;
  sentOn: string | null;
  notes: string | null;
  lines: PurchaseOrderLine[];
}

/** A product stands on one line only. Units are the product's base units. */
interface PurchaseOrderLine extends OrderRequestLine {
  /**
   * Worked out when the line is checked: 30 strips of 10 are 300 units.
   */
  orderedUnits: number;
  /** Can be more than was ordered. */
  receivedUnits: number;
}

/** Writes an order that nobody has sent yet. */
export function draftOrder(state: State, branch: Branch, given: PurchaseOrderInput): PurchaseOrder {
  const written = checkOrder(state, branch, given);
  // Comes after `checkOrder`, which has already refused a supplier that the branch can't use.
  checkSupplier(state, written);
  return state.purchaseOrders.put({
    id: randomUUID(),
    branchId: branch.id,
    version: 1,
    number: null,
    status: 'Draft',
    sentOn: null,
    ...written,
  });
}

/**
 * Runs on drafting and on sending, but not on correcting: a draft whose supplier has become
 * inactive can still be edited, yet not sent.
 */
function checkSupplier({ suppliers }: State, { supplierId }: Pick<PurchaseOrder, 'supplierId'>): void {
  const { name, isActive } = suppliers.get(supplierId) ?? refuse('supplier.not_found');
  if (!isActive) refuse('purchase_order.supplier_inactive', { values: { supplierName: name } });
}

export interface Correction {
  order: PurchaseOrderInput;
  /**
   * The version that the correction was based on, not the one it will get.
   */
  version: number;
}

export function correctOrder(
  state: State,
  branch: Branch,
  draft: PurchaseOrder,
  correction: Correction,
): PurchaseOrder {
  if (!mayChange(draft)) refuseStep(draft, 'changed');
  // Comes before the content is checked, so an outdated correction is refused as a conflict
  // whatever its lines hold.
  const version = nextVersion(draft, correction);
  const written = checkPart('order', () => checkOrder(state, branch, correction.order, draft));
  // The checked lines start again at zero received units, which is right only while no goods can
  // have come for the order.
  return state.purchaseOrders.put({ ...draft, ...written, version });
}

/** The orders of a branch, the one written last first. */
export function ordersAt({ purchaseOrders }: State, branchId: string): PurchaseOrder[] {
  return purchaseOrders.where({ branchId }).reverse();
}

/** Refuses an order that can't be right; `edited` is the draft that it takes the place of. */
function checkOrder(
  state: State,
  branch: Branch,
  { supplierId, expectedOn, notes, lines }: PurchaseOrderInput,
  edited?: PurchaseOrder,
): Pick<PurchaseOrder, 'supplierId' | 'expectedOn' | 'notes' | 'lines'> {
  const supplier = ownRecord(state.suppliers, branch, supplierId) ?? refuse('supplier.not_found');
  // A correction may change the date, the notes and the lines, but neither the supplier nor the
  // branch.
  if (edited && (edited.supplierId !== supplier.id || edited.branchId !== branch.id)) {
    refuse('purchase_order.header_fixed');
  }
  // An empty date passes here and is stored as null below; a given one such as 14/03/2026 is
  // refused.
  if (expectedOn && !isIsoDate(expectedOn)) {
    const detail = translate('en', 'purchasing.orderForm.needDate');
    refuse('validation_failed', { field: 'expectedOn', detail });
  }
  if (!Array.isArray(lines) || lines.length === 0 || lines.length > MOST_ORDER_LINES) {
    refuse('purchase_order.lines_invalid', { values: { maxLines: MOST_ORDER_LINES } });
  }
  // Two lines with one product leave a set of one, and 1 < 2 refuses them. `countReceived` matches
  // goods by product, so a second line would count the same delivery again.
  if (new Set(lines.map(({ productId }) => productId)).size < lines.length) {
    refuse('purchase_order.duplicate_product');
  }
  return {
    supplierId: supplier.id,
    expectedOn: expectedOn || null,
    notes: optional(notes),
    lines: lines.map((line, index) =>
      checkPart(`lines[${index}]`, () => checkLine(state, branch, line, index + 1)),
    ),
  };
}

/**
 * Checks one line and gives it in the form in which it is stored. `number` is its position counted
 * from 1, for the messages.
 */
function checkLine(
  state: State,
  branch: Branch,
  { productId, packId, quantity, ratePerPack = null }: OrderRequestLine,
  number: number,
): PurchaseOrderLine {
  const product =
    ownRecord(state.products, branch, productId) ??
    refuse('purchase_order.product_not_found', { field: 'productId', values: { n: number } });
  const values = { n: number, productName: product.name };
  if (!product.isActive) refuse('purchase_order.product_inactive', { field: 'productId', values });
  // A pack that exists but is out of use is refused just like an unknown one.
  const pack =
    product.packs.find(({ id, isActive }) => id === packId && isActive) ??
    refuse('purchase_order.pack_invalid', { field: 'packId', values });
  if (!isCount(quantity) || quantity === 0) {
    refuse('purchase_order.quantity_invalid', { field: 'quantity', values: { number } });
  }
  // The rate is optional: a missing one becomes null and skips the check, while a given one must
  // be a possible price.
  if (ratePerPack !== null && !isPackPrice(ratePerPack)) {
    refuse('purchase_order.rate_invalid', { field: 'ratePerPack', values: { number } });
  }
  const orderedUnits = unitsOf(quantity, pack.unitsPerPack);
  return { productId, packId, quantity, ratePerPack, orderedUnits, receivedUnits: 0 };
}

/**
 * Refuses an order that a receipt can't belong to: another supplier's or branch's, or one that awaits
 * nothing.
 */
export function checkAwaited(state: State, branch: Branch, supplierId: string, orderId: string): void {
  const order = state.purchaseOrders.get(orderId);
  // An unknown order has no branch to compare, so it fails the first test and gets the same
  // refusal as one from elsewhere. A draft is refused here too, before the message below could
  // need its number.
  if (order?.branchId !== branch.id || order.supplierId !== supplierId || order.status === 'Draft') {
    return refuse('receipt.order_invalid');
  }
  if (!isAwaited(order)) {
    refuse('purchase_order.not_open', { values: { number: order.number, status: statusWord(order) } });
  }
}

/**
 * In lower case, because it stands in the middle of a sentence: "This order is sent and can't be
 * sent."
 */
function statusWord({ status }: PurchaseOrder): string {
  return translate('en', `purchasing.orderStatus.${uncapitalized(status)}`).toLowerCase();
}

/** How many base units of a line are still to come: none once the order has ended. */
export function outstandingUnits(
  order: Pick<PurchaseOrder, 'status'>,
  { orderedUnits, receivedUnits }: PurchaseOrderLine,
): number {
  // Goods beyond the order don't make this negative: 320 units received of 300 leave 0, not -20.
  return hasEnded(order) ? 0 : Math.max(0, exactQuantity(orderedUnits - receivedUnits));
}

/** Counts goods that have come for an order. One that has ended meanwhile stays as it is: they are in stock anyway. */
export function countReceived(
  state: State,
  orderId: string,
  goods: readonly { productId: string; baseUnits: number }[],
): void {
  const order = state.purchaseOrders.get(orderId);
  if (!order || !isAwaited(order)) return;
  // Adds to what came earlier, so several receipts build up: 200 units and then 120 make 320.
  // Several batches of one product all count, and goods that the order doesn't list are passed
  // over.
  const lines = order.lines.map((line) => ({
    ...line,
    receivedUnits: goods
      .filter(({ productId }) => productId === line.productId)
      .reduce((sum, { baseUnits }) => exactQuantity(sum + baseUnits), line.receivedUnits),
  }));
  // `order` still has its status from before this delivery, so the units decide here, not an
  // ending.
  const isComplete = lines.every((line) => outstandingUnits(order, line) === 0);
  const hasBegun = lines.some(({ receivedUnits }) => receivedUnits > 0);
  // Completeness goes first, as a complete order has begun as well. Of 300 units, 200 give
  // PartlyReceived and 320 give Received; if nothing has been counted, the status stays.
  const status = isComplete ? 'Received' : hasBegun ? 'PartlyReceived' : order.status;
  state.purchaseOrders.put({ ...order, lines, status, version: order.version + 1 });
}

/**
 * Checks everything before it draws a number, so a refused order doesn't get that far. The lines
 * are checked again but stored as the draft had them: the results of `checkLine` are dropped.
 */
export function sendOrder({ state, now }: Service, order: PurchaseOrder, branch: Branch): PurchaseOrder {
  if (!mayChange(order)) refuseStep(order, 'sent');
  checkSupplier(state, order);
  // A product or a pack may have gone out of use since the draft was written.
  order.lines.forEach((line, index) => checkLine(state, branch, line, index + 1));
  // One day serves both the numbering and `sentOn`, so the two can't fall on different sides of
  // midnight.
  const today = todayIst(now());
  const number = nextDocumentNumber(state, 'PO', branch, today);
  return state.purchaseOrders.put({
    ...order,
    status: STATUS_AFTER.send,
    number,
    sentOn: today,
    version: order.version + 1,
  });
}

/** Ends an order: what hasn't come is no longer expected. */
export function closeOrder({ state }: Service, order: PurchaseOrder): PurchaseOrder {
  // `endingOf` names one ending for an order, so an order that may be closed can't be cancelled,
  // and the other way round.
  if (endingOf(order) !== 'close') refuse('purchase_order.close_invalid');
  return state.purchaseOrders.put({ ...order, status: STATUS_AFTER.close, version: order.version + 1 });
}

/**
 * For an order of which nothing has come; after the first delivery it can be closed instead.
 */
export function cancelOrder({ state }: Service, order: PurchaseOrder): PurchaseOrder {
  if (endingOf(order) !== 'cancel') refuse('purchase_order.cancel_invalid');
  return state.purchaseOrders.put({ ...order, status: STATUS_AFTER.cancel, version: order.version + 1 });
}

/**
 * `action` completes the refusal's sentence, so it has to be a participle such as "sent" or
 * "changed".
 */
function refuseStep(order: PurchaseOrder, action: string): never {
  return refuse('purchase_order.status_invalid', { values: { status: statusWord(order), action } });
}
