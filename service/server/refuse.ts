import { translate, type TextKey, type TextOptions } from '@/i18n/translate';

type CodesUnder<Prefix extends string, Key> = Key extends `${Prefix}.${infer Code}` ? Code : never;

export type ErrorCode = CodesUnder<'errors', TextKey>;

interface RefusalDetails {
  /** Fill the places in the code's sentence. */
  values?: TextOptions;
  /** A sentence that stands in place of the code's own. */
  detail?: string;
  /** The field of the request that is at fault. */
  field?: string;
  errors?: Record<string, string[]>;
  /** Further fields of the answer that some codes carry. */
  extra?: Record<string, unknown>;
  status?: number;
}

/** Codes that say more with their status than that the request can't be done (422). */
const STATUSES: Partial<Record<ErrorCode, number>> = {
  http_error: 400,
  validation_failed: 400,
  request_too_large: 413,
  internal_error: 500,
  duplicate: 409,
  concurrency_conflict: 409,
  'idempotency.in_progress': 409,
  'idempotency.key_reused': 409,
  'idempotency.key_invalid': 400,
  'auth.unauthenticated': 401,
  'auth.invalid_credentials': 401,
  'auth.invalid_refresh_token': 401,
  'auth.refresh_token_reused': 401,
  'auth.account_locked': 403,
  'auth.password_change_required': 403,
  'auth.permission_denied': 403,
  'auth.branch_unavailable': 403,
  'auth.branch_header_invalid': 400,
  'signup.code_too_soon': 429,
};

export class Refusal extends Error {
  readonly status: number;
  readonly problem: Record<string, unknown>;

  constructor(code: ErrorCode, { values, detail, field, errors, extra, status }: RefusalDetails = {}) {
    const sentence = detail ?? translate('en', `errors.${code}`, values);
    super(sentence);
    this.status = status ?? STATUSES[code] ?? (code.endsWith('not_found') ? 404 : 422);
    this.problem = {
      code,
      title: sentence,
      detail: sentence,
      // With these the app says the code's sentence in its user's language.
      ...(detail === undefined && { values: values ?? {} }),
      errors: errors ?? (field ? { [field]: [sentence] } : {}),
      ...extra,
    };
  }
}

/** A warning about a record or a row of a file: it is worth a look, but isn't refused. */
export function warn<Code extends ErrorCode>(
  code: Code,
  values: TextOptions,
): { code: Code; message: string } {
  return { code, message: translate('en', `errors.${code}`, values) };
}

/** Ends the request with an error: the server's sentence for this code. */
export function refuse(code: ErrorCode, details?: RefusalDetails): never {
  throw new Refusal(code, details);
}

/** Checks a part of the request; the fields at fault are then named with it: "customer.mobile". */
export function checkPart<Checked>(part: string, check: () => Checked): Checked {
  try {
    return check();
  } catch (error) {
    if (error instanceof Refusal) {
      const errors = Object.entries(error.problem.errors as Record<string, string[]>);
      error.problem.errors = Object.fromEntries(errors.map(([field, said]) => [`${part}.${field}`, said]));
    }
    throw error;
  }
}

/** The sentence about one field of a request, in English. */
export function fieldMessage(rule: CodesUnder<'errors.validation', TextKey>, values?: TextOptions): string {
  return translate('en', `errors.validation.${rule}`, values);
}

/**
 * What the caller is told of an error. Faults of our own are also written to the terminal in full. An error
 * while reading the fields of `body` counts as the request's fault.
 */
export function asRefusal(error: Error & { statusCode?: number }, body?: unknown): Refusal {
  if (error instanceof Refusal) return error;
  const { statusCode: status = 500 } = error;
  if (status === 413) return new Refusal('request_too_large');
  if (status < 500) return new Refusal('http_error', { status });
  console.error(error);
  return new Refusal(error instanceof TypeError && body ? 'http_error' : 'internal_error');
}
