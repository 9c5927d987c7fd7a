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
const FILES = ['audio', 'content', 'csv', 'image', 'imageBase64', 'text'];

/**
 * As many letters as a page has. Whatever is more was pasted into the wrong field, and would be printed on every
 * paper.
 */
const LONGEST_TYPED = 2000;

/** Refuses a request of which a field holds more than anybody types. */
export function checkTyped(body: unknown): void {
  for (const [field, value] of Object.entries(body ?? {})) {
    if (FILES.includes(field)) continue;
    if (typeof value === 'object') checkTyped(value);
    if (typeof value === 'string') checkLength(field, value, LONGEST_TYPED);
  }
}

/** "fullName" is read as "Full name". */
function inWords(name: string): string {
  const words = name.replace(/[A-Z]|\d+/g, (letter) => ` ${letter.toLowerCase()}`);
  return words.charAt(0).toUpperCase() + words.slice(1);
}
