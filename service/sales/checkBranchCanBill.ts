import type { State } from '../records/state';
import { refuse } from '../server/refuse';
import type { Branch } from '../setup/branch';
import { isRegistered } from '../setup/gstRegistration';
import { checkNumbering } from '../setup/nextDocumentNumber';

/** Who couldn't issue a bill today should know before money is taken for it. */
export function checkBranchCanBill(state: State, branch: Branch, today: string): void {
  if (!isRegistered(state, branch, today)) {
    refuse('sales.branch_not_registered', { values: { branchName: branch.name } });
  }
  checkNumbering(state, 'SI', branch, today);
}
