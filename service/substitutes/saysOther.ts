import { spellingOf } from '@/features/substitutes/ingredients/ingredient';

import type { Product } from '../catalog/product';

/** What a product says of its contents. */
type Label = Pick<Product, 'name' | 'composition'>;

/**
 * Whether a product says something else than before of what it contains: on its label or in the strengths of
 * its name, and without a label in the name.
 */
export function saysOther(before: Label, now: Label): boolean {
  const inName = ({ name, composition }: Label) =>
    composition ? (name.match(/\d[\d.,/]*/g) ?? []).join(' ') : name;
  return isOtherText(before.composition, now.composition) || isOtherText(inName(before), inName(now));
}

/** Whether two labels differ in more than blanks and capitals. */
export function isOtherText(one: string | null, other: string | null): boolean {
  return spellingOf(one ?? '') !== spellingOf(other ?? '');
}
