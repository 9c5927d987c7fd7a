/** The body of the server's error answers; some codes add fields of their own. */
export interface ProblemDetails {
  code?: string;
  title?: string;
  detail?: string;
  /** What fills the places in the text of the code; none when `detail` is another sentence. */
  values?: Record<string, unknown>;
  errors?: Record<string, string[]>;
  correlationId?: string;
  [extra: string]: unknown;
}

interface ApiErrorFields {
  status?: number;
  code?: string;
  message?: string;
  detail?: string;
  errors?: Record<string, string[]>;
  correlationId?: string | null;
  problem?: ProblemDetails;
}

/** The error of every failed call to the server; its `message` is ready to be shown. */
export class ApiError extends Error {
  override readonly name = 'ApiError';
  /** 0 when no answer arrived. */
  readonly status: number;
  readonly code: string | undefined;
  /** The server's own English text. */
  readonly detail: string;
  readonly errors: Record<string, string[]>;
  /** The id under which the server logged the failure. */
  readonly correlationId: string | null;
  readonly problem: ProblemDetails;

  constructor({ status = 0, code, message = '', detail, errors, correlationId, problem }: ApiErrorFields) {
    super(message);
    this.status = status;
    this.code = code;
    this.detail = detail ?? message;
    this.errors = errors ?? {};
    this.correlationId = correlationId ?? null;
    this.problem = problem ?? {};
  }

  /** The first message for a field, which the server may write with a capital first letter. */
  fieldError(name: string): string | undefined {
    const capitalized = name.charAt(0).toUpperCase() + name.slice(1);
    return (this.errors[name] ?? this.errors[capitalized])?.[0];
  }
}

/** Whether a colleague has changed the record since it was loaded. */
export function isOvertaken(error: unknown): boolean {
  return error instanceof ApiError && error.code === 'concurrency_conflict';
}

/** Whether a request failed because no answer came: the connection was gone, or the answer took too long. */
export function isOffline(error: unknown): boolean {
  return error instanceof ApiError && (error.code === 'network_error' || error.code === 'timeout');
}

/** What the server says while the first try of the same write still runs. */
export const STILL_RUNNING = 'idempotency.in_progress';

/** The code of a write that was done, while the server didn't say what came of it. */
const NO_RESULT = 'no_result';

/** Whether nobody knows what became of a write. The server knows: it says so to whoever asks again under its key. */
export function isUnanswered(error: unknown): boolean {
  return (
    isOffline(error) ||
    (error instanceof ApiError &&
      (error.status >= 500 || error.code === STILL_RUNNING || error.code === NO_RESULT))
  );
}

/** Whether the server tells no more of a write under its key, so that a person has to look whether it was done. */
export function isToBeLookedUp(error: unknown): error is ApiError {
  return error instanceof ApiError && (error.code === 'idempotency.key_reused' || error.code === NO_RESULT);
}

/** Whether the server has said no, so that asking the same again changes nothing. */
export function isRefusal(error: unknown): boolean {
  return error instanceof ApiError && error.status >= 400 && error.status !== 429 && !isUnanswered(error);
}

/** These refuse the person, not what is asked. */
const ABOUT_THE_PERSON = [401, 403];

/**
 * Whether a failure tells what became of a write whose first answer was lost. Somebody who may no longer ask doesn't
 * learn it: it may have been done before.
 */
export function isSettledBy(error: unknown): boolean {
  return isRefusal(error) && !ABOUT_THE_PERSON.includes((error as ApiError).status);
}
