/*
 * Keeps the exchanges and the typed draft, both owned by the current workplace. Each way of asking
 * ends in send, which puts a pending exchange in the list, waits for the assistant, and then
 * replaces that exchange by its id with an answered or failed one. The ref askedId lets one
 * question through at a time, and clear can be undone from the snackbar.
 */
import { useEffect, useRef } from 'react';

import { formMessage } from '@/api/formErrors';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { outcomeOf } from '@/data/outcomeOf';
import { useT } from '@/i18n/useLanguage';
import { useAuth, useWorkplace } from '@/session/useAuth';
import { useOwnedState } from '@/session/useOwnedState';

import { askAssistant, historyOf, isWaiting, withExchange, type Exchange } from './conversation';

/** What the user has asked at this branch since the screen was opened, and the question being typed. */
export function useConversation() {
  const t = useT();
  const { api, branch } = useAuth();
  const { show } = useSnackbar();
  const workplace = useWorkplace();
  const [exchanges, changeExchanges] = useOwnedState<readonly Exchange[]>(workplace, []);
  const [draft, changeDraft] = useOwnedState(workplace, '');
  const nextId = useRef(0);
  /** Known at once, unlike the state, so that a second press asks nothing. */
  const askedId = useRef<number | null>(null);
  useEffect(() => {
    // A question still open at the old workplace must not block the first one asked at the new
    // one.
    askedId.current = null;
  }, [workplace]);

  const send = async (
    text: string,
    { isTyped = false, retried }: { isTyped?: boolean; retried?: Exchange },
  ) => {
    const question = text.trim();
    if (!question || !branch || askedId.current !== null) return;
    const id = retried?.id ?? nextId.current++;
    askedId.current = id;
    // Without a retry the end is undefined and all exchanges count as history; a retry of the
    // third of four sends the first two.
    const before = exchanges.slice(0, retried && exchanges.findIndex((exchange) => exchange.id === id));
    const pending: Exchange = { id, question, state: 'pending' };
    changeExchanges((now) => (retried ? withExchange(now, pending) : [...now, pending]));
    if (isTyped) changeDraft((typed) => (typed.trim() === question ? '' : typed));

    const { result: reply, failure } = await outcomeOf(() =>
      askAssistant(api, { branchId: branch.branchId, question, history: historyOf(before) }),
    );
    // After a change of workplace a newer question may hold this ref, and a late answer must not
    // free it.
    if (askedId.current === id) askedId.current = null;
    const message = formMessage(failure) || t('ai.assistant.answer.failed');
    changeExchanges((now) =>
      withExchange(
        now,
        failure ? { id, question, state: 'failed', message } : { id, question, state: 'answered', reply },
      ),
    );
    if (failure && isTyped) {
      // A failed question goes back into the field only if that is still empty and the draft
      // belongs to the same workplace.
      changeDraft((typed, owner) => (typed === '' && owner === workplace ? question : typed));
    }
  };

  return {
    exchanges,
    isBusy: isWaiting(exchanges),
    draft,
    setDraft: (typed: string) => changeDraft(() => typed),
    ask: (question: string) => void send(question, {}),
    askDraft: () => void send(draft, { isTyped: true }),
    askAgain: (failed: Exchange) => void send(failed.question, { retried: failed }),
    clear() {
      changeExchanges(() => []);
      show(t('ai.assistant.conversation.cleared'), {
        actionLabel: t('ai.assistant.conversation.undo'),
        onAction: () =>
          changeExchanges((now, owner) =>
            now.length === 0 && owner === workplace
              ? exchanges.map((exchange) => ({ ...exchange, restored: true }))
              : now,
          ),
      });
    },
  };
}
