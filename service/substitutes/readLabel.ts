import {
  MAX_INGREDIENTS,
  type CompositionProposal,
  type PerUnit,
  type ReleaseType,
  type StrengthUnit,
} from '@/features/substitutes/compositions/composition';
import { spellingOf } from '@/features/substitutes/ingredients/ingredient';
import type { Language } from '@/i18n/languages';

import type { Contained } from './composition';
import { knownNames } from './ingredient';
import { substituteTexts } from './substituteTexts';
import type { Product } from '../catalog/product';
import { ownRecords } from '../records/records';
import type { State } from '../records/state';

/** One ingredient as a label names it. */
export interface LabelPart extends Omit<Contained, 'ingredientId' | 'strength'> {
  text: string;
  name: string;
  /** Null when the label doesn't say for sure which of its strengths belongs here. */
  strength: number | null;
  problem: 'oneStrength' | 'noStrength' | null;
}

interface Piece extends Pick<LabelPart, 'text' | 'name' | 'unit' | 'per' | 'perQuantity'> {
  strengths: number[];
}

const UNITS: Record<string, StrengthUnit> = {
  mcg: 'Mcg',
  µg: 'Mcg',
  ug: 'Mcg',
  mg: 'Mg',
  g: 'G',
  gm: 'G',
  iu: 'Iu',
  ml: 'Ml',
  '%': 'Percent',
};

const PER_UNITS: Record<string, PerUnit> = { ml: 'Ml', g: 'G', dose: 'Dose' };

const RELEASE_MARKS: Record<string, ReleaseType> = {
  SR: 'Sustained',
  ER: 'Extended',
  XR: 'Extended',
  XL: 'Extended',
  CR: 'Controlled',
  MR: 'Modified',
  DR: 'Delayed',
};

/** In capitals only: a maker may be called "Dr. Rao". */
const RELEASE_MARK = /\b(SR|ER|XR|XL|CR|MR|DR)\b/g;

/** "Composition: Each 5 ml contains: ". */
const INTRODUCTION =
  /^\s*(?:composition\s*:\s*)?(?:each\s+([\d.]*)\s*(ml|g|dose)?\b[^:\d]*?(?:\bcontains?\b\s*:?|:)|contains?\b\s*:?)?/i;

/** The brackets of "Amlodipine (5 mg)". */
const STRENGTH_IN_BRACKETS = /\(\s*(\d[^()]*)\)/g;

/**
 * A comma between digits belongs to a number: "1,000 mg". Between "Omeprazole 20 mg Domperidone 10 mg" there is only a
 * blank.
 */
const BETWEEN_INGREDIENTS =
  /\s*(?:\+|&|;|,(?!\d)|\band\b)\s*|(?<=\d\s*(?:mc?g|gm?|iu|%))\s+(?=(?!per\b|eq)[a-z][^+&;,]*\d\s*(?:mc?g|gm?|iu|%))/i;

/** Finds the parts of a strength: "Amoxicillin", "200/28.5", "mg", "5" and "ml". */
const STRENGTH =
  /^(.*?)\s*(\d[\d.,/]*)\s*(mcg|µg|ug|mg|gm|g|iu|ml|%)(?:\s*(?:\/|per)\s*([\d.]*)\s*(ml|g|dose))?(?![a-z])/i;

/** What stands in a name beside the ingredient's own: pharmacopoeias, and what is put in brackets. */
const REMARKS = /\([^)]*\)|\b(?:I\.?P|B\.?P|U\.?S\.?P)\b\.?/g;

/** "Amlodipine Besilate eq. to Amlodipine 5 mg" has 5 mg of Amlodipine. */
const SALT = /^.*\beq[a-z]*\.?\s+to\s+/i;

/**
 * Reads "A 500 mg + B 65 mg", "A + B 400/325 mg" and "A 125 mg/5 ml". One strength for several ingredients may be
 * their sum or that of the first, so none of them gets it.
 */
export function readLabel(label: string): LabelPart[] {
  const parts: LabelPart[] = [];
  let waiting: Piece[] = [];
  const [introduction = '', amount, measure = ''] = INTRODUCTION.exec(label) ?? [];
  const contents = label.slice(introduction.length).replace(STRENGTH_IN_BRACKETS, ' $1 ');
  const whole = PER_UNITS[measure.toLowerCase()] ?? null;
  for (const read of contents.split(BETWEEN_INGREDIENTS).map(readPiece)) {
    const isOfWhole = whole !== null && read.per === null && read.unit !== 'Percent';
    const piece = isOfWhole ? { ...read, per: whole, perQuantity: Number(amount) || 1 } : read;
    if (!piece.name && piece.strengths.length === 0) continue;
    waiting.push(piece);
    const { strengths, unit, per, perQuantity } = piece;
    if (strengths.length === 0) continue;
    const isEach = strengths.length === waiting.length;
    parts.push(
      ...waiting.map(({ text, name }, at) => {
        const strength = (isEach && strengths[at]) || null;
        return {
          text,
          name,
          strength,
          unit,
          per,
          perQuantity,
          problem: strength ? null : 'oneStrength',
        } as const;
      }),
    );
    waiting = [];
  }
  return [
    ...parts,
    ...waiting.map(({ strengths: _, ...piece }) => ({
      ...piece,
      strength: null,
      problem: 'noStrength' as const,
    })),
  ];
}

/** A draft of a product's composition, from what its label says clearly; a pharmacist checks it. */
export function proposalOf(state: State, product: Product, language: Language): CompositionProposal {
  const texts = substituteTexts(language);
  const known = knownNames(ownRecords(state.ingredients, product));
  const parts = readLabel(product.composition ?? product.name);
  const ingredients = parts.slice(0, MAX_INGREDIENTS).map(({ problem, ...part }) => {
    const { ingredient, isAlias } = known.get(spellingOf(part.name)) ?? {};
    const isUsable = ingredient?.isActive ?? false;
    const found = isAlias ? 'Alias' : 'Name';
    const trouble = problem ?? (ingredient && !isUsable ? 'notInUse' : null);
    return {
      ...part,
      ingredientId: isUsable ? (ingredient?.id ?? null) : null,
      ingredientName: ingredient?.name ?? null,
      match: isUsable ? found : 'None',
      problem: trouble && texts[trouble],
    };
  });
  const isWhole = parts.length > 0 && parts.length <= MAX_INGREDIENTS;
  return {
    sourceText: product.composition,
    notice: parts.length > MAX_INGREDIENTS ? texts.tooMany : texts.check,
    complete: isWhole && ingredients.every(({ match, problem }) => match !== 'None' && !problem),
    releaseType: readRelease(`${product.composition ?? ''} ${product.name}`),
    ingredients,
  };
}

/** The release type that a label names; null when it names none or several. */
export function readRelease(label: string): ReleaseType | null {
  const named = new Set((label.match(RELEASE_MARK) ?? []).map((mark) => RELEASE_MARKS[mark]));
  const [release] = named;
  return (named.size === 1 && release) || null;
}

function readPiece(text: string): Piece {
  const [, before = text, amounts = '', unit = 'mg', perQuantity, per = ''] = STRENGTH.exec(text) ?? [];
  const perUnit = PER_UNITS[per.toLowerCase()] ?? null;
  return {
    text,
    name: before.replace(SALT, '').replace(REMARKS, '').replace(RELEASE_MARK, '').replace(/\s+/g, ' ').trim(),
    strengths: amounts.split('/').map(toNumber).filter(Boolean),
    unit: UNITS[unit.toLowerCase()] ?? 'Mg',
    per: perUnit,
    perQuantity: perUnit && (Number(perQuantity) || 1),
  };
}

function toNumber(amount: string): number {
  return Number(amount.replaceAll(',', ''));
}
