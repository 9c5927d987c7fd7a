import { optional } from '@/format/typed';

import { refuse, type ErrorCode } from './refuse';

type SubjectsWith<Code extends string, Given = ErrorCode> = Given extends `${infer Subject}.${Code}`
  ? Subject
  : never;

/** The name that a request gives to a record; refused when it is missing or too long. */
export function checkName(
  given: unknown,
  subject: SubjectsWith<'name_required'> & SubjectsWith<'name_too_long'>,
  maxLength = 200,
): string {
  const name = optional(given as string) ?? refuse(`${subject}.name_required`, { field: 'name' });
  if (name.length > maxLength) refuse(`${subject}.name_too_long`, { field: 'name', values: { maxLength } });
  return name;
}
