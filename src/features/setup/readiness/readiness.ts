import type { ApiClient } from '@/api/createApiClient';

/** What a branch still needs before it can receive stock and bill. */
export interface ReadinessReport {
  branchName: string;
  ready: boolean;
  /** How many checks are still worth finishing. */
  warnings: number;
  /** How many checks stop the branch from billing. */
  blockers: number;
  checks: ReadinessCheck[];
}

export interface ReadinessCheck {
  /** "numbering.SalesInvoice": names the screen where it is put right. */
  key: string;
  /** The heading above it. */
  area: string;
  status: 'Ok' | 'Warning' | 'Blocker';
  title: string;
  detail: string;
  /** Where it is put right when the app has no screen for it. */
  fixIn?: string;
}

export function fetchReadiness(api: ApiClient, branchId: string): Promise<ReadinessReport> {
  return api.get(`/api/v1/branches/${branchId}/readiness`);
}
