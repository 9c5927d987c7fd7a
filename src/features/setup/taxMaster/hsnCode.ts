import type { ApiClient } from '@/api/createApiClient';
import { pagePaths, type PagedResult } from '@/components/lists/pagePaths';

import type { GstRateRule } from './gstRateRule';

/** One code of the business's own tax master: for goods or services, or the heading of several. */
export interface HsnCode {
  id: string;
  /** 2, 4, 6 or 8 digits. */
  code: string;
  description: string;
  /** The code's own rule for today. */
  currentRule: GstRateRule | null;
  /** What is charged today, by its own rule or by that of the heading `matchedCode`. */
  effectiveRate: (GstRateRule & { matchedCode: string }) | null;
  /** A product can have it; a heading has too few digits for an invoice. */
  linkable: boolean;
}

/** A code with all its rules, past and future ones too. */
export interface HsnCodeDetail extends HsnCode {
  rules: GstRateRule[];
}

export const LONGEST_DESCRIPTION = 300;

/** Whether a text has the form of an HSN code, in the tax master or not. */
export function looksLikeHsn(text: string): boolean {
  return /^(\d\d){1,4}$/.test(text);
}

/** The codes that begin with a text or whose description holds it, in the order of their digits. */
export function searchHsnCodes<Code extends Pick<HsnCode, 'code' | 'description'>>(
  codes: readonly Code[],
  search: string,
): Code[] {
  const term = search.trim().toLowerCase();
  return codes
    .filter(({ code, description }) => code.startsWith(term) || description.toLowerCase().includes(term))
    .sort((one, other) => one.code.localeCompare(other.code));
}

/**
 * Loads the first codes that match a text by their digits or description; without a text the first of all.
 */
export function fetchHsnCodes(api: ApiClient, search: string): Promise<PagedResult<HsnCode>> {
  return api.get(pagePaths('/api/v1/hsn-codes', { search })(1));
}

export function fetchHsnCode(api: ApiClient, id: string): Promise<HsnCodeDetail> {
  return api.get(`/api/v1/hsn-codes/${id}`);
}

export function addHsnCode(
  api: ApiClient,
  given: Pick<HsnCode, 'code' | 'description'>,
  idempotencyKey?: string,
): Promise<HsnCode> {
  return api.post('/api/v1/hsn-codes', given, { idempotencyKey });
}
