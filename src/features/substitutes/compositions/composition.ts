import { ApiError } from '@/api/ApiError';
import type { ApiClient } from '@/api/createApiClient';
import type { DosageForm } from '@/features/catalog/products/dosageForms';
import { labelTable } from '@/i18n/labelTable';
import type { Translate } from '@/i18n/translate';

/** The confirmed ingredients of a product. */
export interface Composition {
  /** Goes back to the server when it is confirmed again. */
  version: number;
  releaseType: ReleaseType;
  dosageForm: DosageForm | null;
  ingredients: CompositionIngredient[];
  confirmedAt: string | null;
  confirmedByName: string | null;
  /** False when the server can't compare it with others; `problem` says why. */
  matchable: boolean;
  problem: string | null;
  /** The label changed after the confirmation. */
  sourceTextChanged: boolean;
}

interface CompositionIngredient extends Strength {
  ingredientId: string;
  ingredientName: string;
  /** The server's own text of the ingredient and its strength. */
  display: string | null;
}

export interface Strength {
  strength: number | null;
  unit: StrengthUnit | null;
  per: PerUnit | null;
  perQuantity: number | null;
}

/** The symbol of each unit of strength, the same in every language. */
export const STRENGTH_UNITS = { Mcg: 'mcg', Mg: 'mg', G: 'g', Iu: 'IU', Ml: 'ml', Percent: '%' } as const;

export type StrengthUnit = keyof typeof STRENGTH_UNITS;

/** The units that a strength can be given per; without one it is per tablet or capsule. */
export type PerUnit = 'Ml' | 'G' | 'Dose';

export const MAX_INGREDIENTS = 10;

/** The most decimals of a strength. Eye drops come at 0.0015%, which three decimals would make 0.002%. */
export const STRENGTH_DECIMALS = 4;

export const unitOptions = Object.entries(STRENGTH_UNITS).map(([value, label]) => ({
  value: value as StrengthUnit,
  label,
}));

export function perOptions(t: Translate) {
  return [
    { value: 'none', label: t('substitutes.data.per.none') },
    { value: 'Ml', label: t('substitutes.data.per.ml') },
    { value: 'G', label: t('substitutes.data.per.g') },
    { value: 'Dose', label: t('substitutes.data.per.dose') },
  ] as const;
}

const RELEASES = [
  'Immediate',
  'Sustained',
  'Extended',
  'Controlled',
  'Modified',
  'Delayed',
  'Other',
] as const;

/** The release types of medicines: how fast they let go of what they hold. */
export type ReleaseType = (typeof RELEASES)[number];

export const RELEASE_TYPES = labelTable(RELEASES, (release) => `substitutes.data.release.${release}`);

export function releaseOptions(t: Translate) {
  return RELEASES.map((value) => ({
    value,
    label: t(`substitutes.data.release.${value}`),
    description: t(`substitutes.data.releaseHint.${value}`),
  }));
}

/** What the server reads from a product's label, for a pharmacist to check. */
export interface CompositionProposal {
  sourceText: string | null;
  notice: string | null;
  /** Everything on the label was read. */
  complete: boolean;
  releaseType: ReleaseType | null;
  ingredients: ProposedIngredient[];
}

export interface ProposedIngredient extends Strength {
  /** The part of the label that it was read from. */
  text: string | null;
  /** The name as read. */
  name: string | null;
  ingredientId: string | null;
  ingredientName: string | null;
  /** "None" when no ingredient of that name is known. */
  match: string | null;
  problem: string | null;
}

/** What a pharmacist confirms. */
interface CompositionRequest {
  releaseType: ReleaseType;
  ingredients: (Strength & { ingredientId: string | null })[];
  /** The version of the composition that is replaced. */
  version?: number;
}

/** Loads the confirmed composition of a product; null as long as there is none. */
export async function fetchComposition(api: ApiClient, productId: string): Promise<Composition | null> {
  try {
    return await api.get<Composition>(`/api/v1/catalog/products/${productId}/composition`);
  } catch (error) {
    if (error instanceof ApiError && error.code === 'composition.not_found') return null;
    throw error;
  }
}

/** Lets the server read a product's label and name. */
export function fetchProposal(api: ApiClient, productId: string): Promise<CompositionProposal> {
  return api.get(`/api/v1/catalog/products/${productId}/composition/proposal`);
}

/** Confirms the composition of a product. Refused when somebody else has confirmed it since. */
export function confirmComposition(
  api: ApiClient,
  productId: string,
  request: CompositionRequest,
): Promise<true> {
  return api.send('PUT', `/api/v1/catalog/products/${productId}/composition`, request);
}

export function removeComposition(api: ApiClient, productId: string, idempotencyKey: string): Promise<true> {
  return api.send('DELETE', `/api/v1/catalog/products/${productId}/composition`, undefined, {
    idempotencyKey,
  });
}
