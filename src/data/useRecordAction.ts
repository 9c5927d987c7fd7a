import { useEffect, useEffectEvent, useState } from 'react';

import { isRefusal } from '@/api/ApiError';
import { fieldErrors } from '@/api/formErrors';
import { t } from '@/i18n/translate';
import { newId } from '@/platform/newId';

import { saysTheSame } from './keepUnchanged';
import { outcomeOf } from './outcomeOf';
import { useAction } from './useAction';

interface ActionOptions<Asked, Answer> {
  /** Sends the record as it was on screen when the question opened, its version included. */
  send: (asked: Asked, question: { reason: string; idempotencyKey: string }) => Promise<Answer>;
  /**
   * Loads and shows what was asked about as it is by now, for requests that name no version. Where a colleague has
   * changed it meanwhile, nothing is done: the question then stands about the newer record.
   */
  latest?: (asked: Asked) => Promise<Asked>;
  /** Puts the answer in place, tells the list, shows the toast. The dialog is closed by then. */
  onDone: (answer: Answer, asked: Asked) => void;
  /** Loads the record again: what was refused is mostly out of date on screen. */
  onRefused?: () => unknown;
  /**
   * What the server would have answered, if the record as it is loaded now shows that this has been done. So an action
   * whose answer was lost has succeeded as soon as its outcome is on screen.
   */
  outcome?: (asked: Asked) => Answer | false | undefined;
}

interface RecordAction<Asked> {
  /** Opens the question. */
  ask: (about: Asked) => void;
  /** Acts without a question, where nothing can go wrong by it. */
  actAtOnce: (about: Asked) => void;
  /** What is asked about; undefined before the first question. */
  asked: Asked | undefined;
  /** For `ConfirmDialog`. */
  dialog: {
    visible: boolean;
    busy: boolean;
    error: Error | null;
    /** The server has said no, and would say it again to the same question. */
    isRefused: boolean;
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
  /** The server has said no to the question as it stands. */
  isRefused: boolean;
}

/** How long a failure waits for the record, which may show that all went well. */
const LOOK_AGAIN_MS = 3000;

/**
 * Acts on a record after a question: approve, post, receive, cancel, block, activate. The dialog stays open with
 * progress and refusal until the server has done it.
 */
export function useRecordAction<Asked, Answer>({
  send,
  latest,
  onDone,
  onRefused,
  outcome,
}: ActionOptions<Asked, Answer>): RecordAction<Asked> {
  const { run, busy, error, setError } = useAction();
  const [question, setQuestion] = useState<Question<Asked>>({
    isOpen: false,
    reason: '',
    idempotencyKey: '',
    isRefused: false,
  });
  const change = (changes: Partial<Question<Asked>>) => setQuestion((now) => ({ ...now, ...changes }));

  const act = async (
    about: Asked,
    { reason, idempotencyKey }: Pick<Question<Asked>, 'reason' | 'idempotencyKey'>,
  ) => {
    const done = await run(async () => {
      change({ about, isRefused: false });
      const now = latest ? await latest(about) : about;
      if (!saysTheSame(now, about)) {
        change({ about: now });
        throw new Error(t('common.form.changedBeforeDone'));
      }
      const { result, failure } = await outcomeOf(async () => ({
        answer: await send(about, { reason: reason.trim(), idempotencyKey }),
      }));
      if (!failure) return result;
      await Promise.race([onRefused?.(), pause(LOOK_AGAIN_MS)]);
      const { result: newest = about } = await outcomeOf(async () =>
        Promise.race([latest?.(about), pause(LOOK_AGAIN_MS)]),
      );
      change({ about: newest, isRefused: isFinal(failure) && saysTheSame(newest, about) });
      throw failure;
    });
    if (done) finish(done.answer, about);
  };
  const finish = (answer: Answer, about: Asked) => {
    change({ isOpen: false, reason: '' });
    onDone(answer, about);
  };

  const shown = error && question.about !== undefined && outcome?.(question.about);
  const isDone = Boolean(shown);
  const finishUnanswered = useEffectEvent(() => {
    setError(null);
    if (shown) finish(shown, question.about as Asked);
  });
  useEffect(() => {
    if (isDone) finishUnanswered();
  }, [isDone]);

  return {
    ask(about) {
      setError(null);
      change({ isOpen: true, about, idempotencyKey: newId() });
    },
    actAtOnce: (about) => void act(about, { reason: '', idempotencyKey: newId() }),
    asked: question.about,
    dialog: {
      visible: question.isOpen && !isDone,
      busy,
      error: isDone ? null : error,
      isRefused: error !== null && question.isRefused,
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

/** Whether the server has refused the action itself, and not how it was explained. */
function isFinal(failure: Error): boolean {
  return isRefusal(failure) && Object.keys(fieldErrors(failure)).length === 0;
}

function pause(ms: number): Promise<undefined> {
  return new Promise((resolve) => setTimeout(() => resolve(undefined), ms));
}
