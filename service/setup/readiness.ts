/*
 * Works out how far a branch is from opening and reports it as a checklist. `whatIsNeeded` and
 * `whatIsUseful` look through the records and give a yes or no for each check; `readinessOf` joins
 * them with the texts of the reader's language. `isReady` asks only for what is needed, so it
 * agrees with the report's `ready`. Nothing is stored: each call looks at the records anew.
 */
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
import { settingsOf } from './settings';
import { ownRecords } from '../records/records';
import type { State } from '../records/state';
import { rateOn } from '../tax/gstRateRule';
import { isLinkable } from '../tax/hsnCode';

/** Under which heading each check stands. */
const AREAS: Record<CheckKey, CheckArea> = {
  gst_registration: 'branch',
  branch_address: 'branch',
  drug_licence: 'branch',
  'numbering.SalesInvoice': 'billing',
  'numbering.Other': 'billing',
  financial_year: 'billing',
  payment_methods: 'billing',
  printer: 'billing',
  catalog: 'medicines',
  hsn_codes: 'medicines',
  gst_rates: 'medicines',
  locations: 'stock',
  opening_stock: 'stock',
  staff: 'people',
};

/** What a branch has and lacks before it can receive stock and bill, in the reader's language. */
export function readinessOf(
  state: State,
  branch: Branch,
  { today, language }: { today: string; language: Language },
): ReadinessReport {
  const texts = READINESS_TEXTS[language];
  const needed = whatIsNeeded(state, branch, today);
  // Typed by `CheckKey`, so a check that neither function answers is caught when types are
  // checked.
  const isDone: Record<CheckKey, boolean> = { ...needed, ...whatIsUseful(state, branch, today) };
  // The list stands in the order of `AREAS`, so moving a line there moves the check on the screen.
  const checks = (Object.keys(AREAS) as CheckKey[]).map((key): ReadinessCheck => {
    const [title, done, open] = texts.checks[key];
    // The function that answers a check decides its weight: moving one from `whatIsUseful` to
    // `whatIsNeeded` turns its warning into a blocker.
    const status = key in needed ? 'Blocker' : 'Warning';
    return {
      key,
      area: texts.areas[AREAS[key]],
      status: isDone[key] ? 'Ok' : status,
      title,
      detail: isDone[key] ? done : open,
    };
  });
  const count = (status: ReadinessCheck['status']) =>
    checks.filter((check) => check.status === status).length;
  const blockers = count('Blocker');
  // Warnings don't hold a branch back. With no active location and no printer there is one blocker
  // and one warning; once the location is there, the branch is ready with one warning.
  return { branchName: branch.name, ready: blockers === 0, warnings: count('Warning'), blockers, checks };
}

/** Whether a branch has all that it needs to open. */
export function isReady(state: State, branch: Branch, today: string): boolean {
  return Object.values(whatIsNeeded(state, branch, today)).every(Boolean);
}

/** Without these nobody should open a branch. What a single bill is refused for says `checkBranchCanBill`. */
function whatIsNeeded(state: State, branch: Branch, today: string) {
  const { id: branchId, organizationId } = branch;
  return {
    gst_registration: isRegistered(state, branch, today),
    branch_address: branch.address !== null,
    'numbering.SalesInvoice': numberedAt(state, branchId).includes('SalesInvoice'),
    financial_year: !yearOf(state, organizationId, startYearOf(today)).isClosed,
    payment_methods: state.paymentMethods.where({ organizationId, isActive: true }).length > 0,
    locations: state.locations.where({ branchId, isActive: true }).length > 0,
  };
}

/**
 * Only active numberings of this branch count; one that is switched off is as good as none.
 */
function numberedAt({ numberings }: State, branchId: string): string[] {
  return numberings.where({ branchId, isActive: true }).map(({ documentType }) => documentType);
}

/** These are worth finishing. */
function whatIsUseful(state: State, branch: Branch, today: string) {
  const { id: branchId, organizationId } = branch;
  const numbered = numberedAt(state, branchId);
  // The setting says how many digits bills show, so the same product code can do for one business
  // and be too short for another.
  const { hsnDigitsOnInvoice } = settingsOf(state, organizationId);
  const products = state.products.where({ organizationId, isActive: true });
  // Products without a code drop out, as an empty list adds nothing. The set keeps each code once,
  // so its rate is looked up once however many products share it.
  const hsnCodes = new Set(products.flatMap(({ hsnCode }) => hsnCode ?? []));
  // `every` is true for an empty list. Without this, a business with no products and no rates
  // would seem to have its codes and rates in order.
  const hasRates = state.gstRateRules.where({ organizationId }).some((rule) => isInForce(rule, today));
  // Sales invoices are passed over among the other numbers because they have a check of their own.
  // Staff needs more than one active user, so an owner alone still gets the warning.
  return {
    drug_licence: branch.drugLicenceNumbers !== null,
    'numbering.Other': STANDARD_TYPES.every((type) => type === 'SalesInvoice' || numbered.includes(type)),
    printer: ownRecords(state.printerProfiles, branch).some(
      (printer) => printer.isActive && printsFor(printer, branchId),
    ),
    catalog: products.length > 0,
    hsn_codes: hasRates && products.every(({ hsnCode }) => isLinkable(hsnCode ?? '', hsnDigitsOnInvoice)),
    gst_rates: hasRates && [...hsnCodes].every((code) => rateOn(state, organizationId, code, today)),
    opening_stock: state.stock.where({ branchId }).some(({ quantity }) => quantity > 0),
    staff: state.users.where({ organizationId, isActive: true }).length > 1,
  };
}
