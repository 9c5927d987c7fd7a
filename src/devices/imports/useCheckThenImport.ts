import { useRef, useState } from 'react';

import { withoutNulls } from '@/api/withoutNulls';
import { saysTheSame } from '@/data/keepUnchanged';
import { useAction } from '@/data/useAction';
import type { Message } from '@/i18n/message';

import type { ColumnMapping } from './columnMapping';
import type { PickedTable } from './useCsvImport';

interface ImportOptions<Request, Answer> {
  file: PickedTable | null;
  mapping: ColumnMapping;
  /** All that decides what the server does with the file. */
  request: Request;
  /** The first thing that still has to be chosen or typed; nothing is sent until then. */
  missingIn: (request: Request) => Message;
  send: (request: Request, step: { dryRun: boolean }) => Promise<Answer>;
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
 * Lets the server check a file without saving anything, and import it afterwards. An import without an answer can be
 * sent again: the client sends the same request under the same key, so that nothing is imported twice.
 */
export function useCheckThenImport<Request extends { csv: string }, Answer extends Questions>({
  file,
  mapping,
  request,
  missingIn,
  send,
  hasArrived,
}: ImportOptions<Request, Answer>): CheckThenImport<Answer, Request> {
  const { run, busy, error } = useAction();
  const [step, setStep] = useState<'check' | 'import'>('check');
  const [missing, setMissing] = useState<About<Message> | null>(null);
  const [last, setLast] = useState<AnswerTo<Request, Answer> | null>(null);
  const unanswered = useRef<Request>(null);

  const sendImport = async () => {
    unanswered.current = request;
    const answer = await send(request, { dryRun: false });
    unanswered.current = null;
    return answer;
  };

  /** What is imported already can't be checked any more; sent again, it only gets its answer. */
  const sendCheck = async (asked: Request) => {
    const mayBeThere = unanswered.current !== null && saysTheSame(unanswered.current, request);
    return mayBeThere && (await hasArrived?.(asked)) ? sendImport() : send(asked, { dryRun: true });
  };

  const take = async (next: 'check' | 'import', asked = request) => {
    const message = missingIn(asked);
    setMissing({ file, said: message });
    if (message) return undefined;
    const said = await run(async () => {
      setStep(next);
      return withoutNulls(await (next === 'check' ? sendCheck(asked) : sendImport()));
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
