/*
 * Answers the prescription settings of the caller's branch with fixed values that switch AI off,
 * and refuses a request without a branch.
 */
import type { Api } from './api';
import { refuse } from './refuse';

export function prescriptionRoutes({ get }: Api): void {
  /** No AI provider reads prescriptions for this service. */
  get('/prescriptions/settings', 'signedIn', ({ branch = refuse('branch.required') }) => ({
    branchId: branch.id,
    providerConfigured: false,
    provider: null,
    providerReadsImages: false,
    textAiEnabled: false,
    imageAiEnabled: false,
  }));
}
