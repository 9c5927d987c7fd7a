import { isEnoughHistory } from '@/features/insights/forecasts/forecast';
import type { ReorderExplanation } from '@/features/insights/reorder/reorderSuggestion';
import { dayNumber } from '@/format/dates';

import { outlookOf, type Outlook } from './forecastMethods';
import { exactQuantity } from '../stock/quantity';
import { quantityToOrder, type ReorderLevel } from '../stock/reorderLevel';
import { sellableUnits, type Lot } from '../stock/sellingOrder';

/** What a branch knows of one product when it is to be ordered. */
interface Situation {
  today: string;
  /** Until the order after this one comes. */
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
  /** Of it, what will expire before it is sold. */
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
    requirement: available > minimumQuantity ? 0 : exactQuantity(quantityToOrder(level, available)),
  };
}
