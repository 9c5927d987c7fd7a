/*
 * Turns the numbers of a substitutes lookup into short translated texts for the rows and the lines
 * below the list. Each function is pure apart from the current language and takes only the fields
 * it needs. Those with possibly nothing to say return null, so the caller can leave the line out.
 */
import { unitWord } from '@/features/catalog/products/unitTexts';
import { formatExpiry } from '@/format/expiry';
import { formatInr, formatQuantity } from '@/format/money';
import { plural } from '@/format/words';
import { localizeWord } from '@/i18n/serverWords';
import { t } from '@/i18n/translate';

import type { ExcludedCounts, SubstituteCandidate, SubstituteLookup } from './substitute';

/** The stock of a substitute: "30 tablets in stock". */
export function stockText({
  sellableUnits,
  baseUnit,
}: Pick<SubstituteCandidate, 'sellableUnits' | 'baseUnit'>): string {
  // A value that is no number counts as 0, so the text never shows NaN.
  const quantity = Number(sellableUnits) || 0;
  // Everything but exactly 1 takes the plural: "1 tablet", but "0 tablets" and "1,200 tablets".
  const unit = unitWord(baseUnit, quantity !== 1);
  return t('substitutes.data.inStock', { quantity: formatQuantity(quantity), unit });
}

/**
 * The MRP of a substitute, "MRP ₹42.00 per Strip"; from the lowest to the highest when its batches differ.
 */
export function mrpText({
  mrpPerPackLow: lowest,
  mrpPerPackHigh: highest,
  packName,
}: Pick<SubstituteCandidate, 'mrpPerPackLow' | 'mrpPerPackHigh' | 'packName'>): string {
  // The loose comparison catches undefined as well as null but lets 0 through, which reads "MRP
  // ₹0.00".
  if (lowest == null) return t('substitutes.data.noMrp');
  const low = formatInr(lowest);
  const pack = packName && localizeWord('packName', packName);
  // Compared as numbers, so two spellings of one amount don't become a range; a missing highest
  // price counts as the lowest.
  if (highest == null || Number(highest) === Number(lowest)) {
    return pack
      ? t('substitutes.data.mrpPack', { amount: low, pack })
      : t('substitutes.data.mrp', { amount: low });
  }
  // From 42 and 45.5 comes "₹42.00 – ₹45.50", with "per Strip" after it when the pack is known.
  const range = { low, high: formatInr(highest) };
  return pack
    ? t('substitutes.data.mrpRangePack', { ...range, pack })
    : t('substitutes.data.mrpRange', range);
}

export function expiryText({ nearestExpiry }: Pick<SubstituteCandidate, 'nearestExpiry'>): string | null {
  return nearestExpiry ? t('substitutes.data.earliestExpiry', { date: formatExpiry(nearestExpiry) }) : null;
}

/** How many products can't be offered, and why; null when there are none. */
export function excludedText(excluded: ExcludedCounts | null | undefined): string | null {
  if (!excluded) return null;
  const { outOfStock, lessStrictSchedule, inactive } = excluded;
  // A count of 0 becomes false and is filtered out: 2, 0 and 1 give two parts, not three.
  const parts = [
    outOfStock > 0 && t('substitutes.data.excludedOutOfStock', { n: outOfStock }),
    lessStrictSchedule > 0 && t('substitutes.data.excludedLessStrict', { n: lessStrictSchedule }),
    inactive > 0 && t('substitutes.data.excludedInactive', { n: inactive }),
  ].filter(Boolean);
  return parts.length > 0 ? t('substitutes.data.notShown', { parts: parts.join(', ') }) : null;
}

/** The substitution groups that hold the product; null when there are none. */
export function groupsText({
  approvedGroups = 0,
  groupsAwaitingApproval = 0,
}: Pick<SubstituteLookup, 'approvedGroups' | 'groupsAwaitingApproval'>): string | null {
  // Counts that are missing were set to 0 by the defaults and drop out here.
  const parts = [
    approvedGroups > 0 && plural(approvedGroups, 'substitutes.data.approvedGroups'),
    groupsAwaitingApproval > 0 && plural(groupsAwaitingApproval, 'substitutes.data.awaitingGroups'),
  ].filter(Boolean);
  // With both counts at 0 there is nothing to join, and the result is null.
  return parts.join(' · ') || null;
}
