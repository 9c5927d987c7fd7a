import type { ApiClient } from '@/api/createApiClient';
import type { CapturedImage } from '@/devices/photos/ocrDevice';

import type { PrescriptionReading } from './reading';
import { containsDevanagari } from '../voiceOrder/devanagari';

/** Whether the branch's prescription photos may go to an AI provider, and to which one. */
export interface PrescriptionSettings {
  imageAiEnabled: boolean;
  providerConfigured: boolean;
  providerReadsImages: boolean;
  provider: string | null;
}

/** How a prescription was read. */
export interface ReadSummary {
  /** The pharmacy's own server, or an AI provider that saw the photo itself. */
  source: 'server' | 'photo';
  /** All text of the photo, line by line. */
  text: string;
  lineCount: number | null;
  /** From 0 to 1, on average; null when nothing was rated. */
  confidence: number | null;
  scripts: ('Latin' | 'Devanagari')[];
}

export interface ReadPrescription {
  reading: PrescriptionReading;
  read: ReadSummary;
}

/** Reading takes far longer than other requests. */
const READING = { timeoutMs: 120_000 };

export function fetchPrescriptionSettings(api: ApiClient, branchId: string): Promise<PrescriptionSettings> {
  return api.get(`/api/v1/prescriptions/settings?branchId=${branchId}`);
}

/** The pharmacy's own server reads the text of the photo. */
export async function readOnServer(
  api: ApiClient,
  branchId: string,
  { base64, mediaType }: CapturedImage,
): Promise<ReadPrescription> {
  const photo = { branchId, image: base64, mediaType };
  const reading = await api.post<PrescriptionReading>('/api/v1/prescriptions/ocr', photo, READING);
  const lines = reading.ocrLines ?? [];
  const text = lines.map((line) => line.text).join('\n');
  const total = lines.reduce((sum, { confidence = 0 }) => sum + confidence, 0);
  return {
    reading,
    read: {
      source: 'server',
      text,
      lineCount: lines.length,
      confidence: lines.length > 0 ? total / lines.length : null,
      scripts: containsDevanagari(text) ? ['Latin', 'Devanagari'] : ['Latin'],
    },
  };
}

/** An AI provider reads the photo itself. Only for a patient who has agreed to it. */
export async function readByAi(
  api: ApiClient,
  branchId: string,
  { base64, mediaType }: CapturedImage,
): Promise<ReadPrescription> {
  const photo = { branchId, mediaType, imageBase64: base64, patientConsent: true };
  const reading = await api.post<PrescriptionReading>('/api/v1/prescriptions/read-image', photo, READING);
  return { reading, read: { source: 'photo', text: '', lineCount: null, confidence: null, scripts: [] } };
}
