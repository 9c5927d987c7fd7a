/*
 * Turns a transcript into rows, shows them at once and lets each row that has a name look for its
 * own product. A search writes its outcome back by the row's key. One clear match is chosen
 * without asking; several unclear ones are left to the user.
 */
import { useState } from 'react';

import { formMessage } from '@/api/formErrors';
import { meantProduct } from '@/features/catalog/products/meantProduct';
import { searchProducts } from '@/features/catalog/products/product';
import { t } from '@/i18n/translate';
import { useAuth } from '@/session/useAuth';

import { parseOrder } from './parseOrder';
import { newRow, VOICE_ORDER_RULES, type VoiceOrderRow } from './voiceOrderRow';
import { useReviewRows } from '../lineReview/useReviewRows';

const MOST_CANDIDATES = 5;
const LONGEST_SEARCH = 100;

/** Turns what was said into lines, and finds their products. */
export function useVoiceOrder() {
  const { api } = useAuth();
  const [heard, setHeard] = useState<string | null>(null);
  const { rows, setRows, change, choose } = useReviewRows(VOICE_ORDER_RULES);

  const find = async ({ key, line: { term } }: VoiceOrderRow) => {
    try {
      // Only the query is cut to 100 characters; the match below still compares the whole term.
      const candidates = await searchProducts(api, term.slice(0, LONGEST_SEARCH), {
        pageSize: MOST_CANDIDATES,
      });
      if (candidates.length === 0) {
        const reason = t('voice.sheet.noMatch', { term });
        change(key, (row) => ({ ...row, status: 'unmatched', reason }));
        return;
      }
      const pick = meantProduct(term, candidates);
      change(key, (row) => ({ ...row, candidates, status: pick ? 'matched' : 'ambiguous' }));
      // The status has to be "matched" by now, since choosing turns an "ambiguous" row into
      // "chosen".
      if (pick) void choose(key, pick);
    } catch (error) {
      const reason = t('voice.sheet.searchFailed', { error: formMessage(error as Error) });
      change(key, (row) => ({ ...row, status: 'error', reason }));
    }
  };

  /** The new lines take the place of all that were there. */
  const take = (transcript: string) => {
    const order = parseOrder(transcript).map(newRow);
    setHeard(transcript);
    setRows(order);
    // Rows without a name are already "unmatched". The searches run side by side, so one failure
    // leaves the others alone.
    for (const row of order) if (row.status === 'searching') void find(row);
  };

  return { heard, rows, change, choose, take };
}
