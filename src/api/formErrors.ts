import { localizeError, localizeValidation } from '@/i18n/localizeError';
import { message, messageText, type MessageDescriptor } from '@/i18n/message';
import { t } from '@/i18n/translate';

import { ApiError } from './ApiError';

type Failure = Error | null | undefined;

/** The message above a form that could not be saved; null without a failure. */
export function formMessage(error: Failure): string | null {
  if (!error) return null;
  if (!(error instanceof ApiError)) return error.message;
  if (error.code === 'validation_failed') return t('common.form.fieldsNeedAttention');
  return localizeError(error.code, error.detail, error.problem.values) || error.message;
}

interface FieldNames {
  /** What the server puts before the names of the form's fields. */
  prefix?: string;
  /** Fields that hold what is typed: only their values can be told as they are. Those of an address go without saying. */
  typed?: readonly string[];
}

/** What is typed of an address. */
const ADDRESS_TEXTS = ['line1', 'line2', 'city', 'district', 'pinCode'];

/** The message under each field, by the field's path as the server names it. */
export function fieldErrors(
  error: Failure,
  { prefix = '', typed = [] }: FieldNames = {},
): Record<string, string | undefined> {
  if (!(error instanceof ApiError)) return {};
  const { code, detail, errors, problem } = error;
  const refused = Object.entries(errors).map(([path, [first]]) => [
    path.charAt(0).toLowerCase() + path.slice(1),
    localizeValidation(localizeError(code, first, first === detail ? problem.values : undefined)),
  ]);
  // Fields that a colleague has changed meanwhile; `useDraft` puts them into the error.
  const changed = Object.entries(problem.theirs ?? {}).map(([name, value]) => [
    prefix + name,
    messageText(changedByOther(value, typed.includes(name) || ADDRESS_TEXTS.includes(nameAlone(name)))),
  ]);
  return Object.fromEntries([...refused, ...changed]);
}

/** The message of a dialog as a whole; null when the messages under its `fields` say it all. */
export function dialogMessage(error: Failure, fields: readonly string[]): string | null {
  const refused = Object.entries(fieldErrors(error));
  const [elsewhere] = refused.filter(([path]) => !fields.includes(path));
  if (elsewhere) return elsewhere[1] ?? null;
  return refused.length > 0 ? null : formMessage(error);
}

type ByLine<Said> = Record<string, Record<string, Said>>;

/**
 * The server's messages about "lines[1].quantity" or "lines[1].newBatch.mrp", by the key of the line and the
 * form's name of the field. The server counts lines as they were sent, so `sent` must be those, whatever has
 * become of the form since.
 */
export function errorsByLine<Said>(
  errors: Readonly<Record<string, Said>>,
  sent: readonly { readonly key: string }[],
  fieldOf: (name: string) => string = nameAlone,
): ByLine<Said> {
  const byLine: ByLine<Said> = {};
  for (const [path, said] of Object.entries(errors)) {
    const [, at, name = ''] = /\[(\d+)\]\.(.+)$/.exec(path) ?? [];
    const line = sent[Number(at)];
    if (line) byLine[line.key] = { ...byLine[line.key], [fieldOf(name)]: said };
  }
  return byLine;
}

/**
 * The messages under lines that a colleague has changed too, by the key of the line and the name of the
 * field. `theirs` has the colleague's values as "key.name", and as "key" a line that one has removed and the other
 * changed.
 */
export function changesByLine(
  theirs: Readonly<Record<string, unknown>>,
  typed: readonly string[],
): ByLine<MessageDescriptor> {
  const byLine: ByLine<MessageDescriptor> = {};
  for (const [path, value] of Object.entries(theirs)) {
    const [key = '', name = 'line'] = path.split('.');
    const said =
      name === 'line'
        ? message(value ? 'common.form.changedSinceRemoved' : 'common.form.removedToo')
        : changedByOther(value, typed.includes(name));
    byLine[key] = { ...byLine[key], [name]: said };
  }
  return byLine;
}

function changedByOther(value: unknown, isTyped: boolean): MessageDescriptor {
  return isTyped && value
    ? message('common.form.changedTo', { value: String(value) })
    : message('common.form.changedToo');
}

function nameAlone(path: string): string {
  const name = path.slice(path.lastIndexOf('.') + 1);
  return name.charAt(0).toLowerCase() + name.slice(1);
}
