import { useEffect, useEffectEvent, useState } from 'react';

import { ApiError, isRefusal, isUnanswered } from '@/api/ApiError';
import { fieldErrors } from '@/api/formErrors';
import { t } from '@/i18n/translate';
import { newId } from '@/platform/newId';

import { saysTheSame } from './keepUnchanged';
import { outcomeOf } from './outcomeOf';
import { useAction } from './useAction';

interface ActionOptions<Asked, Answer> {
  /**
   * Sends the record as it was on screen when the question opened, its version included. The key belongs to this opening:
   * the same action on a later day is another one.
   */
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
   * What the server would have answered, if the record as it is loaded now shows that this has been done. After a lost
   * answer the server is then asked once more who has done it.
   */
  outcome?: (asked: Asked) => Answer | false | undefined;
  /** It only counts that it is done: whoever was faster has done it for everybody, as with a switch. */
  byWhomever?: boolean;
  /** The typed reason is still there when the question is opened again: it is always about the same record. */
  keepsReason?: boolean;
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

interface Question<Asked, Answer> {
  isOpen: boolean;
  about?: Asked;
  /** Sends the very same once more, as long as no answer has come to it, also when the question was closed since. */
  sendAgain?: () => Promise<Answer>;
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
  byWhomever = false,
  keepsReason = false,
}: ActionOptions<Asked, Answer>): RecordAction<Asked> {
  const { run, busy, error, setError } = useAction();
  const [question, setQuestion] = useState<Question<Asked, Answer>>({
    isOpen: false,
    reason: '',
    idempotencyKey: '',
    isRefused: false,
  });
  const change = (changes: Partial<Question<Asked, Answer>>) =>
    setQuestion((now) => ({ ...now, ...changes }));

  const act = async (
    about: Asked,
    { reason, idempotencyKey }: Pick<Question<Asked, Answer>, 'reason' | 'idempotencyKey'>,
  ) => {
    const done = await run(async () => {
      change({ about, isRefused: false });
      const now = latest ? await latest(about) : about;
      if (!saysTheSame(now, about)) {
        change({ about: now });
        throw new Error(t('common.form.changedBeforeDone'));
      }
      const sendAgain = () => send(about, { reason: reason.trim(), idempotencyKey });
      const { result, failure } = await outcomeOf(async () => ({ answer: await sendAgain() }));
      if (!failure) return result;
      if (isUnanswered(failure)) change({ sendAgain });
      await waitFor(onRefused?.());
      const { result: newest = about } = await outcomeOf(async () => waitFor(latest?.(about)));
      change({ about: newest, isRefused: isFinal(failure) && saysTheSame(newest, about) });
      throw failure;
    });
    if (done) finish(done.answer, about);
  };
  const finish = (answer: Answer, about: Asked) => {
    change({ isOpen: false, reason: '', sendAgain: undefined });
    onDone(answer, about);
  };

  const shown = error && question.about !== undefined && outcome?.(question.about);
  const isDone = Boolean(shown && (byWhomever || question.sendAgain));
  const isDoneByOther = Boolean(shown) && !isDone;
  /** What the server says is more exact. */
  const saysItself = error instanceof ApiError || !isDoneByOther;
  /** The record doesn't tell who has done it. The server does; while it is silent, the record counts. */
  const findOut = useEffectEvent(async () => {
    const { about, sendAgain } = question;
    const done = await run(async () => {
      if (byWhomever || !sendAgain) return { answer: shown as Answer };
      const { result, failure } = await outcomeOf(async () => ({ answer: await sendAgain() }));
      if (!failure) return result;
      if (isUnanswered(failure)) return { answer: shown as Answer };
      change({ sendAgain: undefined, isRefused: isFinal(failure) });
      throw failure;
    });
    if (done) finish(done.answer, about as Asked);
  });
  useEffect(() => {
    if (isDone) void findOut();
  }, [isDone]);

  return {
    ask(about) {
      setError(null);
      const isSame = saysTheSame(about, question.about);
      change({
        isOpen: true,
        about,
        sendAgain: isSame ? question.sendAgain : undefined,
        idempotencyKey: newId(),
      });
    },
    actAtOnce: (about) => void act(about, { reason: '', idempotencyKey: newId() }),
    asked: question.about,
    dialog: {
      visible: question.isOpen,
      busy,
      error: isDone ? null : saysItself ? error : new Error(t('common.form.doneByOther')),
      isRefused: isDoneByOther || (error !== null && question.isRefused),
      onConfirm: () => void act(question.about as Asked, question),
      onDismiss: () => change({ isOpen: false, ...(!keepsReason && { reason: '' }) }),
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

/** Waits for what is loaded anew, but no longer than a failure may wait. */
function waitFor<Loaded>(loading: Promise<Loaded> | Loaded): Promise<Loaded | undefined> {
  let timer: ReturnType<typeof setTimeout>;
  const tooLong = new Promise<undefined>((resolve) => {
    timer = setTimeout(() => resolve(undefined), LOOK_AGAIN_MS);
  });
  return Promise.race([loading, tooLong]).finally(() => clearTimeout(timer));
}
