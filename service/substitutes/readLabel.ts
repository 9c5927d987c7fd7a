import type { PerUnit, ReleaseType, StrengthUnit } from '@/features/substitutes/compositions/composition';

import type { Contained } from './composition';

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

/** A comma between digits belongs to a number: "1,000 mg". */
const BETWEEN_INGREDIENTS = /\s*(?:\+|&|,(?!\d)|\band\b)\s*/i;

/** "Amoxicillin" "200/28.5" "mg" "5" "ml" */
const STRENGTH =
  /^(.*?)\s*(\d[\d.,/]*)\s*(mcg|µg|ug|mg|gm|g|iu|ml|%)(?:\s*(?:\/|per)\s*([\d.]*)\s*(ml|g|dose))?(?![a-z])/i;

/** What stands in a name beside the ingredient's own: pharmacopoeias, and what is put in brackets. */
const REMARKS = /\([^)]*\)|\b(?:IP|BP|USP)\b/g;

/**
 * Reads "A 500 mg + B 65 mg", "A + B 400/325 mg" and "A 125 mg/5 ml". One strength for several ingredients may be
 * their sum or that of the first, so none of them gets it.
 */
export function readLabel(label: string): LabelPart[] {
  const parts: LabelPart[] = [];
  let waiting: Piece[] = [];
  for (const piece of label.split(BETWEEN_INGREDIENTS).map(readPiece)) {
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

/** Only where it is named, and by one name. */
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
    name: before.replace(REMARKS, '').replace(RELEASE_MARK, '').replace(/\s+/g, ' ').trim(),
    strengths: amounts.split('/').map(toNumber).filter(Boolean),
    unit: UNITS[unit.toLowerCase()] ?? 'Mg',
    per: perUnit,
    perQuantity: perUnit && (Number(perQuantity) || 1),
  };
}

function toNumber(amount: string): number {
  return Number(amount.replaceAll(',', ''));
}
