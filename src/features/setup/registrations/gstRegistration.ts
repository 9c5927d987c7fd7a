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

export const LONGEST_LEGAL_NAME = 200;

export function fetchGstRegistrations(api: ApiClient): Promise<GstRegistration[]> {
  return api.get('/api/v1/gst-registrations');
}

export interface RegistrationNames {
  legalName: string;
  tradeName: string | null;
}

/** The server finds out the state. */
export function addGstRegistration(
  api: ApiClient,
  registration: RegistrationNames & Pick<GstRegistration, 'gstin' | 'effectiveFrom'>,
  idempotencyKey: string,
): Promise<GstRegistration> {
  return api.post('/api/v1/gst-registrations', registration, { idempotencyKey });
}

export function saveRegistrationNames(
  api: ApiClient,
  { id, version }: GstRegistration,
  names: RegistrationNames,
): Promise<GstRegistration> {
  return api.put(`/api/v1/gst-registrations/${id}`, { ...names, version });
}

export function cancelRegistration(
  api: ApiClient,
  { id, version }: GstRegistration,
  cancelledFrom: string,
): Promise<GstRegistration> {
  return api.post(`/api/v1/gst-registrations/${id}/cancel`, { cancelledFrom, version });
}

/** Takes back a cancellation that was recorded by mistake. */
export function restoreRegistration(
  api: ApiClient,
  { id, version }: GstRegistration,
): Promise<GstRegistration> {
  return api.post(`/api/v1/gst-registrations/${id}/restore`, { version });
}
