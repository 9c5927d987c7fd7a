import type { RegisterKind } from '@/features/reports/drugRegisters/drugRegister';
import type { ReportRange } from '@/features/reports/periods/reportPeriod';
import { todayIst } from '@/format/dates';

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

/** Whether a medicine stands in a register, or did on a day of the period. */
export function standsIn(kind: RegisterKind, product: Product, { from, to }: ReportRange): boolean {
  const isDuring = ({ since, until }: Span) => todayIst(since) <= to && from <= todayIst(until);
  return isIn(kind, product) || formerSpans(kind, product).some(isDuring);
}

/** Whether what moved of a medicine at that moment belongs into a register: all of it while it stands there. */
export function belongsInto(kind: RegisterKind, product: Product, moment: string): boolean {
  const isDuring = ({ since, until }: Span) => since < moment && moment <= until;
  return isIn(kind, product) || formerSpans(kind, product).some(isDuring);
}

interface Span {
  /** Empty for a medicine that stood there from the beginning. */
  since: string;
  until: string;
}

function formerSpans(kind: RegisterKind, { formerSchedules }: Product): Span[] {
  return formerSchedules.flatMap((former, at) =>
    isIn(kind, former) ? [{ since: formerSchedules[at - 1]?.until ?? '', until: former.until }] : [],
  );
}

function isIn(kind: RegisterKind, { schedule, isNarcotic }: Scheduled): boolean {
  return kind === 'Narcotic' ? isNarcotic : schedule === kind;
}
