import type { IconName } from '@/components/display/icons';

/**
 * The units in which stock is counted and sold loose, with their icons, in the order in which they are
 * offered.
 */
export const BASE_UNIT_ICONS = {
  Tablet: 'pill',
  Capsule: 'pill',
  Piece: 'cube-outline',
  Bottle: 'bottle-tonic-outline',
  Tube: 'lotion-outline',
  Vial: 'flask-outline',
  Ampoule: 'needle',
  Sachet: 'sack',
  Millilitre: 'water-outline',
  Gram: 'scale',
} as const satisfies Record<string, IconName>;

export type BaseUnit = keyof typeof BASE_UNIT_ICONS;

export const BASE_UNITS = Object.keys(BASE_UNIT_ICONS) as BaseUnit[];

/** Whether a unit is sold by the strip, from which single ones can be cut. */
export function comesInStrips(unit: string | undefined): unit is 'Tablet' | 'Capsule' {
  return unit === 'Tablet' || unit === 'Capsule';
}

/** What names and packs say of the unit; the first that is found counts when a guess is wanted. */
const SAID_OF_UNITS = [
  ['Tablet', /\btab(let)?s?\b/],
  ['Capsule', /\bcap(sule)?s?\b/],
  ['Bottle', /\b(syp|syrup|susp|suspension|drops?|lotion|solution|liquid)\b/],
  ['Tube', /\b(cream|gel|oint|ointment|tube)\b/],
  ['Ampoule', /\b(inj|injection|amp|ampoule)\b/],
  ['Vial', /\bvial\b/],
  ['Sachet', /\b(sachet|ors|powder)\b/],
] as const satisfies [BaseUnit, RegExp][];

function unitsSaid(texts: readonly (string | null | undefined)[]) {
  const said = texts.join(' ').toLowerCase();
  return SAID_OF_UNITS.flatMap(([unit, words]) => (words.test(said) ? unit : []));
}

/**
 * Whether the texts speak of tablets or of capsules; null when they speak of neither or of both. It never guesses, for
 * nobody reads each row of a list that is imported.
 */
export function baseUnitFrom(...texts: (string | null | undefined)[]): 'Tablet' | 'Capsule' | null {
  const [unit = null, another] = unitsSaid(texts).filter(comesInStrips);
  return another ? null : unit;
}

/** The unit in which a medicine is probably counted, for a form in which a person sees and corrects it. */
export function baseUnitGuess(name: string, pack: string): BaseUnit {
  return unitsSaid([name, pack])[0] ?? 'Piece';
}
