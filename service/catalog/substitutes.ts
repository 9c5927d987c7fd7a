/*
 * Answers which of the user's own products could stand in for a given one, and how many were left
 * out for which reason. The route narrows the products step by step, by composition and form, by
 * being active, by schedule and by stock at the branch, and each step works on the result of the
 * one before. What remains is described with price range, expiry and flags, read from the branch's
 * lots.
 */
import type { Schedule } from '@/features/catalog/products/schedules';
import type { SubstituteCandidate, SubstituteLookup } from '@/features/substitutes/candidates/substitute';
import { todayIst } from '@/format/dates';

import { defaultPackOf, needsRegistration, type Product } from './product';
import { ownRecords } from '../records/ownRecords';
import type { Api } from '../server/api';
import { byId } from '../server/byId';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';
import { lotsAt, sellableUnits, type Lot } from '../stock/lots';

/**
 * The position in this list is the strictness that products are compared by, so the order matters:
 * ScheduleG is 1, ScheduleH1 is 3. A schedule that isn't listed here would give -1 and count as
 * the laxest.
 */
const BY_STRICTNESS: Schedule[] = ['NotScheduled', 'ScheduleG', 'ScheduleH', 'ScheduleH1', 'ScheduleX'];

const NOT_STRUCTURED = 'No composition is recorded for this product, so nothing can be compared with it.';

export function substituteRoutes({ get }: Api, { state, now }: Service): void {
  const products = byId(state.products, 'product.not_found');

  // Nobody can confirm one yet.
  get('/catalog/products/:id/composition', 'catalog.view', products, () => refuse('composition.not_found'));

  get(
    '/catalog/products/:id/substitutes',
    'inventory.view',
    products,
    (product, { user, branch }): SubstituteLookup => {
      const alike = ownRecords(state.products, user).filter((other) => isSameMedicine(product, other));
      const active = alike.filter(({ isActive }) => isActive);
      // For a ScheduleH product (2), one of ScheduleH1 (3) stays and one of ScheduleG (1) drops
      // out.
      const allowed = active.filter((other) => strictness(other) >= strictness(product));
      const lots = lotsAt(
        state,
        branch.id,
        allowed.map((other) => other.id),
      );
      const candidates = allowed
        .map((other) => candidate(other, lots.get(other.id) ?? [], todayIst(now())))
        .filter((other) => other.sellableUnits > 0)
        .sort((a, b) => b.sellableUnits - a.sellableUnits);
      // The excluded counts don't overlap, because each list is a part of the one before: with 10
      // alike, 8 active, 5 allowed and 3 candidates, 2 are out of stock, 3 less strict and 2
      // inactive.
      return {
        productName: product.name,
        schedule: product.schedule,
        notice: null,
        reviewRequired: needsRegistration(product),
        compositionStatus: product.composition ? 'Matched' : 'NotStructured',
        compositionMessage: product.composition ? null : NOT_STRUCTURED,
        candidates,
        excluded: {
          outOfStock: allowed.length - candidates.length,
          lessStrictSchedule: active.length - allowed.length,
          inactive: alike.length - active.length,
        },
        approvedGroups: 0,
        groupsAwaitingApproval: 0,
      };
    },
  );
}

/**
 * Two products without a composition would be equal as null and null, so a missing one is ruled
 * out first; such a product gets no candidates.
 */
function isSameMedicine(product: Product, other: Product): boolean {
  return (
    other.id !== product.id &&
    product.composition !== null &&
    other.composition === product.composition &&
    other.dosageForm === product.dosageForm
  );
}

function strictness({ schedule }: Product): number {
  return BY_STRICTNESS.indexOf(schedule);
}

function candidate(product: Product, lots: Lot[], today: string): SubstituteCandidate {
  // Dates are compared as text, and a lot that expires today still counts.
  const sellable = lots.filter(({ batch }) => batch.expiryDate >= today);
  const prices = sellable.map(({ batch }) => batch.mrp);
  const flags = [
    product.schedule === 'ScheduleX' && 'ScheduleX',
    product.schedule === 'ScheduleH1' && 'ScheduleH1',
    product.requiresPrescription && 'PrescriptionRequired',
  ];
  // Without a sellable lot Math.min would give Infinity, so the prices are null then. The nearest
  // expiry is that of the first sellable lot, which relies on the order in which the lots are
  // handed in.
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
    sources: ['ExactComposition'],
    groups: [],
  };
}
