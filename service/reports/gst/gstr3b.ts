import type { Gstr3bReport } from '@/features/reports/gstReturns/gstReturns';
import type { ReportRange } from '@/features/reports/periods/reportPeriod';

import { sumOf } from './gstr1';
import type { Outward, Supply } from './supplies';
import { toRupees } from '../../money/amounts';
import type { State } from '../../records/state';
import type { GstRegistration } from '../../setup/gstRegistration';
import { boughtIn, netOf } from '../bought';

/** The tax on what was sold, and what suppliers have charged of it already. */
export function gstr3b(
  state: State,
  registration: GstRegistration,
  span: ReportRange,
  outward: Outward[],
): Gstr3bReport {
  const supplies = outward.flatMap((document) => document.supplies);
  const sumFor = (...treatments: Supply['treatment'][]) =>
    sumOf(supplies.filter(({ treatment }) => treatments.includes(treatment)));
  return {
    outwardTaxable: sumFor('Taxable'),
    netInputTaxCredit: inputTaxCredit(state, registration, span),
    outwardNilExempt: sumFor('NilRated', 'Exempt').taxable,
    outwardNonGst: sumFor('NonGst').taxable,
  };
}

/** From the suppliers' bills of the branches that are registered under the number now, less what went back. */
function inputTaxCredit(
  state: State,
  { organizationId, gstin }: GstRegistration,
  span: ReportRange,
): Gstr3bReport['netInputTaxCredit'] {
  const branches = state.branches.where({ organizationId, gstin });
  const bought = branches.flatMap(({ id }) => boughtIn(state, id, span));
  return {
    igst: toRupees(netOf(bought, 'igstTotal')),
    cgst: toRupees(netOf(bought, 'cgstTotal')),
    sgst: toRupees(netOf(bought, 'sgstTotal')),
    cess: toRupees(netOf(bought, 'cessTotal')),
  };
}
