import type { ApiClient } from '@/api/createApiClient';
import { statusTable } from '@/components/display/statusTexts';

const STATUSES = {
  Blocker: {
    label: 'setup.readiness.status.blocker',
    tone: 'error',
    icon: 'alert-octagon-outline',
    variant: 'solid',
  },
  Warning: { label: 'setup.readiness.status.warning', tone: 'warning', icon: 'alert-outline' },
  Ok: { label: 'setup.readiness.status.ok', tone: 'success', icon: 'check-circle-outline' },
} as const;

type CheckStatus = keyof typeof STATUSES;

/** The states of a check, the most urgent first. */
export const CHECK_STATUS = statusTable<CheckStatus>(STATUSES);

const URGENCY = Object.keys(STATUSES);

export interface ReadinessCheck {
  /** "numbering.SalesInvoice": also says on which screen it is put right. */
  key: string;
  /** The heading under which the check stands. */
  area: string;
  status: CheckStatus;
  title: string;
  detail: string;
  /** Where it is put right when the app has no screen for it. */
  fixIn?: string;
}

/** The checks of a branch before it can receive stock and bill. */
export interface ReadinessReport {
  branchName: string;
  ready: boolean;
  /** How many checks are still worth finishing. */
  warnings: number;
  /** How many checks stop the branch from billing. */
  blockers: number;
  checks: ReadinessCheck[];
}

export async function fetchReadiness(api: ApiClient, branchId: string): Promise<ReadinessReport> {
  const report = await api.get<ReadinessReport>(`/api/v1/branches/${branchId}/readiness`);
  return { ...report, checks: report.checks ?? [] };
}

export interface ReadinessArea {
  name: string;
  checks: ReadinessCheck[];
}

/** The checks under their headings, in the server's order; under each the most urgent first. */
export function groupChecks(checks: readonly ReadinessCheck[]): ReadinessArea[] {
  const names = [...new Set(checks.map(({ area }) => area))];
  const urgency = ({ status }: ReadinessCheck) => URGENCY.indexOf(status);
  return names.map((name) => ({
    name,
    checks: checks.filter(({ area }) => area === name).sort((one, other) => urgency(one) - urgency(other)),
  }));
}

export function countChecks(checks: readonly ReadinessCheck[]) {
  const count = (status: CheckStatus) => checks.filter((check) => check.status === status).length;
  return { done: count('Ok'), todo: count('Warning'), blocking: count('Blocker'), total: checks.length };
}

/** Without these nothing can be sold, although the server only warns of them. */
const NEEDED_TO_SELL = ['catalog', 'opening_stock'];

/** How many checks still keep the branch from its first bill. */
export function stepsLeft(report: Pick<ReadinessReport, 'checks'> | undefined): number {
  return (report?.checks ?? []).filter(
    ({ key, status }) => status === 'Blocker' || (status !== 'Ok' && NEEDED_TO_SELL.includes(key)),
  ).length;
}

interface FixScreen {
  route: string;
  params?: object;
  /** The screen shows the selected branch, not the one that was checked. */
  ofSelectedBranch?: boolean;
  /** The screen shows all branches, and comes to the one that was checked. */
  ofAllBranches?: boolean;
}

const PRODUCTS: FixScreen = { route: 'Sections', params: { screen: 'Products' } };
const BRANCHES: FixScreen = { route: 'Branches', ofAllBranches: true };

const FIX_SCREENS: Record<string, FixScreen | undefined> = {
  financial_year: { route: 'FinancialYears' },
  payment_methods: { route: 'PaymentMethods' },
  gst_registration: BRANCHES,
  branch_address: BRANCHES,
  drug_licence: BRANCHES,
  printer: { route: 'PrinterProfiles' },
  catalog: PRODUCTS,
  hsn_codes: PRODUCTS,
  gst_rates: { route: 'TaxMaster' },
  locations: { route: 'Locations', ofSelectedBranch: true },
  opening_stock: { route: 'AdjustmentForm', params: { reason: 'OpeningStock' }, ofSelectedBranch: true },
  staff: { route: 'Users' },
};

/** The screen on which a check is put right; undefined when that is done outside the app. */
export function fixScreenOf(key: string): FixScreen | undefined {
  if (key.startsWith('numbering.')) return { route: 'DocumentNumbering', ofAllBranches: true };
  return Object.hasOwn(FIX_SCREENS, key) ? FIX_SCREENS[key] : undefined;
}
