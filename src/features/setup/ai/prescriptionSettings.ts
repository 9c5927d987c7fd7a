/*
 * Reads and saves the two AI switches of one branch's prescriptions. The settings that were
 * fetched go back into the save, which takes the branch and the version from them and the switches
 * from the form.
 */
import type { ApiClient } from '@/api/createApiClient';

/** Whether a branch's prescriptions may go to an AI provider, and to which one. */
export interface PrescriptionSettings {
  branchId: string;
  /** Goes back to the server with every change. */
  version: number;
  providerConfigured: boolean;
  provider: string | null;
  providerReadsImages: boolean;
  textAiEnabled: boolean;
  imageAiEnabled: boolean;
}

export function fetchPrescriptionSettings(api: ApiClient, branchId: string): Promise<PrescriptionSettings> {
  return api.get(`/api/v1/prescriptions/settings?branchId=${branchId}`);
}

export type PrescriptionSwitches = Pick<PrescriptionSettings, 'textAiEnabled' | 'imageAiEnabled'>;

/**
 * Settings that are null, or lack a switch, count as switched off. The result holds just the two
 * switches, without provider or version.
 */
export function switchesOf(settings: PrescriptionSettings | null): PrescriptionSwitches {
  const { textAiEnabled = false, imageAiEnabled = false } = settings ?? {};
  return { textAiEnabled, imageAiEnabled };
}

/**
 * The provider's fields are left out of the request.
 */
export function savePrescriptionSettings(
  api: ApiClient,
  { branchId, version }: PrescriptionSettings,
  { textAiEnabled, imageAiEnabled }: PrescriptionSwitches,
): Promise<PrescriptionSettings> {
  return api.put('/api/v1/prescriptions/settings', { branchId, textAiEnabled, imageAiEnabled, version });
}
