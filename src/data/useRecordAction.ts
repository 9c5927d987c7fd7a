import { useState } from 'react';

import { formMessage } from '@/api/formErrors';
import { newId } from '@/api/newId';

import { useAction } from './useAction';

interface ActionOptions<Asked, Answer> {
  /** Sends the record as it was on screen when the question opened, its version included. */
  send: (asked: Asked, question: { reason: string; idempotencyKey: string }) => Promise<Answer>;
  /** Puts the answer in place, tells the list, shows the toast. The dialog is closed by then. */
  onDone: (answer: Answer, asked: Asked) => void;
  /** Loads the record again: what was refused is mostly out of date on screen. */
  onRefused?: () => void;
  /** What to say when the reason is missing; without it none is asked for. */
  reasonMissing?: string;
}

interface RecordAction<Asked> {
  /** Opens the question. */
  ask: (about: Asked) => void;
  /** What is asked about; undefined before the first question. */
  asked: Asked | undefined;
  /** For `ConfirmDialog`. */
  dialog: {
    visible: boolean;
    busy: boolean;
    error: string | null;
    reason: { value: string; error: string | null; onChange: (reason: string) => void } | undefined;
    onConfirm: () => void;
    onDismiss: () => void;
  };
}

interface Question<Asked> {
  isOpen: boolean;
  about?: Asked;
  reason: string;
  isReasonMissing: boolean;
  idempotencyKey: string;
}

/**
 * Acts on a record after a question: approve, post, receive, cancel, block, activate. The dialog stays open with
 * progress and refusal until the server has done it.
 */
export function useRecordAction<Asked, Answer>({
  send,
  onDone,
  onRefused,
  reasonMissing,
}: ActionOptions<Asked, Answer>): RecordAction<Asked> {
  const { run, busy, error, setError } = useAction();
  const [question, setQuestion] = useState<Question<Asked>>({
    isOpen: false,
    reason: '',
    isReasonMissing: false,
    idempotencyKey: '',
  });
  const change = (changes: Partial<Question<Asked>>) => setQuestion((now) => ({ ...now, ...changes }));

  const confirm = async () => {
    const { about, idempotencyKey } = question;
    const reason = question.reason.trim();
    if (reasonMissing && !reason) {
      change({ isReasonMissing: true });
      return;
    }
    let hasBegun = false;
    const done = await run(async () => {
      hasBegun = true;
      return { answer: await send(about as Asked, { reason, idempotencyKey }) };
    });
    if (done) {
      change({ isOpen: false, reason: '' });
      onDone(done.answer, about as Asked);
    } else if (hasBegun) {
      onRefused?.();
    }
  };

  return {
    ask(about) {
      setError(null);
      change({ isOpen: true, about, isReasonMissing: false, idempotencyKey: newId() });
    },
    asked: question.about,
    dialog: {
      visible: question.isOpen,
      busy,
      error: formMessage(error),
      reason:
        reasonMissing === undefined
          ? undefined
          : {
              value: question.reason,
              error: question.isReasonMissing ? reasonMissing : null,
              // Another reason is another request, and needs another key.
              onChange: (reason) => change({ reason, isReasonMissing: false, idempotencyKey: newId() }),
            },
      onConfirm: () => void confirm(),
      onDismiss: () => change({ isOpen: false, reason: '' }),
    },
  };
}
