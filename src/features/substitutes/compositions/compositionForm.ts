import { ApiError } from '@/api/ApiError';
import { changesByLine, errorsByLine } from '@/api/formErrors';
import { withKnownKeys, type Known } from '@/data/mergeEdits';
import { decimalText, parseDecimal } from '@/format/typed';
import { message, type Message } from '@/i18n/message';
import { newId } from '@/platform/newId';

import type {
  Composition,
  CompositionProposal,
  PerUnit,
  ProposedIngredient,
  ReleaseType,
  Strength,
  StrengthUnit,
} from './composition';
import type { Ingredient } from '../ingredients/ingredient';

/** A composition while a pharmacist edits it. */
export interface CompositionForm {
  /** Null until it is chosen; it is never assumed. */
  releaseType: ReleaseType | null;
  lines: CompositionFormLine[];
}

export interface CompositionFormLine {
  key: string;
  ingredientId: string | null;
  ingredientName: string;
  /** As typed. */
  strength: string;
  unit: StrengthUnit;
  /** "none" for a strength per tablet or capsule. */
  per: PerUnit | 'none';
  /** As typed. */
  perQuantity: string;
  /**
   * The part of the label that a proposed line was read from. Other lines have null here, and in `problem`, `match`
   * and `proposedName`.
   */
  text: string | null;
  problem: string | null;
  match: string | null;
  proposedName: string | null;
}

interface LineErrors {
  ingredient?: Message;
  strength?: Message;
  perQuantity?: Message;
}

/** What keeps a composition from being confirmed; `lines` by the keys of the form's lines. */
export interface CompositionErrors {
  releaseType?: Message;
  form?: Message;
  lines: Record<string, LineErrors>;
}

/** The server's names of the fields of an ingredient, where the form has others. */
const FORM_FIELDS: Record<string, string> = {
  ingredientid: 'ingredient',
  perquantity: 'perQuantity',
  per: 'perQuantity',
};

export function emptyLine(): CompositionFormLine {
  return {
    key: newId(),
    ingredientId: null,
    ingredientName: '',
    strength: '',
    unit: 'Mg',
    per: 'none',
    perQuantity: '',
    text: null,
    problem: null,
    match: null,
    proposedName: null,
  };
}

export function hasPerAmount(line: Pick<CompositionFormLine, 'per' | 'unit'>): boolean {
  return perOf(line) !== null;
}

/** A percentage is never per something; what was chosen before stays in the form. */
function perOf({ per, unit }: Pick<CompositionFormLine, 'per' | 'unit'>): PerUnit | null {
  return per === 'none' || unit === 'Percent' ? null : per;
}

/** The form of a stored composition, on the lines that are known already. */
export function compositionToForm(
  composition: Composition | null,
  known?: Known<CompositionForm>,
): CompositionForm {
  const lines = composition?.ingredients.map(({ ingredientId, ingredientName, ...strength }) => ({
    ...emptyLine(),
    ingredientId,
    ingredientName,
    ...typedStrength(strength),
  }));
  return { releaseType: composition?.releaseType ?? null, lines: onKnownLines(lines, known) };
}

/** What was read from the label, on the lines of a form that has some of its ingredients. */
export function proposalToForm(
  { releaseType, ingredients }: CompositionProposal,
  form?: CompositionForm,
): CompositionForm {
  const lines = ingredients.map(proposedLine);
  return { releaseType, lines: onKnownLines(lines, form && { before: form, mine: form, sent: form }) };
}

/** An ingredient keeps its line, so that what two people change is put together. A form has at least one line. */
function onKnownLines(
  lines: readonly CompositionFormLine[] = [],
  known?: Known<CompositionForm>,
): CompositionFormLine[] {
  const all = lines.length > 0 ? lines : [emptyLine()];
  if (!known) return [...all];
  return withKnownKeys(all, {
    before: known.before.lines,
    mine: known.mine.lines,
    sent: known.sent.lines,
    namesOf: ({ ingredientId }) => [ingredientId ?? 'not chosen'],
  });
}

/** The line with the ingredient that was picked for it. */
export function withIngredient(line: CompositionFormLine, { id, name }: Ingredient): CompositionFormLine {
  const found = line.match === 'None' && { match: 'Picked', problem: null };
  return { ...line, ingredientId: id, ingredientName: name, ...found };
}

/** Whether a person must look at what was read before it can be right. */
export function proposalLineNeedsAttention(
  line: Pick<ProposedIngredient, 'problem' | 'match' | 'ingredientId'>,
): boolean {
  return Boolean(line.problem) || line.match === 'None' || !line.ingredientId;
}

/** Whether two forms hold the same composition, whatever their names and proposals are. */
export function sameComposition(one: CompositionForm, other: CompositionForm): boolean {
  return JSON.stringify(content(one)) === JSON.stringify(content(other));
}

/**
 * The request that confirms a composition, or what is still missing. The version is that of the stored
 * composition.
 */
export function compositionRequest({ releaseType, lines }: CompositionForm, version?: number | null) {
  const errors: CompositionErrors = { lines: {} };
  if (!releaseType) errors.releaseType = message('substitutes.data.chooseRelease');
  if (lines.length === 0) errors.form = message('substitutes.data.addIngredient');
  lines.forEach((line, at) => {
    const wrong = lineErrors(line, lines.slice(0, at));
    if (Object.keys(wrong).length > 0) errors.lines[line.key] = wrong;
  });
  if (!releaseType || errors.form || Object.keys(errors.lines).length > 0) return { errors };

  const ingredients = lines.map((line) => ({
    ingredientId: line.ingredientId,
    strength: parseDecimal(line.strength),
    unit: line.unit,
    perQuantity: hasPerAmount(line) ? parseDecimal(line.perQuantity) : null,
    per: perOf(line),
  }));
  return { body: { releaseType, ingredients, ...(version == null ? {} : { version }) } };
}

/** The server's messages about "ingredients[1].strength", by the key of the line and the form's own field. */
export function lineFieldErrors<Said>(
  fieldErrors: Record<string, Said>,
  lines: readonly Pick<CompositionFormLine, 'key'>[],
): Record<string, Record<string, Said>> {
  return errorsByLine(fieldErrors, lines, (name) => {
    const field = name.toLowerCase();
    return FORM_FIELDS[field] ?? field;
  });
}

/** The messages under lines that a colleague has changed too, in the form of `lineFieldErrors`. */
export function changedLines(error: Error | null): Record<string, Record<string, Message>> {
  if (!(error instanceof ApiError)) return {};
  const theirs = Object.entries(error.problem.theirs ?? {}).flatMap(([path, value]) =>
    path.startsWith('lines.') ? [[path.slice('lines.'.length), value]] : [],
  );
  return changesByLine(Object.fromEntries(theirs), ['strength', 'perQuantity']);
}

function lineErrors(line: CompositionFormLine, earlier: CompositionFormLine[]): LineErrors {
  const errors: LineErrors = {};
  if (!line.ingredientId) errors.ingredient = message('substitutes.data.chooseIngredient');
  else if (earlier.some(({ ingredientId }) => ingredientId === line.ingredientId))
    errors.ingredient = message('substitutes.data.duplicateIngredient');
  if (!isAmount(line.strength)) errors.strength = message('substitutes.data.enterStrength');
  if (hasPerAmount(line) && !isAmount(line.perQuantity))
    errors.perQuantity = message('substitutes.data.enterPer');
  return errors;
}

function isAmount(typed: string): boolean {
  return (parseDecimal(typed) ?? 0) > 0;
}

function proposedLine(proposed: ProposedIngredient): CompositionFormLine {
  const { match, ingredientId, ingredientName, name, text, problem } = proposed;
  const isKnown = match !== 'None';
  return {
    ...emptyLine(),
    ...typedStrength(proposed),
    ingredientId: isKnown ? ingredientId : null,
    ingredientName: (isKnown && (ingredientName ?? name)) || '',
    text,
    problem,
    match,
    proposedName: name,
  };
}

function typedStrength({ strength, unit, per, perQuantity }: Strength) {
  return {
    strength: decimalText(strength),
    unit: unit ?? 'Mg',
    per: per ?? 'none',
    perQuantity: decimalText(perQuantity),
  } as const;
}

function content({ releaseType, lines }: CompositionForm) {
  return [
    releaseType,
    ...lines.map((line) => [
      line.ingredientId,
      line.strength.trim(),
      line.unit,
      ...(hasPerAmount(line) ? [line.per, line.perQuantity.trim()] : []),
    ]),
  ];
}
