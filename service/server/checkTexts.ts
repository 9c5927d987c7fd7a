import { fieldMessage, refuse } from './refuse';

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

/** Refuses a text that is longer than its field may be. */
export function checkLength(field: string, text: string | null, maxLength: number): void {
  if (!text || text.length <= maxLength) return;
  const values = { propertyName: inWords(field), maxLength };
  refuse('validation_failed', { errors: { [field]: [fieldMessage('maximumLength', values)] } });
}

/** Fields for whole files, and for what was said and read in them. */
const FILES = ['base64', 'content', 'csv', 'image', 'imageBase64', 'text'];

/**
 * As many letters as a page has. Whatever is more was pasted into the wrong field, and would be printed on every
 * paper.
 */
const LONGEST_TYPED = 2000;

/** A full count of the largest place has half as many. */
const MOST_FIELDS = 500_000;

/** Refuses a request that has more fields than any form, or one that holds more than anybody types. */
export function checkTyped(body: unknown): void {
  if (typeof body === 'string') refuse('http_error');
  const parts = [body ?? {}];
  let fields = 0;
  for (const part of parts) {
    fields += Array.isArray(part) ? part.length : Object.keys(part).length;
    if (fields > MOST_FIELDS) refuse('request_too_large');
    for (const [field, value] of Object.entries(part)) {
      if (typeof value === 'object' && value) parts.push(value);
      if (typeof value === 'string' && !FILES.includes(field)) checkLength(field, value, LONGEST_TYPED);
    }
  }
}

/**
 * A text with a blank for each control character but line breaks. Lists of old software bring them, and a receipt printer
 * obeys them: it cuts the paper or opens the drawer.
 */
export function withoutControls(text: string): string {
  return text.replace(/(?!\n)\p{Cc}/gu, ' ');
}

/** "fullName" is read as "Full name". */
function inWords(name: string): string {
  const words = name.replace(/[A-Z]|\d+/g, (letter) => ` ${letter.toLowerCase()}`);
  return words.charAt(0).toUpperCase() + words.slice(1);
}
