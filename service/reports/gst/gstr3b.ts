import type { Gstr3bReport } from '@/features/reports/gstReturns/gstReturns';
import type { ReportRange } from '@/features/reports/periods/reportPeriod';

import { sumOf } from './gstr1';
import type { Outward, Supply } from './supplies';
import { sumInPaise, toRupees } from '../../money/amounts';
import { totalsOf } from '../../purchasing/receipt';
import type { State } from '../../records/state';
import type { GstRegistration } from '../../setup/gstRegistrations';
import { daysOf } from '../span';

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

/** From the suppliers' bills of the branches that are registered under the number now. */
function inputTaxCredit(
  { branches, receipts }: State,
  { organizationId, gstin }: GstRegistration,
  span: ReportRange,
): Gstr3bReport['netInputTaxCredit'] {
  const bought = branches
    .where({ organizationId, gstin })
    .flatMap(({ id: branchId }) =>
      daysOf(span).flatMap((supplierInvoiceDate) =>
        receipts.where({ branchId, status: 'Posted', supplierInvoiceDate }),
      ),
    )
    .map(totalsOf);
  const sumOfTax = (tax: 'igstTotal' | 'cgstTotal' | 'sgstTotal' | 'cessTotal') =>
    toRupees(sumInPaise(bought.map((totals) => totals[tax])));
  return {
    igst: sumOfTax('igstTotal'),
    cgst: sumOfTax('cgstTotal'),
    sgst: sumOfTax('sgstTotal'),
    cess: sumOfTax('cessTotal'),
  };
}
