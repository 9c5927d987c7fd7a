import { optional } from '@/format/typed';

import { fieldMessage, refuse, type ErrorCode } from './refuse';

type SubjectsWith<Code extends string, Given = ErrorCode> = Given extends `${infer Subject}.${Code}`
  ? Subject
  : never;

/** What a record is called, as every subject asks for it: given, and not too long. */
export function checkName(
  given: unknown,
  subject: SubjectsWith<'name_required'> & SubjectsWith<'name_too_long'>,
  maxLength = 200,
): string {
  const name = optional(given as string) ?? refuse(`${subject}.name_required`, { field: 'name' });
  if (name.length > maxLength) refuse(`${subject}.name_too_long`, { field: 'name', values: { maxLength } });
  return name;
}

/** The named texts of a request's body; a request without all of them is refused. */
export function requiredTexts<Name extends string>(body: unknown, ...names: Name[]): Record<Name, string> {
  const given = (body ?? {}) as Record<Name, unknown>;
  const missing = names.filter((name) => typeof given[name] !== 'string' || !given[name].trim());
  if (missing.length > 0) {
    const errors = missing.map((name) => [name, [fieldMessage('notEmpty', { propertyName: inWords(name) })]]);
    refuse('validation_failed', { errors: Object.fromEntries(errors) });
  }
  return Object.fromEntries(names.map((name) => [name, given[name]])) as Record<Name, string>;
}

/** "fullName" is read as "Full name". */
function inWords(name: string): string {
  const words = name.replace(/[A-Z]|\d+/g, (letter) => ` ${letter.toLowerCase()}`);
  return words.charAt(0).toUpperCase() + words.slice(1);
}
