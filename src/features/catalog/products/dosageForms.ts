/*
 * One table of icons gives the dosage forms their type, their order and their labels, so a form
 * added there reaches the choices too, and needs a text under `catalog.dosageForms`.
 */
import type { IconName } from '@/components/display/icons';
import { labelTable } from '@/i18n/labelTable';
import type { Translate } from '@/i18n/translate';

/** The dosage forms with their icons, in the order in which they are offered. */
export const DOSAGE_FORM_ICONS = {
  Tablet: 'pill',
  Capsule: 'pill',
  Syrup: 'bottle-tonic-outline',
  Suspension: 'bottle-tonic-outline',
  Solution: 'flask-outline',
  Injection: 'needle',
  Ointment: 'lotion-outline',
  Cream: 'lotion-outline',
  Gel: 'lotion-outline',
  Drops: 'eyedropper',
  Inhaler: 'lungs',
  Powder: 'shaker-outline',
  Spray: 'spray',
  Device: 'medical-bag',
  Other: 'package-variant',
} as const satisfies Record<string, IconName>;

export type DosageForm = keyof typeof DOSAGE_FORM_ICONS;

/**
 * `Object.keys` keeps the order of the table but returns plain strings, hence the cast.
 */
const FORMS = Object.keys(DOSAGE_FORM_ICONS) as DosageForm[];

export const DOSAGE_FORMS = labelTable(FORMS, (form) => `catalog.dosageForms.${form}`);

/**
 * Takes `t` on each call, so the labels follow the translator that is passed in.
 */
export function dosageFormOptions(t: Translate) {
  return FORMS.map((value) => ({ value, label: t(`catalog.dosageForms.${value}`) }));
}
