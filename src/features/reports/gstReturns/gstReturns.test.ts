/*
 * Checks the calculations behind the GST tab without rendering: when a month counts as empty,
 * which registrations a month offers, and how amounts are summed.
 */
import type { GstRegistration } from '@/features/setup/registrations/gstRegistration';

import { gstFigures, registrationsFor, type Gstr1Report, type Gstr3bReport } from './gstReturns';

const NO_TAX = { igst: 0, cgst: 0, sgst: 0, cess: 0 };
/**
 * All amounts are 0, so in the cases below only what a case adds can make the month count.
 */
const nothing: Gstr3bReport = {
  outwardTaxable: { taxable: 0, ...NO_TAX },
  netInputTaxCredit: NO_TAX,
  outwardNilExempt: 0,
  outwardNonGst: 0,
};
const issued = { nature: 'Invoices', from: null, to: null, total: 1, cancelled: 1 };

it.each<[string, Partial<Gstr1Report>, Partial<Gstr3bReport>, boolean]>([
  ['nothing at all', { exempt: [{ nilRated: 0, exempt: 0, nonGst: 0 }] }, {}, true],
  ['purchases only', {}, { netInputTaxCredit: { ...NO_TAX, cgst: 0.5 } }, false],
  ['only cancelled bills', { documents: [issued] }, {}, false],
  ['bills worth nothing', { b2cs: [{ amounts: { taxable: 0, ...NO_TAX } }] }, {}, false],
  ['exempt goods', { exempt: [{ nilRated: 0, exempt: 3, nonGst: 0 }] }, {}, false],
])('knows a month with %s', (_month, gstr1, gstr3b, empty) => {
  expect(gstFigures({ gstin: '', ...gstr1 }, { ...nothing, ...gstr3b }).empty).toBe(empty);
});

it('still has the returns of a registration for the month in which it was cancelled', () => {
  // The cast is enough because registrationsFor reads just these two fields. 2026-12-20 lies after
  // 2026-12-01 but before 2027-01-01.
  const cancelled = { isActive: false, cancelledFrom: '2026-12-20' } as GstRegistration;
  const offered = (month: string) => registrationsFor([cancelled], month).length;
  expect(['2026-12', '2027-01'].map(offered)).toEqual([1, 0]);
});

it('sums to the paisa, also amounts that come as texts', () => {
  // Plain addition of 0.1 and 0.2 gives 0.30000000000000004, which toBe(0.3) would refuse; the
  // null adds nothing.
  const rows = ['0.1', 0.2, null].map((taxable) => ({ amounts: { taxable } as never }));
  expect(gstFigures({ gstin: '', b2cs: rows }, null).b2cs).toBe(0.3);
});
