import type { ApiClient } from '@/api/createApiClient';

/** The business's registration for GST in one state. */
export interface GstRegistration {
  id: string;
  /** Goes back to the server with every change. */
  version: number;
  gstin: string;
  /** As on the certificate. */
  legalName: string;
  tradeName: string | null;
  stateCode: string;
  stateName: string;
  /** False once a cancellation is recorded. */
  isActive: boolean;
  effectiveFrom: string;
  cancelledFrom: string | null;
  /** How many branches bill under it. */
  branchCount: number;
}

export function fetchGstRegistrations(api: ApiClient): Promise<GstRegistration[]> {
  return api.get('/api/v1/gst-registrations');
}
