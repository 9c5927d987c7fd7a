import type { ApiClient } from '@/api/createApiClient';
import { optional } from '@/format/typed';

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

/** A registration as it is typed. */
interface RegistrationFields {
  gstin: string;
  legalName: string;
  tradeName: string;
  effectiveFrom: string;
  cancelledFrom: string;
}

/** The first values of the form. Of an existing registration only the names can be changed. */
export function fieldsOf(registration: GstRegistration | null): RegistrationFields {
  return {
    gstin: '',
    legalName: registration?.legalName ?? '',
    tradeName: registration?.tradeName ?? '',
    effectiveFrom: '',
    cancelledFrom: '',
  };
}

export function typedGstin({ gstin }: Pick<RegistrationFields, 'gstin'>): string {
  return gstin.trim().toUpperCase();
}

function namesOf({ legalName, tradeName }: RegistrationFields) {
  return { legalName: legalName.trim(), tradeName: optional(tradeName) };
}

export function fetchGstRegistrations(api: ApiClient): Promise<GstRegistration[]> {
  return api.get('/api/v1/gst-registrations');
}

/** Adds a registration. The server reads its state from the GSTIN. */
export function addGstRegistration(
  api: ApiClient,
  fields: RegistrationFields,
  idempotencyKey: string,
): Promise<true> {
  const { effectiveFrom } = fields;
  const registration = { gstin: typedGstin(fields), ...namesOf(fields), effectiveFrom };
  return api.send('POST', '/api/v1/gst-registrations', registration, { idempotencyKey });
}

export function saveRegistrationNames(
  api: ApiClient,
  { id, version }: GstRegistration,
  fields: RegistrationFields,
): Promise<true> {
  return api.send('PUT', `/api/v1/gst-registrations/${id}`, { ...namesOf(fields), version });
}

export function cancelRegistration(
  api: ApiClient,
  { id, version }: GstRegistration,
  { cancelledFrom }: RegistrationFields,
): Promise<true> {
  return api.send('POST', `/api/v1/gst-registrations/${id}/cancel`, { cancelledFrom, version });
}

/** Takes back a cancellation that was recorded by mistake. */
export function restoreRegistration(api: ApiClient, { id, version }: GstRegistration): Promise<true> {
  return api.send('POST', `/api/v1/gst-registrations/${id}/restore`, { version });
}
