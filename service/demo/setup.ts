/*
 * Adds tax registrations, an upcoming and a closed branch, and the numbering of documents; a
 * second step closes the past year and switches off cheques once the other demo data has used
 * them.
 */
import { currentStartYear } from '@/features/setup/years/financialYear';
import { gstinOf } from '@/format/gstin';

import type { Demo } from './demo';
import { BRANCHES, PAN, PHARMACY } from './organizations';
import { CHEQUE } from './settings';
import { newBranch } from '../setup/branch';
import { yearOf } from '../setup/financialYear';
import { addStandardNumbering } from '../setup/numbering';

/** A store that is about to open, one that has closed, and what the branches bill under. */
export function demoSetup({ state, now }: Demo): void {
  const common = { organizationId: PHARMACY, version: 1, tradeName: 'Nirogdhara Pharmacy' };
  const legalName = 'Nirogdhara Medicals Private Limited';
  state.gstRegistrations.put({
    ...common,
    id: 'gst-27',
    legalName,
    gstin: gstinOf('27', PAN),
    effectiveFrom: '2017-07-01',
    cancelledFrom: null,
  });
  // An ended registration beside the current one, under the same PAN but another state code.
  state.gstRegistrations.put({
    ...common,
    id: 'gst-24',
    legalName,
    gstin: gstinOf('24', PAN),
    effectiveFrom: '2019-04-01',
    cancelledFrom: '2023-04-01',
  });

  // Copies the first branch and replaces what must differ. A field added to that branch is carried
  // over here too.
  const closed = newBranch({ ...BRANCHES[0], id: 'camp', code: 'CMP', name: 'Camp', isActive: false });
  const opening = { id: 'nashik', organizationId: PHARMACY, code: 'NSK', name: 'Nashik', stateCode: '27' };
  [newBranch(opening), closed].forEach(state.branches.put);
  // The upcoming branch gets no numbering. The closed one first gets the full standard set, which
  // the loop below cuts down to an inactive series for sales invoices.
  for (const branch of [...BRANCHES, closed]) addStandardNumbering(state, branch, now);
  for (const numbering of state.numberings.where({ branchId: closed.id })) {
    if (numbering.documentType === 'SalesInvoice') state.numberings.put({ ...numbering, isActive: false });
    else state.numberings.remove(numbering.id);
  }
}

/** Closes last year's accounts and turns cheques off. Runs last, since the demo's documents need both. */
export function endWhatIsOver({ state, now }: Demo): void {
  // The financial year before the current one, counted from now, so it moves along with the clock.
  const lastYear = yearOf(state, PHARMACY, currentStartYear(now) - 1);
  state.financialYears.put({ ...lastYear, isClosed: true });
  state.paymentMethods.change(CHEQUE, { isActive: false });
}
