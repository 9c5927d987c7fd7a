import { useState } from 'react';

import { newId } from '@/api/newId';

import { useAction } from './useAction';

interface ActionOptions<Asked, Answer> {
  /** Sends the record as it was on screen when the question opened, its version included. */
  send: (asked: Asked, question: { reason: string; idempotencyKey: string }) => Promise<Answer>;
  /** Puts the answer in place, tells the list, shows the toast. The dialog is closed by then. */
  onDone: (answer: Answer, asked: Asked) => void;
  /** Loads the record again: what was refused is mostly out of date on screen. */
  onRefused?: () => void;
}

interface RecordAction<Asked> {
  /** Opens the question. */
  ask: (about: Asked) => void;
  /** Acts without one, where nothing can go wrong by it. */
  actAtOnce: (about: Asked) => void;
  /** What is asked about; undefined before the first question. */
  asked: Asked | undefined;
  /** For `ConfirmDialog`. */
  dialog: {
    visible: boolean;
    busy: boolean;
    error: Error | null;
    onConfirm: () => void;
    onDismiss: () => void;
  };
  /** For the dialog's `reason`, where one is asked for. */
  reason: { value: string; onChange: (reason: string) => void };
}

interface Question<Asked> {
  isOpen: boolean;
  about?: Asked;
  reason: string;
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
}: ActionOptions<Asked, Answer>): RecordAction<Asked> {
  const { run, busy, error, setError } = useAction();
  const [question, setQuestion] = useState<Question<Asked>>({
    isOpen: false,
    reason: '',
    idempotencyKey: '',
  });
  const change = (changes: Partial<Question<Asked>>) => setQuestion((now) => ({ ...now, ...changes }));

  const act = async (about: Asked, { reason, idempotencyKey }: Omit<Question<Asked>, 'isOpen' | 'about'>) => {
    let hasBegun = false;
    const done = await run(async () => {
      hasBegun = true;
      return { answer: await send(about, { reason: reason.trim(), idempotencyKey }) };
    });
    if (done) {
      change({ isOpen: false, reason: '' });
      onDone(done.answer, about);
    } else if (hasBegun) {
      onRefused?.();
    }
  };

  return {
    ask(about) {
      setError(null);
      change({ isOpen: true, about, idempotencyKey: newId() });
    },
    actAtOnce: (about) => void act(about, { reason: '', idempotencyKey: newId() }),
    asked: question.about,
    dialog: {
      visible: question.isOpen,
      busy,
      error,
      onConfirm: () => void act(question.about as Asked, question),
      onDismiss: () => change({ isOpen: false, reason: '' }),
    },
    reason: {
      value: question.reason,
      // Another reason is another request, and needs another key.
      onChange: (reason) => change({ reason, idempotencyKey: newId() }),
    },
  };
}
