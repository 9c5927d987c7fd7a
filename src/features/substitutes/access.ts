import type { Access } from '@/session/access';

/** Whether the user may confirm compositions, and change ingredients and substitution groups. */
export function canManageSubstitutes({ can }: Pick<Access, 'can'>): boolean {
  return can('catalog.substitutes.manage');
}

/** Whether the user may see the substitutes of a product, with the stock and prices of the branch. */
export function canLookUpSubstitutes({ branch, can }: Pick<Access, 'branch' | 'can'>): boolean {
  return branch !== null && can('catalog.view') && can('inventory.view');
}
