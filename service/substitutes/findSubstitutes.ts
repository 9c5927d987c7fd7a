/*
 * Works out what a branch can sell in place of a product. Substitutes come from two sources, equal
 * confirmed compositions and approved groups, which substitutesOf merges into one list without
 * repeats. candidatesFor then narrows that list by use, strictness and stock, in this order, and
 * counts what each step drops. The caller supplies today's date, so expiry is judged by the same
 * day for all lots.
 */
import { needsRegistration } from '@/features/billing/bill/prescriptionNeeds';
import { strictnessOf } from '@/features/catalog/products/schedules';
import type { SubstituteCandidate, SubstituteLookup } from '@/features/substitutes/candidates/substitute';
import type { Language } from '@/i18n/languages';

import { problemOf, sameMedicines } from './composition';
import { groupsWith } from './groupApproval';
import { substituteTexts } from './substituteTexts';
import type { SubstitutionGroup } from './substitutionGroup';
import { defaultPackOf } from '../catalog/pack';
import type { Product } from '../catalog/product';
import type { State } from '../records/state';
import type { Branch } from '../setup/branch';
import { lotsAt, sellableUnits, type Lot } from '../stock/sellingOrder';

/** A product that may replace another, and who says so. */
interface Substitute {
  product: Product;
  /** Pharmacists have confirmed that both contain the same. */
  containsSame: boolean;
  /** The approved groups that hold both. */
  groups: SubstitutionGroup[];
}

/** All that a pharmacist has to know before something else is sold in place of a product. */
export function findSubstitutes(
  state: State,
  branch: Branch,
  product: Product,
  { today, language }: { today: string; language: Language },
): SubstituteLookup {
  const groups = groupsWith(state, product);
  // Groups that still wait are counted in the answer but bring no candidates: of three groups with
  // one approved, the answer says 1 approved and 2 waiting.
  const approved = groups.filter(({ status }) => status === 'Approved');
  return {
    productName: product.name,
    schedule: product.schedule,
    notice: null,
    reviewRequired: needsRegistration(product),
    ...compositionStatus(state, product, language),
    ...candidatesFor(state, branch, product, approved, today),
    approvedGroups: approved.length,
    groupsAwaitingApproval: groups.length - approved.length,
  };
}

function compositionStatus({ compositions }: State, product: Product, language: Language) {
  const texts = substituteTexts(language);
  const composition = compositions.get(product.id);
  if (!composition) return { compositionStatus: 'NotStructured', compositionMessage: texts.notConfirmed };
  const problem = problemOf(composition, product);
  // Matched says that the composition can be compared, not that an equal product was found.
  // sameMedicines applies the same problemOf test, so with the other two statuses candidates can
  // come from approved groups alone.
  return problem
    ? { compositionStatus: 'NotMatchable', compositionMessage: texts[problem] }
    : { compositionStatus: 'Matched', compositionMessage: null };
}

/**
 * What a branch can sell in place of a product, what contains the same first; and how many it can't. Only what a
 * pharmacist has confirmed or approved may replace another medicine.
 */
function candidatesFor(
  state: State,
  branch: Branch,
  product: Product,
  approved: SubstitutionGroup[],
  today: string,
): Pick<SubstituteLookup, 'candidates' | 'excluded'> {
  // The filters build on one another, so a product is counted under the first reason that drops
  // it: an inactive one with a less strict schedule counts as inactive only. With 6 substitutes, 5
  // active, 4 strict enough and 3 in stock, each count is 1.
  const all = substitutesOf(state, product, approved);
  const active = all.filter((other) => other.product.isActive);
  const allowed = active.filter((other) => isAsStrict(other.product, product));
  const lots = lotsAt(
    state,
    branch.id,
    allowed.map((other) => other.product.id),
  );
  // A product without lots at this branch gets an empty list, thus no sellable units, and ends up
  // among those out of stock.
  const candidates = allowed
    .map((other) => candidate(other, lots.get(other.product.id) ?? [], today))
    .filter((other) => other.sellableUnits > 0)
    .sort(closestFirst);
  return {
    candidates,
    excluded: {
      outOfStock: allowed.length - candidates.length,
      lessStrictSchedule: active.length - allowed.length,
      inactive: all.length - active.length,
    },
  };
}

function substitutesOf(state: State, product: Product, approved: SubstitutionGroup[]): Substitute[] {
  const same = sameMedicines(state, product);
  // Ids for which no product is found are skipped.
  const grouped = approved.flatMap(({ productIds }) =>
    productIds.flatMap((id) => state.products.get(id) ?? []),
  );
  // The set and `includes` compare objects, not ids, so both sources must deliver the same object
  // for a product; a copy would appear twice. The product itself has to be taken out because its
  // groups hold it too.
  return [...new Set([...same, ...grouped])]
    .filter(({ id }) => id !== product.id)
    .map((other) => ({
      product: other,
      containsSame: same.includes(other),
      groups: approved.filter(({ productIds }) => productIds.includes(other.id)),
    }));
}

/** Whoever needs a prescription for one medicine doesn't get another without it. */
function isAsStrict(other: Product, product: Product): boolean {
  // All three must hold. `A || !B` means that the other needs it if the product does: a medicine
  // that needs a prescription may replace one that doesn't, but not the other way round.
  return (
    strictnessOf(other.schedule) >= strictnessOf(product.schedule) &&
    (other.requiresPrescription || !product.requiresPrescription) &&
    (other.isNarcotic || !product.isNarcotic)
  );
}

function candidate(
  { product, containsSame, groups }: Substitute,
  lots: Lot[],
  today: string,
): SubstituteCandidate {
  // A batch still counts on the day it expires. Filtering keeps the order of the lots, and the
  // first one left is reported as the nearest expiry, so the lots have to arrive with the earliest
  // expiry first.
  const sellable = lots.filter(({ batch }) => batch.expiryDate >= today);
  // Without a sellable lot the prices below become null, since Math.min of nothing is Infinity.
  const prices = sellable.map(({ batch }) => batch.mrp);
  // A condition that fails leaves false in the list, which is filtered out below; the sources work
  // likewise.
  const flags = [
    product.schedule === 'ScheduleX' && 'ScheduleX',
    product.schedule === 'ScheduleH1' && 'ScheduleH1',
    product.requiresPrescription && 'PrescriptionRequired',
  ];
  const sources = [containsSame && 'ExactComposition', groups.length > 0 && 'ApprovedGroup'];
  return {
    productId: product.id,
    name: product.name,
    manufacturerName: product.manufacturerName,
    composition: product.composition,
    sellableUnits: sellableUnits(lots, today),
    baseUnit: product.baseUnit,
    mrpPerPackLow: prices.length > 0 ? Math.min(...prices) : null,
    mrpPerPackHigh: prices.length > 0 ? Math.max(...prices) : null,
    packName: defaultPackOf(product)?.name ?? null,
    nearestExpiry: sellable[0]?.batch.expiryDate ?? null,
    flags: flags.filter((flag) => flag !== false),
    reviewRequired: needsRegistration(product),
    sources: sources.filter((source) => source !== false),
    groups: groups.map(({ id, name }) => ({ id, name })),
  };
}

/** What contains the same, then what there is most of. */
function closestFirst(one: SubstituteCandidate, other: SubstituteCandidate): number {
  const isSame = ({ sources }: SubstituteCandidate) => sources.includes('ExactComposition');
  // Same contents outweigh any stock: 10 units of an equal product against 500 from a group give 0
  // - 1 = -1, so the equal one comes first. On a tie the difference is 0 and the units decide, the
  // larger number first.
  return Number(isSame(other)) - Number(isSame(one)) || other.sellableUnits - one.sellableUnits;
}
