import type { RegisterKind } from '@/features/reports/drugRegisters/drugRegister';

import type { Product } from './product';

type Scheduled = Pick<Product, 'schedule' | 'isNarcotic'>;

/** How a medicine had to be sold before somebody changed that. */
export interface FormerSchedule extends Scheduled {
  /** The moment of the change. */
  until: string;
}

/** Notes on a medicine how it had to be sold until now, if that changes: its registers stay as they were kept. */
export function withFormerSchedule<T extends Product>(before: Product, after: T, now: number): T {
  const { schedule, isNarcotic, formerSchedules } = before;
  if (after.schedule === schedule && after.isNarcotic === isNarcotic) return after;
  const former = { schedule, isNarcotic, until: new Date(now).toISOString() };
  return { ...after, formerSchedules: [...formerSchedules, former] };
}

/** Whether a medicine stands in a register, or ever did. */
export function wasEverIn(kind: RegisterKind, product: Product): boolean {
  return [product, ...product.formerSchedules].some((scheduled) => isIn(kind, scheduled));
}

/**
 * Whether what was done with a medicine at a moment belongs into a register: all of it while it stands there, and what
 * was done while it did.
 */
export function belongsInto(kind: RegisterKind, product: Product, moment: string): boolean {
  const then = product.formerSchedules.find(({ until }) => moment <= until);
  return isIn(kind, product) || (then !== undefined && isIn(kind, then));
}

function isIn(kind: RegisterKind, { schedule, isNarcotic }: Scheduled): boolean {
  return kind === 'Narcotic' ? isNarcotic : schedule === kind;
}
