import type { SubstitutionGroup } from './substitutionGroup';
import type { Product } from '../catalog/product';
import type { State } from '../records/state';

/** The fields of a group that waits for its approval. */
export const NOT_APPROVED = { status: 'Pending', approvedAt: null, approvedByName: null } as const;

/** The groups in use that hold a product, approved or not. */
export function groupsWith({ substitutionGroups }: State, product: Product): SubstitutionGroup[] {
  const { organizationId, id } = product;
  return substitutionGroups
    .where({ organizationId, isActive: true })
    .filter(({ productIds }) => productIds.includes(id));
}

/** Sends the groups of a product back for approval, since it contains something else than was thought. */
export function approveAgain(state: State, product: Product): void {
  for (const { id, status, version } of groupsWith(state, product)) {
    if (status === 'Approved') {
      state.substitutionGroups.change(id, { ...NOT_APPROVED, version: version + 1 });
    }
  }
}
