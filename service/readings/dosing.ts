/** What a doctor writes behind the name of a medicine: "1-0-1 x 5 days". */
export interface Dosing {
  dose: { pattern: string | null; text: string } | null;
  duration: { text: string; value: number; unit: string } | null;
  quantity: { value: number; unit: string; source: 'Written' | 'Calculated' } | null;
}

interface Piece {
  kind: 'pattern' | 'times' | 'duration' | 'amount' | 'meal' | 'other';
  text: string;
  /** "5" and "day" of "x 5 days". */
  count: string;
  unit: string;
}

const TIMES =
  'OD(?: (?:HS|at night|(?:in the )?morning))?|BDS?|BID|TDS|TID|QID|HS|daily|(?:once|twice|thrice) (?:a day|daily)|at (?:night|bedtime)';

/** How many are taken at once: half a tablet is "1/2", "0.5" or "½". */
const AMOUNT = '½|\\d(?:\\.5|/[24])?';

/** What a dosing is made of. */
const PIECES: [kind: Piece['kind'], writing: RegExp][] = [
  ['pattern', new RegExp(`^(?:${AMOUNT})(?:\\s?[-+]\\s?(?:${AMOUNT})){2,3}(?![./]?\\d)`)],
  ['times', new RegExp(`^(?:${TIMES})\\b`, 'i')],
  ['duration', /^(?:(?:x|×|for)\s*|(?=\d+\s*(?:day|week|month)))(\d+)\s*(day|d|week|wk|month)s?\b/i],
  ['amount', new RegExp(`^(\\d\\d|${AMOUNT})\\s*(tab|cap)(?:let|sule)?s?\\b`, 'i')],
  ['amount', /^(\d+(?:\.\d)?)\s*(strip|bottle|tube|vial|sachet|ml)s?\b/i],
  ['amount', new RegExp(`^(${AMOUNT})(?=\\s+(?:${TIMES}|SOS|stat)\\b)`, 'i')],
  // When it is taken changes nothing about how many are needed.
  [
    'meal',
    /^(?:(?:\d+ min(?:ute)?s? )?(?:after|before|with) (?:food|meals?|breakfast|lunch|dinner)|(?:on )?empty stomach|[ab]bf|[abp]\/?[cf])\b/i,
  ],
  [
    'other',
    /^(?:SOS|PRN|stat|EOD|I[VM]|SC|ad lib|every|once|twice|thrice|weekly|monthly|alternate|half|apply|local|before|after)\b/i,
  ],
  ['other', /^\d+\s*(?:hr?|hrly|hourly|tsp|tsf|drops?|puffs?|u|units?)\b/i],
  ['other', /^(?:sun|mon|tues?|wed(?:nes)?|thu(?:rs)?|fri|sat(?:ur)?)(?:day)?s?\b/i],
];

const TIMES_A_DAY: [writing: RegExp, times: number][] = [
  [/^(?:od|hs|daily|once|at)/i, 1],
  [/^(?:b|tw)/i, 2],
  [/^t/i, 3],
  [/^q/i, 4],
];

const DAYS: Record<string, number> = { d: 1, day: 1, wk: 7, week: 7, month: 30 };
const UNITS: Record<string, string> = { t: 'tablet', tab: 'tablet', c: 'capsule', cap: 'capsule' };

/** What is sold whole, and never taken at once. */
const PACKS = ['strip', 'bottle', 'tube'];

/** Parts the name of a medicine from its dosing; `form` is what stands before the name, such as "Tab. ". */
export function readDosing(text: string, form: string): Dosing & { name: string } {
  for (const { index } of text.matchAll(/(?<=[^\s,(][\s,(]+)[^\s,(]/g)) {
    const [name, dosing] = [text.slice(0, index), text.slice(index)];
    const piece = pieceAt(dosing);
    if (!piece || isInName(piece, form, name)) continue;
    const pieces = piecesOf(dosing);
    const quantity = writtenQuantity(pieces) ?? neededQuantity(pieces, form, name);
    return { name, ...saidOf(pieces, dosing), quantity };
  }
  return { name: text, dose: null, duration: null, quantity: null };
}

/** The 1 of "Pan 40 1 TDS" is a dose; that of "Glimepiride 1 OD" is a strength, and so is the 10 of "Montair 10 Tab". */
function isInName({ kind, unit, text }: Piece, form: string, name: string): boolean {
  const isStrength = !unit || (unit in UNITS && (!unitOf(form) || /^\d\d.*[^s]$/i.test(text)));
  return kind === 'amount' && isStrength && !/\d/.test(name);
}

/** "tablet" for "Tab. "; undefined for a syrup. */
function unitOf(form: string): string | undefined {
  const [word = ''] = /^\s*(?:tab|cap|[tc]\b)/i.exec(form) ?? [];
  return UNITS[word.trim().toLowerCase()];
}

/** What a text begins with, as far as it is understood. */
function pieceAt(text: string): Piece | null {
  for (const [kind, writing] of PIECES) {
    const [found, count = '', unit = ''] = writing.exec(text) ?? [];
    if (found) return { kind, text: found, count, unit: unit.toLowerCase() };
  }
  return null;
}

function piecesOf(dosing: string): Piece[] {
  const pieces: Piece[] = [];
  let rest = dosing;
  while (rest) {
    const [word = rest] = /^[^\s,()]+/.exec(rest) ?? [];
    const piece = pieceAt(rest) ?? { kind: 'other', text: word, count: '', unit: '' };
    pieces.push(piece);
    rest = rest.slice(piece.text.length).replace(/^[\s,().;-]+/, '');
  }
  return pieces;
}

/** The dose and how long it is taken; what isn't wholly understood is told in the doctor's own words. */
function saidOf(pieces: Piece[], dosing: string): Pick<Dosing, 'dose' | 'duration'> {
  const find = (wanted: Piece['kind']) => pieces.find(({ kind }) => kind === wanted);
  if (find('other')) return { dose: { pattern: null, text: dosing }, duration: null };
  const [pattern, duration] = [find('pattern'), find('duration')];
  const dose = pattern ?? find('times');
  return {
    dose: dose ? { pattern: pattern?.text ?? null, text: dose.text } : null,
    duration: duration
      ? { text: duration.text.replace(/^\D+/, ''), value: Number(duration.count), unit: duration.unit }
      : null,
  };
}

/** "30 tabs" at the end of a line. Behind a TDS "5 ml" is a dose, and so is "1 tab". */
function writtenQuantity(pieces: Piece[]): Dosing['quantity'] {
  const last = pieces.at(-1);
  if (last?.kind !== 'amount' || !last.unit) return null;
  const value = numberOf(last.count);
  const isDose = pieces.length > 1 && !PACKS.includes(last.unit) && (value < 10 || last.unit === 'ml');
  return isDose ? null : { value, unit: UNITS[last.unit] ?? last.unit, source: 'Written' };
}

/** How many tablets a dosing needs; null unless each word of it is understood: a week's dose a day can kill. */
function neededQuantity(pieces: Piece[], form: string, name: string): Dosing['quantity'] {
  const said = pieces.filter(({ kind }) => kind !== 'meal');
  const [amount, dose, duration] = said[0]?.kind === 'amount' ? said : [null, ...said];
  const isUnderstood = /^(amount )?(pattern|times) duration$/.test(said.map(({ kind }) => kind).join(' '));
  const unit = amount?.unit ? UNITS[amount.unit] : unitOf(form);
  if (!isUnderstood || !dose || !duration || !unit || !isSure(dose, amount, name)) return null;
  const days = Number(duration.count) * (DAYS[duration.unit] ?? 0);
  const value = Math.ceil(numberOf(amount?.count ?? '1') * dosesADay(dose) * days);
  return value > 0 ? { value, unit, source: 'Calculated' } : null;
}

/**
 * Whether a number before the dose can only mean how many are taken. "Amaryl 2 OD" may be one of 2 mg or two of any,
 * "Folitrax 7.5 tab OD" is one, and "2 tabs 1-0-1" are two a day or four.
 */
function isSure(dose: Piece, amount: Piece | null, name: string): boolean {
  if (!amount) return dose.kind === 'pattern' || !/^\D*\s[2-4]\s*$/.test(name);
  if (amount.count === '1') return true;
  return dose.kind === 'times' && /\d/.test(name) && (amount.unit !== '' || numberOf(amount.count) < 1);
}

/** "1-0-1" is two a day, and so is "BD". */
function dosesADay({ kind, text }: Piece): number {
  if (kind === 'times') return TIMES_A_DAY.find(([writing]) => writing.test(text))?.[1] ?? 0;
  return text.split(/[-+]/).reduce((sum, dose) => sum + numberOf(dose), 0);
}

function numberOf(written: string): number {
  const [count = 0, parts = 1] = written.replace('½', '1/2').split('/').map(Number);
  return count / parts;
}
