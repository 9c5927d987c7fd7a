import { asciiDigits } from '@/format/typed';

import { bareWord, isDigits, isWord, numberValue, spokenKey, unitOf, type UnitKey } from './orderWords';

/** One medicine of a spoken order. */
export interface ParsedOrderItem {
  /** What was said. */
  text: string;
  /** What to look for in the catalogue; empty when no name was said. */
  term: string;
  quantity: number | null;
  unit: UnitKey | null;
  /** "500 mg", or "650" when it was said without a unit. */
  strength: string | null;
}

const AND_A_HALF = /(^|\s)(\S+)\s+(?:and\s+a\s+half|aur\s+aadha|और\s+आधा|आणि\s+अर्धा)(?=\s|$)/gi;
/** "Give me" in Hindi; its "do" is not the number two. */
const GIVE_ME = /(^|\s)(?:de\s+do|dedo|de\s+dijiye|दे\s+दो|दे\s+दीजिए|दे\s+दीजिये|दे)(?=\s|$)/gi;
const GLUED_UNIT =
  /(\d)(mg|mcg|ml|gm?|iu|x|strips?|tabs?|tablets?|caps?|capsules?|bottles?|goli|tubes?|pcs?)(?=\s|$|[,.;])/gi;
const GLUED_TIMES = /(^|\s)[x×](?=\d)/gi;
const BETWEEN_ITEMS = /[\n&+,;،।॥]/;

/** The medicines of a spoken order in English, Hindi or Marathi, in Latin letters or Devanagari. */
export function parseOrder(text: string | null | undefined): ParsedOrderItem[] {
  const order = asciiDigits((text ?? '').normalize('NFC'))
    .replace(AND_A_HALF, (said, start: string, word: string) => {
      const number = numberValue(word);
      return number === null ? said : `${start}${number + 0.5}`;
    })
    .replace(GIVE_ME, '$1')
    .replace(GLUED_UNIT, '$1 $2')
    .replace(GLUED_TIMES, '$1x ');

  const items = order.split(BETWEEN_ITEMS).flatMap(splitAtJoiningWords).map(parseItem);
  return withNames(items.filter(({ term, quantity, unit }) => term || quantity !== null || unit));
}

function splitAtJoiningWords(part: string): string[][] {
  const items: string[][] = [[]];
  for (const word of part.split(/\s+/).filter(Boolean)) {
    if (isWord('joining', word)) items.push([]);
    else items.at(-1)?.push(word);
  }
  return items;
}

/** An amount that was said for itself belongs to the medicine before it, or else to the one after it. */
function withNames(items: ParsedOrderItem[]): ParsedOrderItem[] {
  const named: ParsedOrderItem[] = [];
  const coming = [...items];
  for (let item = coming.shift(); item; item = coming.shift()) {
    const last = named.at(-1);
    const [next] = coming;
    const { text, quantity, unit } = item;
    if (!item.term && last?.quantity === null) {
      named.splice(-1, 1, { ...last, text: `${last.text} ${text}`, quantity, unit: unit ?? last.unit });
    } else if (!item.term && next?.term && next.quantity === null) {
      coming.splice(0, 1, { ...next, text: `${text} ${next.text}`, quantity, unit: next.unit ?? unit });
    } else {
      named.push(item);
    }
  }
  return named;
}

interface Token {
  word: string;
  /** Said for the quantity, its unit or the unit of the strength, so no part of the name. */
  isTaken: boolean;
  hasStrengthUnit: boolean;
}

interface Count {
  quantity: number;
  unit: UnitKey;
  tokens: Token[];
}

/** Nobody buys so many packs over the counter: the number of "paracetamol 650" is its strength. */
const LEAST_BARE_STRENGTH = 100;

/** Tells apart what the words of one item say: which medicine, how strong and how much of it. */
function parseItem(words: string[]): ParsedOrderItem {
  const tokens = words
    .map((word) => ({ word: bareWord(word), isTaken: false, hasStrengthUnit: false }))
    .filter(({ word }) => word !== '');

  const count = takeCount(tokens);
  const strength = takeStrengthUnits(tokens);
  const quantity = count?.quantity ?? takeNumber(tokens);
  const unit = count?.unit ?? takeLastUnit(tokens, quantity !== null);
  const name = nameOf(tokens).map(({ word }) => word);

  return {
    text: words.join(' '),
    term: name.join(' '),
    quantity,
    unit,
    strength: strength ?? name.slice(1).find(isDigits) ?? null,
  };
}

/** "2 strips", "half a strip", "a strip". */
function takeCount(tokens: Token[]): Count | null {
  const counts = tokens.map((_, at) => countAt(tokens, at));
  const count = counts.find(
    (found, at) => found && !isStrength(found, tokens.slice(0, at), counts.slice(at + 1)),
  );
  for (const token of count?.tokens ?? []) token.isTaken = true;
  return count ?? null;
}

function countAt(tokens: Token[], at: number): Count | null {
  const [first, second, third] = tokens.slice(at);
  if (!first || !second) return null;
  const startsWithArticle = at === 0 && isWord('article', first.word);
  const quantity = startsWithArticle ? 1 : numberValue(first.word);
  const hasArticle = !startsWithArticle && isWord('article', second.word) && third && unitOf(third.word);
  const counted = hasArticle ? [first, second, third] : [first, second];
  const unit = unitOf((hasArticle ? third : second).word);
  return quantity !== null && unit ? { quantity, unit, tokens: counted } : null;
}

/** The 650 of "paracetamol 650 tablet" and the 10 of "cetirizine 10 tablet 2 strips" belong to the name. */
function isStrength({ unit, tokens: [number] }: Count, before: Token[], later: (Count | null)[]): boolean {
  const previous = nameOf(before).at(-1)?.word;
  const followsName = previous && numberValue(previous) === null && !isWord('strengthUnit', previous);
  if (!number || !isDigits(number.word) || !followsName) return false;
  const isInNames = unit === 'tablet' || unit === 'capsule';
  return (isInNames && later.some(Boolean)) || ((isInNames || unit === 'strip') && isTooMany(number));
}

/** "500 mg": the number stays in the name, its unit doesn't. */
function takeStrengthUnits(tokens: Token[]): string | null {
  const strengths = neighbours(tokens).filter(
    ([number, unit]) => !number.isTaken && isDigits(number.word) && isWord('strengthUnit', unit.word),
  );
  for (const [number, unit] of strengths) {
    number.hasStrengthUnit = true;
    unit.isTaken = true;
  }
  return strengths[0]?.map(({ word }) => spokenKey(word)).join(' ') ?? null;
}

/** A number that was said without a unit: "x 2", "2 x", "do", "cetirizine 2". */
function takeNumber(tokens: Token[]): number | null {
  const open = neighbours(tokens).filter((pair) => pair.every(({ isTaken }) => !isTaken));
  const isNumber = ({ word }: Token) => numberValue(word) !== null;
  const pair =
    open.find(([sign, number]) => isWord('times', sign.word) && isNumber(number)) ??
    open.find(([number, sign]) => isNumber(number) && isWord('timesAfter', sign.word));
  const spoken = tokens.find((token) => !token.isTaken && !isDigits(token.word) && isNumber(token));
  const taken = pair ?? [spoken ?? bareNumber(tokens)].filter((token) => token !== undefined);

  for (const token of taken) token.isTaken = true;
  return numberValue(taken.find(isNumber)?.word ?? '');
}

/** Digits at either end of the name, unless they are more likely the strength. */
function bareNumber(tokens: Token[]): Token | undefined {
  const name = nameOf(tokens);
  const numbers = name.filter(({ word }) => isDigits(word));
  const canCount = (token: Token | undefined): token is Token =>
    token !== undefined && numbers.includes(token) && !isStrengthLike(token, tokens);

  const [first] = name;
  const last = name.at(-1);
  if (name.length < 2) return undefined;
  if (canCount(first)) return first;
  if (canCount(last) && (numbers.length > 1 || /^\d$/.test(spokenKey(last.word)))) return last;
  return undefined;
}

function isStrengthLike(token: Token, tokens: Token[]): boolean {
  const next = tokens[tokens.indexOf(token) + 1]?.word ?? '';
  return token.hasStrengthUnit || isWord('strengthMark', next) || isTooMany(token);
}

function isTooMany({ word }: Token): boolean {
  return (numberValue(word) ?? 0) >= LEAST_BARE_STRENGTH;
}

/** "Cetirizine strip". "Cetirizine tablet" is a name, but "10 cetirizine tablets" are not ten strips. */
function takeLastUnit(tokens: Token[], isCounted: boolean): UnitKey | null {
  const name = nameOf(tokens);
  const last = name.at(-1);
  const unit = unitOf(last?.word ?? '');
  const isInName = (unit === 'tablet' || unit === 'capsule') && !isCounted;
  if (!last || name.length < 2 || isInName) return null;
  last.isTaken = unit !== null;
  return unit;
}

function nameOf(tokens: Token[]): Token[] {
  return tokens.filter(({ word, isTaken }) => !isTaken && !isWord('filler', word));
}

function neighbours(tokens: Token[]): [Token, Token][] {
  return tokens.flatMap((token, at) => {
    const next = tokens[at + 1];
    return next ? [[token, next]] : [];
  });
}
