/*
 * Gives the page of a stock adjustment its approve, reject and withdraw actions, together with the
 * flags that say which of them apply. One factory builds all three, so they share a course: a
 * decision that succeeds puts the returned adjustment into the query and tells the caller, and a
 * refused one reloads the query. The flags for what the viewer may do stay false until the request
 * is loaded and still open to a decision.
 */
import { useState } from 'react';

import { useSnackbar } from '@/components/feedback/useSnackbar';
import { useRecordAction } from '@/data/useRecordAction';
import type { ScreenQuery } from '@/data/useScreenData';
import type { TextKey } from '@/i18n/translate';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

import {
  decideAdjustment,
  mayApprove,
  mayDecide,
  mayWithdraw,
  type AdjustmentDecision,
  type StockAdjustment,
} from './adjustment';
import { useSelfApproval } from './useSelfApproval';

/** What the viewer may decide about a request that waits: approve or reject it, or withdraw their own. */
export function useAdjustmentDecisions(
  { data, setData, reload }: ScreenQuery<StockAdjustment>,
  onChange?: () => void,
) {
  const t = useT();
  const { api, can, user } = useAuth();
  const { show } = useSnackbar();
  const [wasApprovedHere, setWasApprovedHere] = useState(false);

  const isWaiting = data !== undefined && mayDecide(data);
  const canWithdraw = isWaiting && mayWithdraw(data, user?.id);
  const canDecide = isWaiting && can('inventory.adjust.approve');
  // The setting matters only to somebody who may decide and whose own request this is. For anybody
  // else the query stays off, and without data the answer is true.
  const allowsOwn = useSelfApproval(canDecide && canWithdraw);

  const decision = (kind: AdjustmentDecision, done: TextKey) => ({
    send: (asked: StockAdjustment, { reason, idempotencyKey }: { reason: string; idempotencyKey: string }) =>
      decideAdjustment(api, asked.id, kind, { note: reason || null, idempotencyKey }),
    onDone: (decided: StockAdjustment) => {
      setData(decided);
      if (kind === 'approve') setWasApprovedHere(true);
      show(t(done), { tone: 'success' });
      onChange?.();
    },
    onRefused: () => void reload(),
  });

  return {
    approve: useRecordAction(decision('approve', 'stock.adjust.approved')),
    reject: useRecordAction(decision('reject', 'stock.adjust.rejected')),
    withdraw: useRecordAction(decision('cancel', 'stock.adjust.withdrawn')),
    canDecide,
    canWithdraw,
    /** Their own request, which the pharmacy's rule leaves to somebody else. */
    isHeldBack: canDecide && !mayApprove(data, user?.id, allowsOwn),
    wasApprovedHere,
  };
}
