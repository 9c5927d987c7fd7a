import type { ApiClient } from '@/api/createApiClient';
import type { CapturedImage } from '@/devices/photos/useOcr';
import type { Schedule } from '@/features/catalog/products/schedules';
import { containsDevanagari } from '@/features/catalog/spokenNames/devanagari';
import type { PrescriptionSettings } from '@/features/setup/ai/prescriptionSettings';

/** What the server has read from a prescription; whatever it didn't find is missing. */
export interface PrescriptionReading {
  /** Only when the server read the photo itself. */
  ocrLines?: OcrLine[];
  lines?: ReadingLine[];
  /** Bill quantities for the matched lines. */
  draftLines?: ReadingDraftLine[];
  /** How many lines there are of each status. */
  matched: number;
  ambiguous: number;
  unmatched: number;
  doctorName?: ReadField | null;
  doctorRegistrationNumber?: ReadField | null;
  patientName?: ReadField | null;
  date?: ReadField | null;
  /** The server's own words, to be shown as they are. */
  notice?: string | null;
  /** The prescription has more lines than were read. */
  moreLines?: boolean;
  ai?: { status: string; provider?: string | null } | null;
  /** "Image" when the photo itself went to the AI provider. */
  input?: string | null;
}

interface OcrLine {
  text: string;
  /** From 0 to 1. */
  confidence?: number;
}

export interface ReadField {
  /** For the date "YYYY-MM-DD". */
  value: string;
  /** "High", "Medium" or "Low". */
  confidence: string;
  /** The date as it is written on the prescription. */
  text?: string | null;
}

/** One medicine of the prescription. */
export interface ReadingLine {
  index: number;
  /** "matched", "ambiguous" or "unmatched", in any case. */
  status?: string | null;
  match?: ReadingCandidate | null;
  /** What an ambiguous line may mean. */
  alternatives?: ReadingCandidate[] | null;
  nameAsWritten?: string | null;
  /** The whole line as written. */
  text?: string | null;
  /** Why the line was not matched, in the server's words. */
  reason?: string | null;
  strength?: { text?: string | null } | null;
  dose?: { pattern?: string | null; text?: string | null } | null;
  duration?: { text?: string | null; value?: number | null; unit?: string | null } | null;
  quantity?: WrittenQuantity | null;
}

export interface WrittenQuantity {
  value?: number | null;
  unit?: string | null;
  /** "Calculated" when the server worked it out from the dose and the days. */
  source?: string | null;
}

/** A product that a line may mean. */
export interface ReadingCandidate {
  productId: string;
  name: string;
  genericName: string | null;
  defaultPackName: string | null;
  /** Stock at the branch in base units. */
  sellableUnits: number;
  schedule: Schedule;
  pharmacistConfirmationRequired: boolean;
}

export interface ReadingDraftLine {
  /** The `index` of its line. */
  lineIndex: number;
  productId: string;
  /** Null when the written quantity doesn't map to the product's packs. */
  quantity: number | null;
  quantityMode: 'Packs' | 'BaseUnits';
  packId: string | null;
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

const SURE_FROM = 0.6;

/** Whether the text of the photo was guessed in places. */
export function isGuesswork({ confidence }: ReadSummary): boolean {
  return confidence !== null && confidence < SURE_FROM;
}

export interface ReadPrescription {
  reading: PrescriptionReading;
  read: ReadSummary;
}

/** Reading takes far longer than other requests. */
const READING = { asks: true, timeoutMs: 120_000 };

/** Lets the pharmacy's own server read the text of the photo. */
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

/** Whether a photo may go to the branch's AI provider, and would be understood there. */
export function mayReadByAi(settings: PrescriptionSettings): boolean {
  return settings.imageAiEnabled && settings.providerConfigured && settings.providerReadsImages;
}

/** Lets an AI provider read the photo itself. Only for a patient who has agreed to it. */
export async function readByAi(
  api: ApiClient,
  branchId: string,
  { base64, mediaType }: CapturedImage,
): Promise<ReadPrescription> {
  const photo = { branchId, mediaType, imageBase64: base64, patientConsent: true };
  const reading = await api.post<PrescriptionReading>('/api/v1/prescriptions/read-image', photo, READING);
  return { reading, read: { source: 'photo', text: '', lineCount: null, confidence: null, scripts: [] } };
}
