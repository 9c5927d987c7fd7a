import type { ApiClient } from '@/api/createApiClient';
import { statusTable } from '@/components/display/statusTexts';
import type { PagedResult } from '@/components/lists/pagePaths';
import type { OrganizationSettings } from '@/features/setup/settings/organizationSettings';
import type { TextKey } from '@/i18n/translate';

import type { NewBatch } from '../batches/newBatch';

interface ReasonMeta {
  icon: string;
  /** 1 adds stock, -1 removes it, 0 lets each line choose. */
  direction: 1 | 0 | -1;
}

/** The reasons for a correction with their looks, in the order in which they are offered. */
export const REASON_META = {
  OpeningStock: { label: 'stock.reason.openingStock', icon: 'package-variant-plus', direction: 1 },
  Damage: { label: 'stock.reason.damage', icon: 'package-variant-remove', direction: -1 },
  ExpiryWriteOff: { label: 'stock.reason.expiryWriteOff', icon: 'calendar-remove', direction: -1 },
  Lost: { label: 'stock.reason.lost', icon: 'magnify-close', direction: -1 },
  CountDifference: { label: 'stock.reason.countDifference', icon: 'clipboard-list-outline', direction: 0 },
  Other: { label: 'stock.reason.other', icon: 'plus-minus-variant', direction: 0 },
} as const satisfies Record<string, ReasonMeta & { label: TextKey }>;

export type AdjustmentReason = keyof typeof REASON_META;

/** The direction and look of a reason, also of one that this app doesn't know yet. */
export function reasonMeta(reason: string): ReasonMeta {
  return Object.hasOwn(REASON_META, reason)
    ? REASON_META[reason as AdjustmentReason]
    : { icon: 'scale-balance', direction: 0 };
}

/** Whether a reason needs an explanation in the notes. */
export function needsNotes(reason: AdjustmentReason): boolean {
  return reason === 'Other';
}

/** The icon and colour of adding (1), removing (-1) and both (0). */
export function directionLook(direction: number) {
  if (direction > 0) return { status: 'success', arrow: 'arrow-up' } as const;
  if (direction < 0) return { status: 'error', arrow: 'arrow-down' } as const;
  return { status: 'neutral', arrow: 'swap-vertical' } as const;
}

/**
 * The states of a correction. "Submitted" waits for somebody who may approve; only an approved one has moved
 * stock.
 */
export type AdjustmentStatus = 'Submitted' | 'Approved' | 'Rejected' | 'Cancelled';

export const ADJUSTMENT_STATUS = statusTable<AdjustmentStatus>({
  Submitted: {
    label: 'stock.adjustmentStatus.submitted',
    shortLabel: 'stock.adjustmentStatus.submittedShort',
    tone: 'warning',
    icon: 'timer-sand',
  },
  Approved: { label: 'stock.adjustmentStatus.approved', tone: 'success', icon: 'check-circle-outline' },
  Rejected: { label: 'stock.adjustmentStatus.rejected', tone: 'error', icon: 'close-circle-outline' },
  Cancelled: {
    label: 'stock.adjustmentStatus.cancelled',
    tone: 'neutral',
    icon: 'cancel',
    variant: 'outline',
  },
});

/** An adjustment as the list shows it. */
export interface AdjustmentSummary {
  id: string;
  /** The number of the correction; null until it is approved. */
  number: string | null;
  reason: AdjustmentReason;
  status: AdjustmentStatus;
  /** The user's id. */
  requestedBy: string;
  requestedByName: string;
  requestedAt: string;
  lineCount: number;
}

/** A correction of what a branch holds, with who asked for it and who decided. */
export interface StockAdjustment extends AdjustmentSummary {
  notes: string | null;
  /** Who may approve it now; null once it is decided. */
  pendingWith: { name: string; username: string }[] | null;
  /** Who approved, rejected or withdrew it. */
  decidedByName: string | null;
  decidedAt: string | null;
  selfApproved: boolean;
  decisionNote: string | null;
  lines: AdjustmentLine[];
}

export interface AdjustmentLine {
  lineNumber: number;
  productName: string;
  batchNumber: string;
  expiryDate: string;
  locationName: string;
  /** In base units; negative when stock leaves. */
  quantity: number;
  note: string | null;
}

/** The most lines of a correction that somebody writes. A count can find more differences. */
export const MOST_LINES = 500;
export const LONGEST_NOTE = 500;

/** Which adjustments the list shows: those that wait for a decision, or all. */
export type AdjustmentFilter = 'Submitted' | 'all';

export const USUAL_FILTER: AdjustmentFilter = 'Submitted';

type Asked = Pick<AdjustmentSummary, 'requestedAt'>;

/** Compares two corrections, to sort the latest request first. */
export function latestFirst(a: Asked, b: Asked): number {
  return b.requestedAt.localeCompare(a.requestedAt);
}

/** Whether a correction can be approved, rejected or withdrawn: only while it waits. */
export function mayDecide({ status }: Pick<AdjustmentSummary, 'status'>): boolean {
  return status === 'Submitted';
}

type Request = Pick<AdjustmentSummary, 'requestedBy'>;

/** Whether the user may withdraw a correction: only one of their own. */
export function mayWithdraw({ requestedBy }: Request, userId: string | undefined): boolean {
  return requestedBy === userId;
}

type OwnApproval = Pick<OrganizationSettings, 'allowSelfApprovedAdjustments'>;

/**
 * Whether users with the right to approve may approve their own corrections. True while the settings are
 * unknown: the server has the last word.
 */
export function mayApproveOwn(settings: OwnApproval | undefined): boolean {
  return settings?.allowSelfApprovedAdjustments !== false;
}

export function mayApprove(
  request: Request,
  userId: string | undefined,
  settings: OwnApproval | undefined,
): boolean {
  return mayApproveOwn(settings) || !mayWithdraw(request, userId);
}

export interface StockAdjustmentRequest {
  branchId: string;
  reason: AdjustmentReason;
  notes: string | null;
  lines: AdjustmentRequestLine[];
}

/** A line of a correction as the server takes it, about a known batch or a new one. */
export interface AdjustmentRequestLine {
  productId: string;
  locationId: string;
  /** In base units; negative when stock leaves. */
  quantity: number;
  batchId: string | null;
  newBatch: NewBatch | null;
  note: string | null;
}

/** The live events after which corrections have to be loaded again. */
export const ADJUSTMENT_EVENTS = ['adjustment.submitted', 'adjustment.decided'];

const ADJUSTMENTS = '/api/v1/inventory/adjustments';

export function fetchAdjustments(
  api: ApiClient,
  branchId: string,
  { status, pageSize = 50 }: { status?: AdjustmentStatus; pageSize?: number } = {},
): Promise<PagedResult<AdjustmentSummary>> {
  const filter = status ? `&status=${status}` : '';
  return api.get(`${ADJUSTMENTS}?branchId=${branchId}&pageSize=${pageSize}${filter}`);
}

export function fetchAdjustment(api: ApiClient, id: string): Promise<StockAdjustment> {
  return api.get(`${ADJUSTMENTS}/${id}`);
}

/**
 * Asks for a correction. It is approved at once for users who may approve, where the business allows that.
 */
export function requestAdjustment(
  api: ApiClient,
  request: StockAdjustmentRequest,
  idempotencyKey: string,
): Promise<StockAdjustment> {
  return api.post(ADJUSTMENTS, request, { idempotencyKey });
}

export type AdjustmentDecision = 'approve' | 'reject' | 'cancel';

/** How a correction stands once it was decided so. */
export const STATUS_AFTER: Record<AdjustmentDecision, AdjustmentStatus> = {
  approve: 'Approved',
  reject: 'Rejected',
  cancel: 'Cancelled',
};

/** Approves, rejects or withdraws a waiting correction. Only a rejection has a note. */
export function decideAdjustment(
  api: ApiClient,
  id: string,
  decision: AdjustmentDecision,
  { note, idempotencyKey }: { note: string | null; idempotencyKey: string },
): Promise<StockAdjustment> {
  const body = decision === 'cancel' ? {} : { note };
  return api.post(`${ADJUSTMENTS}/${id}/${decision}`, body, { idempotencyKey });
}
