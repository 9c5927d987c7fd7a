import type { ApiClient } from '@/api/createApiClient';
import type { Citation } from '@/features/documents/citations';

/** A passage of a document that holds the searched words. */
export type PassageHit = Omit<Citation, 'ref'>;

export interface PassageSearchResult {
  /** 0 when there is no document to search. */
  documentsSearched: number;
  notice: string | null;
  passages: PassageHit[];
}

const MOST_FOUND = 5;

export function searchPassages(api: ApiClient, branchId: string, text: string): Promise<PassageSearchResult> {
  const query = `branchId=${branchId}&q=${encodeURIComponent(text)}&limit=${MOST_FOUND}`;
  return api.get(`/api/v1/documents/search?${query}`);
}
