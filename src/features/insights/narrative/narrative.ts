import type { ApiClient } from '@/api/createApiClient';
import { withoutNulls } from '@/api/withoutNulls';
import type { Language } from '@/i18n/languages';

/** One of the figures on which the week's text is based. */
export interface NarrativeFigure {
  key: string;
  /** In the language of the text. */
  label: string;
  value: number;
  /** "Rupees", "Percent", "Count", "Days", "BaseUnits" or "Packs". */
  unit: string;
}

/** The last seven complete days of a branch, in words. */
export interface BusinessNarrative {
  /** "Ai" when an AI wrote it; else it is the standard summary of the same figures. */
  source: string;
  asOf: string;
  headline: string;
  paragraphs?: string[];
  /** Why no AI wrote it. */
  fallbackReason?: string | null;
  figures?: NarrativeFigure[];
  facts: { period?: { from: string; to: string } };
}

/** The language of the week's text at first, whatever the app speaks. */
export const USUAL_LANGUAGE: Language = 'en';

export function fetchNarrative(
  api: ApiClient,
  branchId: string,
  language: Language,
): Promise<BusinessNarrative> {
  return api
    .get<BusinessNarrative>(`/api/v1/narratives/business?branchId=${branchId}&language=${language}`)
    .then(withoutNulls);
}
