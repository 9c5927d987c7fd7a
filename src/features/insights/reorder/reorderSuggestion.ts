import type { ApiClient } from '@/api/createApiClient';
import { withoutNulls } from '@/api/withoutNulls';
import { toFigure } from '@/charts/drawing/figures';
import { statusTable } from '@/components/display/statusTexts';
import type { Rupees } from '@/format/money';

/** The figures behind a suggestion: quantities in the base unit, durations in days. */
export interface ReorderExplanation {
  /** The reason in one sentence. */
  summary?: string | null;
  /** "Forecast" when the quantity follows the expected demand, else it follows the branch's reorder level. */
  basis?: string | null;
  demand?: number | null;
  demandLow?: number | null;
  demandHigh?: number | null;
  coverDays?: number | null;
  method?: string | null;
  wapePercent?: number | null;
  pattern?: string | null;
  reorderMinimum?: number | null;
  reorderQuantity?: number | null;
  leadTimeDays?: number | null;
  /** "Receipts" when it was learned from past deliveries. */
  leadTimeSource?: string | null;
  leadTimeOrders?: number | null;
  reviewDays?: number | null;
  safetyStock?: number | null;
  sellable?: number | null;
  expiringUnsold?: number | null;
  onOrder?: number | null;
  inDraftOrders?: number | null;
  stockOutDays?: number | null;
  requirement?: number | null;
}

/** One product that a branch should order again. */
export interface ReorderSuggestion {
  productId: string;
  productName: string;
  supplierId: string | null;
  supplierName: string | null;
  /** How long the stock lasts; 0 or less when there is none. */
  daysOfCover: number | null;
  /** Somebody has to look at it before it is ordered. */
  reviewRequired: boolean;
  flags: string[];
  suggestedPacks: number;
  packName: string;
  /** The suggested packs in base units. */
  suggestedUnits: number;
  baseUnit: string;
  lastRatePerPack: Rupees | null;
  explanation?: ReorderExplanation;
}

/** The flags of a suggestion that a person should see; others only matter to the server. */
export const FLAGS = statusTable({
  ScheduleX: { label: 'insights.data.flags.ScheduleX', tone: 'error' },
  ScheduleH1: { label: 'insights.data.flags.ScheduleH1', tone: 'warning' },
  InDraftOrder: { label: 'insights.data.flags.InDraftOrder', tone: 'info' },
  ExpiringStock: { label: 'insights.data.flags.ExpiringStock', tone: 'warning' },
  NoSupplier: { label: 'insights.data.flags.NoSupplier', tone: 'neutral' },
});

export interface ReorderSuggestionSet {
  asOf: string;
  productsChecked: number;
  defaultLeadTimeDays: number;
  reviewDays: number;
  historyStale: boolean;
  historyThrough: string | null;
  /** How many products aren't suggested for want of sales and of a reorder level. */
  insufficientHistory: number;
  /** How many products aren't suggested since nobody said in which pack they are bought. */
  noDefaultPack: number;
  suggestions: ReorderSuggestion[];
}

/** The suggestions for one supplier; or those for products without a supplier. */
export interface ReorderSupplierGroup {
  key: string;
  supplierId: string | null;
  supplierName: string | null;
  lines: ReorderSuggestion[];
  /** The days of cover of what runs out first. */
  urgent: number | null;
  reviewCount: number;
  /** At the last rates, as far as they are known. */
  value: Rupees;
}

interface DraftOrderLine {
  productId: string;
  packs: number;
}

type Lasting = Pick<ReorderSuggestion, 'daysOfCover'>;

/**
 * Compares two suggestions, to sort what runs out first to the top and what lasts for an unknown time to the
 * end.
 */
export function soonestOutFirst(a: Lasting, b: Lasting): number {
  const coverOf = ({ daysOfCover }: Lasting) => daysOfCover ?? Number.MAX_VALUE;
  return coverOf(a) - coverOf(b);
}

const NO_SUPPLIER = 'none';

export function fetchSuggestions(api: ApiClient, branchId: string): Promise<ReorderSuggestionSet> {
  return api.get<ReorderSuggestionSet>(`/api/v1/reorder/suggestions?branchId=${branchId}`).then(withoutNulls);
}

export interface DraftOrderRequest {
  branchId: string;
  supplierId: string;
  lines: DraftOrderLine[];
}

/** Makes a purchase order that somebody still has to check and send. */
export function createDraftOrder(
  api: ApiClient,
  request: DraftOrderRequest,
  idempotencyKey: string,
): Promise<{ id: string }> {
  return api.post('/api/v1/reorder/draft-order', request, { idempotencyKey });
}

/**
 * The suggestions by supplier, in the order of their most urgent lines; those without a supplier come last.
 */
export function groupBySupplier(
  suggestions: readonly ReorderSuggestion[] | undefined,
): ReorderSupplierGroup[] {
  const groups = new Map<string, ReorderSupplierGroup>();
  for (const line of suggestions ?? []) {
    const key = line.supplierId ?? NO_SUPPLIER;
    const group = groups.get(key) ?? {
      key,
      supplierId: line.supplierId ?? null,
      supplierName: line.supplierName ?? null,
      lines: [],
      urgent: null,
      reviewCount: 0,
      value: 0,
    };
    const cover = line.daysOfCover ?? Infinity;
    groups.set(key, {
      ...group,
      lines: [...group.lines, line],
      urgent: cover < (group.urgent ?? Infinity) ? cover : group.urgent,
      reviewCount: group.reviewCount + (line.reviewRequired ? 1 : 0),
      value: group.value + (valueOf(line) ?? 0),
    });
  }
  const isLast = ({ key }: ReorderSupplierGroup) => Number(key === NO_SUPPLIER);
  return [...groups.values()].sort((a, b) => isLast(a) - isLast(b));
}

/** The cost of the suggested packs at the last rate; null when there is none. */
export function valueOf({ suggestedPacks, lastRatePerPack }: ReorderSuggestion): Rupees | null {
  return lastRatePerPack == null ? null : toFigure(suggestedPacks) * toFigure(lastRatePerPack);
}

/**
 * The suggestions that are ticked at first: neither those that somebody has to look at nor those on a draft
 * order.
 */
export function preselected(lines: readonly ReorderSuggestion[]): ReadonlySet<string> {
  const plain = lines.filter(({ reviewRequired, flags }) => !reviewRequired && !isInDraft(flags));
  return new Set(plain.map(({ productId }) => productId));
}

/** Names the tick of a line. What a draft order has got since isn't ticked any more; to order it again is another tick. */
export function tickOf({ productId, flags }: Pick<ReorderSuggestion, 'productId' | 'flags'>): string {
  return isInDraft(flags) ? `${productId} again` : productId;
}

function isInDraft(flags: readonly string[] | undefined): boolean {
  return flags?.includes('InDraftOrder') ?? false;
}
