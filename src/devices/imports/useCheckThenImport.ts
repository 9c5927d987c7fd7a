import { useRef, useState } from 'react';

import { saysTheSame } from '@/data/keepUnchanged';
import { useAction } from '@/data/useAction';
import type { Message } from '@/i18n/message';
import { newId } from '@/platform/newId';

import type { ColumnMapping } from './columnMapping';
import type { PickedTable } from './useCsvImport';

/** A check saves nothing; an import is sent under a key, its own or one that the client gives it. */
export type ImportStep =
  { dryRun: true; idempotencyKey?: undefined } | { dryRun: false; idempotencyKey?: string };

interface ImportOptions<Request, Answer> {
  file: PickedTable | null;
  mapping: ColumnMapping;
  /** All that decides what the server does with the file. */
  request: Request;
  /** What still has to be chosen or typed; nothing is sent until then. */
  findMissing: () => Message;
  send: (request: Request, step: ImportStep) => Promise<Answer>;
  /** Whether an import whose answer was lost has arrived all the same. */
  hasArrived?: (request: Request) => Promise<boolean>;
}

/** Something said about a picked file; another file has nothing to do with it. */
interface About<Said> {
  file: PickedTable | null;
  said: Said;
}

interface AnswerTo<Request, Answer> extends About<Answer> {
  mapping: ColumnMapping;
  request: Request;
}

/** What the server finds wrong stays on screen while the user answers it, row by row. */
interface Questions {
  errors?: readonly unknown[];
}

export interface CheckThenImport<Answer, Request = object> {
  /** What the server last said, as long as it is about exactly what is on screen. */
  answer: Answer | null;
  missing: Message;
  error: Error | null;
  running: 'check' | 'import' | null;
  /**
   * Both give the answer; undefined when something was missing, failed or still running. The `changes` are those that
   * come with the press and aren't on screen yet.
   */
  check: (changes?: Partial<Request>) => Promise<Answer | undefined>;
  runImport: () => Promise<Answer | undefined>;
  /** Something has changed on the server that the answer doesn't know of. */
  forget: () => void;
}

/**
 * Lets the server check a file without saving anything, and import it afterwards. An import whose answer was lost
 * goes out again under its key, so that the server gives that answer now and imports nothing twice.
 */
export function useCheckThenImport<Request extends { csv: string }, Answer extends Questions>({
  file,
  mapping,
  request,
  findMissing,
  send,
  hasArrived,
}: ImportOptions<Request, Answer>): CheckThenImport<Answer, Request> {
  const { run, busy, error } = useAction();
  const [step, setStep] = useState<'check' | 'import'>('check');
  const [missing, setMissing] = useState<About<Message> | null>(null);
  const [last, setLast] = useState<AnswerTo<Request, Answer> | null>(null);
  const unanswered = useRef<{ request: Request; idempotencyKey: string } | null>(null);

  const isUnanswered = () => unanswered.current !== null && saysTheSame(unanswered.current.request, request);

  const sendImport = async () => {
    const idempotencyKey = (isUnanswered() && unanswered.current?.idempotencyKey) || newId();
    unanswered.current = { request, idempotencyKey };
    const answer = await send(request, { dryRun: false, idempotencyKey });
    unanswered.current = null;
    return answer;
  };

  /** What is imported already can't be checked any more; sent again, it only gets its answer. */
  const sendCheck = async (asked: Request) =>
    isUnanswered() && (await hasArrived?.(asked)) ? sendImport() : send(asked, { dryRun: true });

  const take = async (next: 'check' | 'import', asked = request) => {
    const message = findMissing();
    setMissing({ file, said: message });
    if (message) return undefined;
    const said = await run(() => {
      setStep(next);
      return next === 'check' ? sendCheck(asked) : sendImport();
    });
    if (said) setLast({ file, mapping, request: asked, said });
    return said;
  };

  function isCurrent(about: AnswerTo<Request, Answer>): boolean {
    if (about.file !== file) return false;
    const isAsked = Boolean(about.said.errors?.length) && about.mapping === mapping;
    return saysTheSame(isAsked ? { ...about.request, csv: request.csv } : about.request, request);
  }

  return {
    answer: last && isCurrent(last) ? last.said : null,
    missing: missing?.file === file ? missing.said : null,
    error,
    running: busy ? step : null,
    check: (changes) => take('check', { ...request, ...changes }),
    runImport: () => take('import'),
    forget: () => setLast(null),
  };
}
