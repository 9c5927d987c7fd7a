import { randomUUID } from 'node:crypto';

import type { CashCountRequest, CashCountResult } from '@/features/reports/accounts/accountBook';
import { LONGEST_TEXT } from '@/features/reports/accounts/expense';
import { todayIst } from '@/format/dates';
import type { Rupees } from '@/format/money';
import { optional } from '@/format/typed';

import { isAmount, toPaise, toRupees } from './amounts';
import { cashBook, cashMoved } from './cashBook';
import { checkLength } from '../server/checkTexts';
import { fieldMessage, refuse } from '../server/refuse';
import type { Service } from '../server/service';
import type { Branch } from '../setup/branch';

/** A count of the cash in a branch's drawer. */
export interface CashCount extends CashCountResult {
  id: string;
  branchId: string;
  date: string;
  countedAt: string;
  note: string | null;
  /** What had come in on that day before the count, less what had gone out. */
  movedBefore: Rupees;
  /** What had gone out before the count; 0 when an older data file says only what was left. */
  outBefore: Rupees;
}

/**
 * Records a count of the drawer. The first one of a branch opens its cash book; every later one is compared
 * with it.
 */
export function countCash({ state, now }: Service, branch: Branch, given: CashCountRequest): CashCount {
  const { counted } = given;
  const note = optional(given.note);
  if (!isAmount(counted) || counted < 0) {
    const said = fieldMessage('greaterThanOrEqual', { propertyName: 'Counted', comparisonValue: 0 });
    refuse('validation_failed', { errors: { counted: [said] } });
  }
  checkLength('note', note, LONGEST_TEXT);
  const date = todayIst(now());
  const balance = cashBook(state, branch.id, date, date).days[0]?.balance ?? null;
  const { cashIn, cashOut } = cashMoved(state, branch.id, date);
  return state.cashCounts.put({
    id: randomUUID(),
    branchId: branch.id,
    date,
    countedAt: new Date(now()).toISOString(),
    counted,
    expected: balance === null ? counted : toRupees(balance),
    difference: balance === null ? null : toRupees(toPaise(counted) - balance),
    movedBefore: toRupees(cashIn - cashOut),
    outBefore: toRupees(cashOut),
    note,
  });
}
