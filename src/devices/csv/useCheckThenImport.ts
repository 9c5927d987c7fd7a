import { useRef, useState } from 'react';

import { newId } from '@/api/newId';
import { saysTheSame } from '@/data/keepUnchanged';
import { useAction } from '@/data/useAction';
import type { Message } from '@/i18n/message';

import type { PickedTable } from './pickTable';

/** A check saves nothing; an import is sent under a key. */
export type ImportStep =
  { dryRun: true; idempotencyKey?: undefined } | { dryRun: false; idempotencyKey: string };

interface ImportOptions<Request, Answer> {
  file: PickedTable | null;
  /** All that decides what the server does with the file. */
  request: Request;
  /** What still has to be chosen or typed; nothing is sent until then. */
  findMissing: () => Message;
  send: (request: Request, step: ImportStep) => Promise<Answer>;
}

/** Something said about a picked file; another file has nothing to do with it. */
interface About<Said> {
  file: PickedTable | null;
  said: Said;
}

export interface CheckThenImport<Answer> {
  /** What the server last said, as long as it is about exactly what is on screen. */
  answer: Answer | null;
  missing: Message;
  error: Error | null;
  running: 'check' | 'import' | null;
  /** Both give the answer; undefined when something was missing, failed or still running. */
  check: () => Promise<Answer | undefined>;
  runImport: () => Promise<Answer | undefined>;
  /** Something has changed on the server that the answer doesn't know of. */
  forget: () => void;
}

/**
 * Lets the server check a file without saving anything, and import it afterwards. An import whose answer was lost
 * goes out again under its key, so that the server gives that answer now and imports nothing twice.
 */
export function useCheckThenImport<Request extends object, Answer>({
  file,
  request,
  findMissing,
  send,
}: ImportOptions<Request, Answer>): CheckThenImport<Answer> {
  const { run, busy, error } = useAction();
  const [step, setStep] = useState<'check' | 'import'>('check');
  const [missing, setMissing] = useState<About<Message> | null>(null);
  const [last, setLast] = useState<(About<Answer> & { request: Request }) | null>(null);
  const unanswered = useRef<{ request: Request; idempotencyKey: string } | null>(null);

  const sendImport = async () => {
    const earlier = unanswered.current;
    const isRepeated = earlier !== null && saysTheSame(earlier.request, request);
    const idempotencyKey = isRepeated ? earlier.idempotencyKey : newId();
    unanswered.current = { request, idempotencyKey };
    const answer = await send(request, { dryRun: false, idempotencyKey });
    unanswered.current = null;
    return answer;
  };

  const take = async (next: 'check' | 'import') => {
    const message = findMissing();
    setMissing({ file, said: message });
    if (message) return undefined;
    const said = await run(() => {
      setStep(next);
      return next === 'check' ? send(request, { dryRun: true }) : sendImport();
    });
    if (said) setLast({ file, request, said });
    return said;
  };

  return {
    answer: last && last.file === file && saysTheSame(last.request, request) ? last.said : null,
    missing: missing?.file === file ? missing.said : null,
    error,
    running: busy ? step : null,
    check: () => take('check'),
    runImport: () => take('import'),
    forget: () => setLast(null),
  };
}
