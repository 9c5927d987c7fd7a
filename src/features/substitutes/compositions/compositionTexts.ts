/*
 * Turns compositions into the short texts that screens show, in the current language. The summary
 * joins the ingredients, each with its strength, to the labels of the dosage form and the release
 * type. Values without a known label are shown as they came, so a new one from the server stays
 * visible.
 */
import { DOSAGE_FORMS, type DosageForm } from '@/features/catalog/products/dosageForms';
import { formatBusinessDate } from '@/format/dates';
import { formatQuantity } from '@/format/money';
import { t } from '@/i18n/translate';

import {
  RELEASE_TYPES,
  STRENGTH_DECIMALS,
  STRENGTH_UNITS,
  type Composition,
  type PerUnit,
  type ReleaseType,
  type Strength,
} from './composition';

/** A strength with its unit: "500 mg", "1%", "250 mg per 5 ml". */
export function strengthText(ingredient: Strength | null | undefined): string {
  if (!ingredient) return '';
  const { unit, per, perQuantity } = ingredient;
  const symbol = unit ? (STRENGTH_UNITS[unit] ?? unit) : '';
  const strength = [formatQuantity(ingredient.strength, STRENGTH_DECIMALS), symbol]
    .join(unit === 'Percent' ? '' : ' ')
    .trim();
  // An amount of 0 or null drops the "per" part as well, and the bare strength remains.
  if (!per || !perQuantity) return strength;
  const quantity = formatQuantity(perQuantity);
  return t('substitutes.data.strengthPer', { strength, quantity, unit: perUnitWord(per) });
}

/** The unit behind "per" in a strength: "per 5 ml". */
export function perUnitWord(per: PerUnit): string {
  return per === 'Dose' ? t('substitutes.data.perDose') : (STRENGTH_UNITS[per] ?? per);
}

/** A composition in one line: "Paracetamol 500 mg · Tablet · Immediate". */
export function compositionSummary(composition: Composition | null | undefined): string {
  if (!composition) return '';
  const { ingredients, dosageForm, releaseType } = composition;
  // The server's own text wins; a null or empty one is replaced by the name and strength.
  const contents = ingredients.map(
    (ingredient) => ingredient.display || `${ingredient.ingredientName} ${strengthText(ingredient)}`,
  );
  return [contents.join(' + '), dosageFormLabel(dosageForm), releaseLabel(releaseType)]
    .filter(Boolean)
    .join(' · ');
}

/**
 * Never empty, unlike `releaseLabel`: callers that want nothing for a missing form must check
 * before calling.
 */
export function dosageFormLabel(form: string | null | undefined): string {
  return form ? (DOSAGE_FORMS[form as DosageForm] ?? form) : t('substitutes.data.notSet');
}

export function releaseLabel(release: string | null | undefined): string {
  return release ? (RELEASE_TYPES[release as ReleaseType] ?? release) : '';
}

/** Who confirmed a composition and when; null as long as nobody did. */
export function confirmedText({
  confirmedAt,
  confirmedByName: name,
}: Pick<Composition, 'confirmedAt' | 'confirmedByName'>): string | null {
  if (!confirmedAt) return null;
  // Keeps the first ten characters, so "2026-03-05T10:00:00Z" becomes "2026-03-05" and the time of
  // day plays no part in the date.
  const date = formatBusinessDate(confirmedAt.slice(0, 'YYYY-MM-DD'.length));
  return name
    ? t('substitutes.data.confirmedBy', { name, date })
    : t('substitutes.data.confirmedOn', { date });
}
