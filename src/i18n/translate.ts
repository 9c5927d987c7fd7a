import { CATALOGS, type TextKey } from './catalogs';
import { DEFAULT_LANGUAGE, isLanguage, type Language } from './languages';

export type { TextKey };

/**
 * The values of a text: `count` picks the plural form, `defaultValue` stands in for a missing text, all
 * others fill "{{name}}".
 */
export interface TextOptions {
  count?: unknown;
  defaultValue?: string | null;
  [placeholder: string]: unknown;
}

export type Translate = (key: TextKey, options?: TextOptions) => string;

const PLACEHOLDER = /\{\{\s*([A-Za-z0-9_]+)\s*\}\}/g;

let currentLanguage: Language = DEFAULT_LANGUAGE;

/** The interface language of the running app, for code outside components. */
export function getLanguage(): Language {
  return currentLanguage;
}

export function setCurrentLanguage(code: unknown): void {
  currentLanguage = isLanguage(code) ? code : DEFAULT_LANGUAGE;
}

function lookup(language: string, key: string): string | undefined {
  const [namespace = '', ...path] = key.split('.');
  let node: unknown = ownValue(ownValue(CATALOGS, language), namespace);
  for (const segment of path) node = ownValue(node, segment);
  return typeof node === 'string' ? node : undefined;
}

function ownValue(node: unknown, name: string): unknown {
  const isBranch = typeof node === 'object' && node !== null && Object.hasOwn(node, name);
  return isBranch ? (node as Record<string, unknown>)[name] : undefined;
}

function textFor(language: string, key: string, count: unknown): string | undefined {
  if (typeof count !== 'number') return lookup(language, key);
  return (
    lookup(language, `${key}_${pluralCategory(language, count)}`) ??
    lookup(language, `${key}_other`) ??
    lookup(language, key)
  );
}

/** The text of a key in one language, else in English, else `defaultValue`, else the key itself. */
export function translate(language: string, key: TextKey, options?: TextOptions): string {
  const text =
    textFor(language, key, options?.count) ??
    textFor(DEFAULT_LANGUAGE, key, options?.count) ??
    options?.defaultValue ??
    key;
  if (!options) return text;
  return text.replace(PLACEHOLDER, (written, name: string) => {
    const value = ownValue(options, name);
    return value === undefined || value === null ? written : String(value);
  });
}

/** Looks a text up in the interface language in force right now; components use `useT`. */
export const t: Translate = (key, options) => translate(currentLanguage, key, options);

/** Whether a language has a text of its own for the key, without falling back to English. */
export function hasKey(language: string, key: string): boolean {
  return lookup(language, key) !== undefined || lookup(language, `${key}_other`) !== undefined;
}

/** The plural form for a count. Hindi uses "one" for everything up to 1, English only for 1 itself. */
export function pluralCategory(language: string, count: number): 'one' | 'other' {
  const size = Math.abs(count);
  const isOne = size === 1 || (language === 'hi' && Math.trunc(size) === 0);
  return isOne ? 'one' : 'other';
}
