import { needsRegistration } from '@/features/billing/bill/prescriptionNeeds';
import {
  soonestOutFirst,
  type DraftOrderRequest,
  type ReorderExplanation,
  type ReorderSuggestion,
  type ReorderSuggestionSet,
} from '@/features/insights/reorder/reorderSuggestion';
import { isLow } from '@/features/stock/lowStock/lowStock';
import { dayNumber, todayIst } from '@/format/dates';
import type { Language } from '@/i18n/languages';

import { demandHistory, isEnoughHistory, salesHistory } from './forecastHistory';
import { outlookOf, type Outlook } from './forecastMethods';
import { medianDays } from './medianDays';
import { defaultPackOf } from '../catalog/pack';
import type { Product } from '../catalog/product';
import { deliveryDays } from '../purchasing/deliveryDays';
import { lastPurchases, rateFor } from '../purchasing/lastPurchases';
import { quantityToOrder, unitsComing, unitsInDrafts } from '../purchasing/lowStockSuggestions';
import { draftOrder, type PurchaseOrder } from '../purchasing/purchaseOrder';
import { ownRecord, ownRecords } from '../records/records';
import { fieldMessage, refuse } from '../server/refuse';
import type { Service } from '../server/service';
import type { Branch } from '../setup/branch';
import { settingsOf } from '../setup/settings';
import { exactQuantity } from '../stock/quantity';
import type { ReorderLevel } from '../stock/reorderLevel';
import { lotsAt, sellableUnits, type Lot } from '../stock/sellingOrder';

const REASONS: Record<Language, Record<'demand' | 'level', string>> = {
  en: {
    demand: "The stock won't last until the next order comes.",
    level: 'The stock has fallen to the reorder level.',
  },
  hi: {
    demand: 'अगला ऑर्डर आने तक स्टॉक नहीं चलेगा।',
    level: 'स्टॉक दोबारा ऑर्डर के लेवल तक आ गया है।',
  },
};

/** What a branch should order now, so that it lasts until the next order comes; what runs out first comes first. */
export function suggestionsAt(
  { state, now }: Service,
  branch: Branch,
  language: Language,
): ReorderSuggestionSet {
  const { id: branchId, organizationId } = branch;
  const today = todayIst(now());
  const settings = settingsOf(state, organizationId);
  const { reorderLeadTimeDays: defaultLeadTimeDays, reorderReviewDays: reviewDays } = settings;
  const { through, stale } = salesHistory(state, branchId, today);
  const sold = demandHistory(state, branchId, today);
  const levels = new Map(state.reorderLevels.where({ branchId }).map((level) => [level.productId, level]));
  const kept = new Set(state.stock.where({ branchId }).map(({ productId }) => productId));
  const products = ownRecords(state.products, branch).filter(
    ({ id, isActive }) => isActive && (kept.has(id) || sold.has(id) || levels.has(id)),
  );
  const productIds = products.map(({ id }) => id);
  const lots = lotsAt(state, branchId, productIds);
  const purchases = lastPurchases(state, organizationId);
  const onOrder = unitsComing(state, branchId);
  const inDrafts = unitsInDrafts(state, branchId);
  const deliveries = deliveryDays(state, branchId);
  const leadTimeOf = ({ id }: Product): LeadTime => {
    const known = deliveries.get(id);
    return known
      ? { leadTimeDays: medianDays(known), leadTimeSource: 'Receipts', leadTimeOrders: known.length }
      : { leadTimeDays: defaultLeadTimeDays, leadTimeSource: 'Settings' };
  };

  type NeedOf = NonNullable<ReturnType<typeof reorderNeed>>;
  type Pack = NonNullable<ReturnType<typeof defaultPackOf>>;
  function suggestion(product: Product, pack: Pack, { daysOfCover, ...need }: NeedOf): ReorderSuggestion {
    const { id: productId, name: productName, schedule, baseUnit } = product;
    const purchase = purchases.get(productId);
    const inDraftOrders = inDrafts.get(productId) ?? 0;
    const suggestedPacks = Math.ceil(need.requirement / pack.unitsPerPack);
    return {
      productId,
      productName,
      supplierId: purchase?.supplierId ?? null,
      supplierName: (purchase && state.suppliers.get(purchase.supplierId)?.name) ?? null,
      daysOfCover,
      reviewRequired: needsRegistration(product),
      flags: [
        ...(schedule === 'ScheduleX' || schedule === 'ScheduleH1' ? [schedule] : []),
        ...(inDraftOrders > 0 ? ['InDraftOrder'] : []),
        ...(need.expiringUnsold > 0 ? ['ExpiringStock'] : []),
        ...(purchase ? [] : ['NoSupplier']),
      ],
      suggestedPacks,
      packName: pack.name,
      suggestedUnits: exactQuantity(suggestedPacks * pack.unitsPerPack),
      baseUnit,
      lastRatePerPack: purchase ? rateFor(product, pack, purchase) : null,
      explanation: {
        ...need,
        summary: REASONS[language][need.basis === 'Forecast' ? 'demand' : 'level'],
        inDraftOrders,
        stockOutDays: sold.get(productId)?.stockOutDays,
        ...leadTimeOf(product),
        reviewDays,
      },
    };
  }

  const suggestions: ReorderSuggestion[] = [];
  let insufficientHistory = 0;
  let noDefaultPack = 0;
  for (const product of products) {
    const need = reorderNeed({
      today,
      coverDays: leadTimeOf(product).leadTimeDays + reviewDays,
      sold: sold.get(product.id)?.days ?? [],
      level: levels.get(product.id),
      lots: lots.get(product.id) ?? [],
      onOrder: onOrder.get(product.id) ?? 0,
    });
    const pack = defaultPackOf(product);
    if (!need) insufficientHistory += 1;
    else if (need.requirement > 0 && !pack) noDefaultPack += 1;
    else if (need.requirement > 0 && pack) suggestions.push(suggestion(product, pack, need));
  }
  return {
    asOf: today,
    productsChecked: products.length,
    defaultLeadTimeDays,
    reviewDays,
    historyStale: stale,
    historyThrough: through,
    insufficientHistory,
    noDefaultPack,
    suggestions: suggestions.sort(soonestOutFirst),
  };
}

/** Orders what is suggested, with as many packs as somebody wants. */
export function draftSuggested(
  service: Service,
  branch: Branch,
  { supplierId, lines }: DraftOrderRequest,
  language: Language,
): PurchaseOrder {
  const { state } = service;
  const { suggestions } = suggestionsAt(service, branch, language);
  return draftOrder(state, branch, {
    branchId: branch.id,
    supplierId,
    expectedOn: null,
    notes: null,
    lines: [lines].flat().map((line, index) => {
      const suggestion = suggestions.find(({ productId }) => productId === line?.productId);
      const product = ownRecord(state.products, branch, line?.productId ?? '');
      const pack = product && defaultPackOf(product);
      if (!suggestion || !pack) {
        // The product is named: its place in the list means nothing to somebody whose list has changed by now.
        const detail = product && fieldMessage('hasNoReorderSuggestionNow', { product: product.name });
        return refuse('reorder.not_suggested', { detail, values: { n: index + 1 } });
      }
      return {
        productId: product.id,
        packId: pack.id,
        quantity: line.packs,
        ratePerPack: suggestion.lastRatePerPack,
      };
    }),
  });
}

/** How long a product takes from order to delivery, and how that is known. */
interface LeadTime extends Pick<ReorderExplanation, 'leadTimeSource' | 'leadTimeOrders'> {
  leadTimeDays: number;
}

/** What a branch knows of one product when it is to be ordered. */
interface Situation {
  today: string;
  /** How long the stock has to last: until the order after this one comes. */
  coverDays: number;
  /** What was sold day by day, up to yesterday. */
  sold: number[];
  level: ReorderLevel | undefined;
  /** What expires first comes first. */
  lots: Lot[];
  onOrder: number;
}

/** What there is of a product and what is coming, in its base unit. */
interface Supply {
  sellable: number;
  /** The part of `sellable` that will expire before it is sold. */
  expiringUnsold: number;
  onOrder: number;
}

interface Need extends ReorderExplanation {
  /** 0 or less when nothing has to be ordered. */
  requirement: number;
}

/** How much of a product is missing and why, and how long it lasts; null for what has neither sales nor a level. */
export function reorderNeed({ today, coverDays, sold, level, lots, onOrder }: Situation) {
  const outlook = isEnoughHistory(sold) ? outlookOf(sold, coverDays, { round: exactQuantity }) : null;
  const perDay = outlook ? outlook.total.value / coverDays : 0;
  const supply: Supply = {
    sellable: sellableUnits(lots, today),
    expiringUnsold: expiringUnsold(lots, today, perDay, coverDays),
    onOrder,
  };
  const needs = [
    ...(outlook ? [needByDemand(outlook, supply, coverDays)] : []),
    ...(level ? [needByLevel(level, supply)] : []),
  ];
  const [most] = needs.sort((a, b) => b.requirement - a.requirement);
  return most ? { ...most, ...supply, daysOfCover: daysOfCover(supply, perDay) } : null;
}

/** What expires first is sold first; what expires before the next order comes is lost where it isn't sold by then. */
function expiringUnsold(lots: Lot[], today: string, perDay: number, coverDays: number): number {
  const firstDay = dayNumber(today) ?? 0;
  let sold = 0;
  let unsold = 0;
  for (const { batch, units } of lots) {
    const daysLeft = (dayNumber(batch.expiryDate) ?? 0) - firstDay + 1;
    if (daysLeft <= 0 || daysLeft >= coverDays) continue;
    const soldOfIt = Math.min(units, Math.max(0, Math.ceil(perDay * daysLeft) - sold));
    sold += soldOfIt;
    unsold += units - soldOfIt;
  }
  return exactQuantity(unsold);
}

/** Null when nobody knows how fast it sells. */
function daysOfCover({ sellable, expiringUnsold }: Supply, perDay: number): number | null {
  const usable = sellable - expiringUnsold;
  if (usable <= 0) return 0;
  return perDay > 0 ? Math.round((10 * usable) / perDay) / 10 : null;
}

/** In whole units, so that the figures add up as they are shown. */
function needByDemand(
  { total, method, wapePercent, isRare }: Outlook,
  { sellable, expiringUnsold, onOrder }: Supply,
  coverDays: number,
): Need {
  const demand = Math.ceil(total.value);
  const demandHigh = Math.ceil(total.high);
  // What sells now and then could else be on the shelf for half a year.
  const safetyStock = Math.min(demandHigh - demand, demand);
  return {
    basis: 'Forecast',
    demand,
    demandLow: Math.floor(total.low),
    demandHigh,
    coverDays,
    method,
    wapePercent,
    pattern: isRare ? 'Intermittent' : 'Regular',
    safetyStock,
    requirement: exactQuantity(demand + safetyStock - (sellable - expiringUnsold) - onOrder),
  };
}

function needByLevel(level: ReorderLevel, { sellable, expiringUnsold, onOrder }: Supply): Need {
  const { minimumQuantity, reorderQuantity } = level;
  const available = exactQuantity(sellable - expiringUnsold + onOrder);
  return {
    basis: 'ReorderLevel',
    reorderMinimum: minimumQuantity,
    reorderQuantity,
    requirement: isLow({ sellable: available, minimumQuantity })
      ? exactQuantity(quantityToOrder(level, available))
      : 0,
  };
}
