/*
 * Works out how many packs of each product a branch should order today. Past sales, reorder
 * levels, lots and orders are gathered for the whole branch first. Then each product gets a need
 * by forecast, by reorder level or both, and the greater one is rounded up to whole packs. Both
 * needs are reckoned from the same supply, in which units that will expire unsold don't count.
 * Products that can't be judged, or that have no default pack, are only counted.
 */
import type {
  ReorderExplanation,
  ReorderSuggestion,
  ReorderSuggestionSet,
} from '@/features/insights/reorder/suggestion';
import { todayIst } from '@/format/dates';
import { dayNumber } from '@/format/days';
import type { Language } from '@/i18n/languages';

import { outlookOf, type Outlook } from './outlook';
import { demandHistory, isEnough, salesHistory } from './salesHistory';
import { defaultPackOf, needsRegistration } from '../catalog/product';
import { lastPurchases, rateFor } from '../purchasing/lastPurchases';
import { unitsOnOrder } from '../purchasing/suggestedOrders';
import { ownRecords } from '../records/ownRecords';
import type { Service } from '../server/service';
import type { Branch } from '../setup/branch';
import { settingsOf } from '../setup/settings';
import type { ReorderLevel } from '../stock/batch';
import { exact, lotsAt, sellableUnits, type Lot } from '../stock/lots';

/** What a branch has and awaits of one product. */
interface Supply {
  sellable: number;
  /** Of it, what will expire before it is sold. */
  expiringUnsold: number;
  /**
   * Orders that are still drafts aren't in it.
   */
  onOrder: number;
}

interface Need extends ReorderExplanation {
  /**
   * In base units, before rounding up to packs; at zero or less the product isn't suggested.
   */
  requirement: number;
}

/** What a branch should order now, so that it lasts until the next order comes; what runs out first comes first. */
export function suggestionsAt(
  { state, now }: Service,
  branch: Branch,
  language: Language,
): ReorderSuggestionSet {
  const today = todayIst(now());
  const { reorderLeadTimeDays: leadTimeDays, reorderReviewDays: reviewDays } = settingsOf(
    state,
    branch.organizationId,
  );
  // An order placed now must last until the next one arrives: with 3 days of lead time and a
  // review every 7 days, that is 10 days.
  const coverDays = leadTimeDays + reviewDays;
  const { through, stale } = salesHistory(state, branch.id, today);
  const sold = demandHistory(state, branch.id, today);
  const levels = new Map(
    state.reorderLevels.where({ branchId: branch.id }).map((level) => [level.productId, level]),
  );
  // A stock record is enough, whatever its quantity, so a product that has run out is still looked
  // at.
  const kept = new Set(state.stock.where({ branchId: branch.id }).map(({ productId }) => productId));
  const products = ownRecords(state.products, branch).filter(
    ({ id, isActive }) => isActive && (kept.has(id) || sold.has(id) || levels.has(id)),
  );
  const lots = lotsAt(
    state,
    branch.id,
    products.map(({ id }) => id),
  );
  const purchases = lastPurchases(state, branch.organizationId);
  const onOrder = unitsOnOrder(state, branch.id, ({ status }) => status !== 'Draft');
  // Drafts don't lower the need; they only show up as a flag and a figure in the explanation.
  const inDrafts = unitsOnOrder(state, branch.id, ({ status }) => status === 'Draft');

  const suggestions: ReorderSuggestion[] = [];
  let insufficientHistory = 0;
  let noDefaultPack = 0;
  for (const product of products) {
    const past = sold.get(product.id)?.days ?? [];
    const level = levels.get(product.id);
    // Without enough history the product rests on its reorder level alone. One first sold 20 days
    // ago has 20 days of history, fewer than the 28 that isEnough asks for.
    const outlook = isEnough(past) ? outlookOf(past, coverDays, { round: exact }) : null;
    if (!outlook && !level) {
      insufficientHistory += 1;
      continue;
    }
    // Zero without a forecast: supplyOf then takes whatever expires within the cover days as
    // unsold, and coverOf knows no number of days unless nothing usable is left.
    const perDay = outlook ? outlook.total.value / coverDays : 0;
    const supply = {
      ...supplyOf(lots.get(product.id) ?? [], today, perDay, coverDays),
      onOrder: onOrder.get(product.id) ?? 0,
    };
    const need = greatest([
      ...(outlook ? [needByDemand(outlook, supply, coverDays)] : []),
      ...(level ? [needByLevel(level, supply)] : []),
    ]);
    if (!need || need.requirement <= 0) continue;
    // Looked up only after the need is known, so that noDefaultPack counts just the products that
    // should be ordered.
    const pack = defaultPackOf(product);
    if (!pack) {
      noDefaultPack += 1;
      continue;
    }

    const purchase = purchases.get(product.id);
    const inDraftOrders = inDrafts.get(product.id) ?? 0;
    // A need of 25 units in packs of 10 gives 3 packs, so 30 units are suggested.
    const suggestedPacks = Math.ceil(need.requirement / pack.unitsPerPack);
    suggestions.push({
      productId: product.id,
      productName: product.name,
      supplierId: purchase?.supplierId ?? null,
      supplierName: (purchase && state.suppliers.get(purchase.supplierId)?.name) ?? null,
      daysOfCover: coverOf(supply, perDay),
      reviewRequired: needsRegistration(product),
      flags: [
        ...(product.schedule === 'ScheduleX' || product.schedule === 'ScheduleH1' ? [product.schedule] : []),
        ...(inDraftOrders > 0 ? ['InDraftOrder'] : []),
        ...(supply.expiringUnsold > 0 ? ['ExpiringStock'] : []),
        ...(purchase ? [] : ['NoSupplier']),
      ],
      suggestedPacks,
      packName: pack.name,
      suggestedUnits: exact(suggestedPacks * pack.unitsPerPack),
      baseUnit: product.baseUnit,
      lastRatePerPack: purchase ? rateFor(product, pack, purchase) : null,
      explanation: {
        ...supply,
        ...need,
        inDraftOrders,
        summary: REASONS[language][need.basis === 'Forecast' ? 'demand' : 'level'],
        leadTimeDays,
        leadTimeSource: 'Settings',
        reviewDays,
      },
    });
  }
  // Products without usable stock have a cover of 0 and lead the list; those whose pace of sale is
  // unknown go last.
  return {
    asOf: today,
    productsChecked: products.length,
    defaultLeadTimeDays: leadTimeDays,
    reviewDays,
    historyStale: stale,
    historyThrough: through,
    insufficientHistory,
    noDefaultPack,
    suggestions: suggestions.sort(
      (a, b) => (a.daysOfCover ?? Number.MAX_VALUE) - (b.daysOfCover ?? Number.MAX_VALUE),
    ),
  };
}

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

/**
 * On a tie the sort keeps the given order, so the forecast, passed first, explains the suggestion.
 */
function greatest(needs: Need[]): Need | undefined {
  return needs.sort((a, b) => b.requirement - a.requirement)[0];
}

/** What expires first is sold first; of what expires before the next order comes, the rest is lost. */
function supplyOf(lots: Lot[], today: string, perDay: number, coverDays: number) {
  const firstDay = dayNumber(today) ?? 0;
  let sold = 0;
  let expiringUnsold = 0;
  for (const { batch, units } of lots) {
    // The expiry date itself counts as a day of sale: a batch that expires today has 1 day left,
    // one that expired yesterday has 0.
    const daysLeft = (dayNumber(batch.expiryDate) ?? 0) - firstDay + 1;
    if (daysLeft <= 0 || daysLeft >= coverDays) continue;
    // Each lot gets only the sales that earlier lots left over, so the lots must come in order of
    // expiry. At 2 a day, 5 units with 2 days left sell 4 and lose 1; 20 units with 6 days left
    // then sell 12 - 4 = 8 and lose 12.
    const soldOfIt = Math.min(units, Math.max(0, Math.ceil(perDay * daysLeft) - sold));
    sold += soldOfIt;
    expiringUnsold += units - soldOfIt;
  }
  return { sellable: sellableUnits(lots, today), expiringUnsold: exact(expiringUnsold) };
}

/** For how many days the stock lasts; null when nobody knows how fast it sells. */
function coverOf({ sellable, expiringUnsold }: Supply, perDay: number): number | null {
  const usable = sellable - expiringUnsold;
  if (usable <= 0) return 0;
  // Rounded to a tenth of a day: 25 usable units at 3 a day last 8.3 days. What is on order isn't
  // counted.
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
  // A forecast of 12.4, at most 30.2, gives a demand of 13 and a high of 31; the safety stock is
  // 13 rather than 18. With 10 usable units and 5 on order, 13 + 13 - 10 - 5 = 11 are required.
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
    requirement: exact(demand + safetyStock - (sellable - expiringUnsold) - onOrder),
  };
}

function needByLevel(
  { minimumQuantity, reorderQuantity }: ReorderLevel,
  { sellable, expiringUnsold, onOrder }: Supply,
): Need {
  const available = exact(sellable - expiringUnsold + onOrder);
  // Without a usual order there is to be twice the minimum afterwards.
  const usual = reorderQuantity ?? Math.max(1, 2 * minimumQuantity - available);
  // Reaching the minimum is enough to order. With a minimum of 20, 12 available and no usual
  // quantity, 28 are required, which makes 40; a given reorderQuantity is taken as it stands.
  return {
    basis: 'ReorderLevel',
    reorderMinimum: minimumQuantity,
    reorderQuantity,
    requirement: available > minimumQuantity ? 0 : exact(usual),
  };
}
