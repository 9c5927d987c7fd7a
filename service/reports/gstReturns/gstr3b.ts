import type { Gstr3bReport } from '@/features/reports/gstReturns/gstReturns';
import type { ReportRange } from '@/features/reports/periods/reportPeriod';

import { sumOf } from './gstr1';
import { toRupees } from '../../money/amounts';
import { ownRecords } from '../../records/records';
import type { State } from '../../records/state';
import type { GstRegistration } from '../../setup/gstRegistration';
import { netOf, purchasesIn } from '../purchases';
import type { Outward, Supply } from './outwardSupplies';

/**
 * The monthly summary return (GSTR-3B): the tax on what was sold, and the tax that suppliers have charged
 * already.
 */
export function gstr3b(
  state: State,
  registration: GstRegistration,
  period: ReportRange,
  outward: Outward[],
): Gstr3bReport {
  const supplies = outward.flatMap((document) => document.supplies);
  const sumFor = (...treatments: Supply['treatment'][]) =>
    sumOf(supplies.filter(({ treatment }) => treatments.includes(treatment)));
  return {
    outwardTaxable: sumFor('Taxable'),
    netInputTaxCredit: inputTaxCredit(state, registration, period),
    outwardNilExempt: sumFor('NilRated', 'Exempt').taxable,
    outwardNonGst: sumFor('NonGst').taxable,
  };
}

/**
 * The GST on the suppliers' bills that a branch got under this GSTIN, less what went back. Bills of an older data
 * file don't name a GSTIN: then the branch's own counts.
 */
function inputTaxCredit(
  state: State,
  registration: GstRegistration,
  period: ReportRange,
): Gstr3bReport['netInputTaxCredit'] {
  const purchases = ownRecords(state.branches, registration).flatMap(({ id, gstin }) =>
    purchasesIn(state, id, period).filter(
      ({ receipt }) => (receipt.branchGstin ?? gstin) === registration.gstin,
    ),
  );
  return {
    igst: toRupees(netOf(purchases, 'igstTotal')),
    cgst: toRupees(netOf(purchases, 'cgstTotal')),
    sgst: toRupees(netOf(purchases, 'sgstTotal')),
    cess: toRupees(netOf(purchases, 'cessTotal')),
  };
}
