import { STANDARD_TYPES } from '@/features/setup/numbering/numberingSeries';
import type { ReadinessCheck, ReadinessReport } from '@/features/setup/readiness/readiness';
import { isInForce } from '@/features/setup/taxMaster/gstRateRule';
import { startYearOf } from '@/features/setup/years/financialYear';
import type { Language } from '@/i18n/languages';

import type { Branch } from './branch';
import { yearOf } from './financialYear';
import { isRegistered } from './gstRegistration';
import { printsFor } from './printerProfile';
import { READINESS_TEXTS, type CheckArea, type CheckKey } from './readinessTexts';
import { ownRecords } from '../records/records';
import type { State } from '../records/state';
import { rateOn } from '../tax/gstRateRule';

/**
 * Under which heading each check stands. Without what `blocks` nobody should open a branch; all else is worth
 * finishing. What a single bill is refused for says `checkBranchCanBill`.
 */
const CHECKS: Record<CheckKey, { area: CheckArea; blocks?: true }> = {
  gst_registration: { area: 'branch', blocks: true },
  branch_address: { area: 'branch', blocks: true },
  drug_licence: { area: 'branch' },
  'numbering.SalesInvoice': { area: 'billing', blocks: true },
  'numbering.Other': { area: 'billing' },
  financial_year: { area: 'billing', blocks: true },
  payment_methods: { area: 'billing', blocks: true },
  printer: { area: 'billing' },
  catalog: { area: 'medicines' },
  hsn_codes: { area: 'medicines' },
  gst_rates: { area: 'medicines' },
  locations: { area: 'stock', blocks: true },
  opening_stock: { area: 'stock' },
  staff: { area: 'people' },
};

/** What a branch has and lacks before it can receive stock and bill, in the reader's language. */
export function readinessOf(
  state: State,
  branch: Branch,
  { today, language }: { today: string; language: Language },
): ReadinessReport {
  const texts = READINESS_TEXTS[language];
  const isDone = whatIsDone(state, branch, today);
  const checks = (Object.keys(CHECKS) as CheckKey[]).map((key): ReadinessCheck => {
    const { area, blocks } = CHECKS[key];
    const [title, done, open] = texts.checks[key];
    const status = blocks ? 'Blocker' : 'Warning';
    return {
      key,
      area: texts.areas[area],
      status: isDone[key] ? 'Ok' : status,
      title,
      detail: isDone[key] ? done : open,
    };
  });
  const count = (status: ReadinessCheck['status']) =>
    checks.filter((check) => check.status === status).length;
  const blockers = count('Blocker');
  return { branchName: branch.name, ready: blockers === 0, warnings: count('Warning'), blockers, checks };
}

function whatIsDone(state: State, branch: Branch, today: string): Record<CheckKey, boolean> {
  const { id: branchId, organizationId } = branch;
  const numbered = state.numberings
    .where({ branchId, isActive: true })
    .map(({ documentType }) => documentType);
  const products = state.products.where({ organizationId, isActive: true });
  const hsnCodes = new Set(products.flatMap(({ hsnCode }) => hsnCode ?? []));
  const hasRates = state.gstRateRules.where({ organizationId }).some((rule) => isInForce(rule, today));
  return {
    gst_registration: isRegistered(state, branch, today),
    branch_address: branch.address !== null,
    drug_licence: branch.drugLicenceNumbers !== null,
    'numbering.SalesInvoice': numbered.includes('SalesInvoice'),
    'numbering.Other': STANDARD_TYPES.every((type) => type === 'SalesInvoice' || numbered.includes(type)),
    financial_year: !yearOf(state, organizationId, startYearOf(today)).isClosed,
    payment_methods: state.paymentMethods.where({ organizationId, isActive: true }).length > 0,
    printer: ownRecords(state.printerProfiles, branch).some(
      (printer) => printer.isActive && printsFor(printer, branchId),
    ),
    catalog: products.length > 0,
    hsn_codes: hasRates && products.every(({ hsnCode }) => hsnCode),
    gst_rates: hasRates && [...hsnCodes].every((code) => rateOn(state, organizationId, code, today)),
    locations: state.locations.where({ branchId, isActive: true }).length > 0,
    opening_stock: state.stock.where({ branchId }).some(({ quantity }) => quantity > 0),
    staff: state.users.where({ organizationId, isActive: true }).length > 1,
  };
}
