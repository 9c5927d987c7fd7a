import type { Access } from '@/session/access';

/** Confirming compositions, and changing ingredients and substitution groups. */
export function canManageSubstitutes({ can }: Pick<Access, 'can'>): boolean {
  return can('catalog.substitutes.manage');
}

/** Seeing what could replace a product, with the stock and the prices of the branch. */
export function canLookUpSubstitutes({ branch, can }: Pick<Access, 'branch' | 'can'>): boolean {
  return branch !== null && can('catalog.view') && can('inventory.view');
}
