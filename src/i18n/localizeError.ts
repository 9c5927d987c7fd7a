import { CATALOGS } from './catalogs';
import { serverSentences, type ErrorCode } from './serverSentences';
import { localizeWords } from './serverWords';
import { getLanguage, hasKey, t, translate, type TextOptions } from './translate';

const SLOT_OR_SIGN = /\{\{(\w+)(?::(\w+))?\}\}|[.*+?^${}()|[\]\\]/g;

/** What can stand in a slot of a server sentence; only `rest` may be empty. */
const SLOT_KINDS: Record<string, string> = {
  any: '[\\s\\S]+?',
  text: '.+',
  word: '\\S+',
  number: '\\d+',
  amount: '[\\d,]+(?:\\.\\d+)?',
  percentage: '[\\d.]+',
  quantity: '[\\d.,]+',
  rest: '[\\s\\S]*',
};

/** Codes that say nothing by themselves. */
const COMMON_CODES = ['validation_failed', 'duplicate'];

const patterns = new Map<ErrorCode, RegExp[]>();
let knownSentences: ReturnType<typeof serverSentences> | undefined;
let validationCodes: ErrorCode[] | undefined;

/**
 * Says a failure in the interface language: the text of its code, filled with the `values` that the server sent
 * with it. From a server that sends none they are read out of `detail`, its English sentence; a sentence that we
 * don't know then stays as it is.
 */
export function localizeError<Detail extends string | undefined>(
  code: string | undefined,
  detail: Detail,
  values?: TextOptions,
): string | Detail {
  if (getLanguage() === 'en' || !isErrorCode(code)) return detail;
  if (values) {
    const said = say(code, values);
    if (!said.includes('{{')) return said;
  }
  const sentence = detail ?? '';
  if (code === 'stock.insufficient') return translateShortage(sentence) ?? detail;

  const wording = translateAs(code, sentence);
  if (wording === undefined) return detail;
  const isOneOfSeveral = patternsOf(code).length > 1;
  return (isOneOfSeveral && translateValidation(sentence)) || wording;
}

/** The server's message for one field in the interface language; unknown ones stay as they are. */
export function localizeValidation<Text extends string | undefined>(text: Text): string | Text {
  if (getLanguage() === 'en' || !text) return text;
  return translateValidation(text) ?? text;
}

function say(code: ErrorCode, values: TextOptions): string {
  return t(`errors.${code}`, localizeWords(values));
}

/**
 * A key that two failures share when they are the same fault in different places, whatever names and numbers
 * their sentences hold.
 */
export function sentenceOf(code: string | undefined, message: string): string {
  if (code && !COMMON_CODES.includes(code)) return code;
  validationCodes ??= sortedValidationCodes();
  const isSaidBy = (known: ErrorCode) => patternsOf(known).some((pattern) => pattern.test(message));
  return validationCodes.find(isSaidBy) ?? message;
}

function isErrorCode(code: string | undefined): code is ErrorCode {
  return Boolean(code) && hasKey(getLanguage(), `errors.${code}`);
}

/** The text of a code with the sentence's values, if the sentence is one of that code. */
function translateAs(code: ErrorCode, sentence: string): string | undefined {
  for (const pattern of patternsOf(code)) {
    const match = pattern.exec(sentence);
    if (match) return say(code, { ...match.groups });
  }
  return undefined;
}

/** Each line of a shortage names one product; the lines are translated together or not at all. */
function translateShortage(sentence: string): string | undefined {
  const lines = sentence.split('\n').map(translateShortageLine);
  return lines.includes(undefined) ? undefined : lines.join('\n');
}

function translateShortageLine(line: string): string | undefined {
  return translateAs('stock.insufficient_line', line) ?? translateAs('stock.insufficient_sellable', line);
}

function translateValidation(text: string): string | undefined {
  validationCodes ??= sortedValidationCodes();
  for (const code of validationCodes) {
    const wording = translateAs(code, text);
    if (wording !== undefined) return wording;
  }
  return undefined;
}

function sortedValidationCodes(): ErrorCode[] {
  return Object.keys(CATALOGS.en.errors.validation)
    .map((key) => `validation.${key}`)
    .filter(isErrorCode)
    .sort((a, b) => slotCount(a) - slotCount(b));
}

function slotCount(code: ErrorCode): number {
  return translate('en', `errors.${code}`).split('{{').length;
}

function patternsOf(code: ErrorCode): RegExp[] {
  const known = patterns.get(code);
  if (known) return known;
  knownSentences ??= serverSentences();
  const sentences = knownSentences[code] ?? [translate('en', `errors.${code}`)];
  const compiled = sentences.map(compile);
  patterns.set(code, compiled);
  return compiled;
}

function compile(sentence: string): RegExp {
  const pattern = sentence.replace(SLOT_OR_SIGN, (found, name?: string, kind = 'any') =>
    name ? `(?<${name}>${SLOT_KINDS[kind]})` : `\\${found}`,
  );
  return new RegExp(`^${pattern}$`);
}
