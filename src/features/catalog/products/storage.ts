/*
 * One table of icons supplies the storage type, the labels and the form options, so a condition
 * added there reaches all three.
 */
import type { IconName } from '@/components/display/icons';
import { labelTable } from '@/i18n/labelTable';
import type { Translate } from '@/i18n/translate';

/** The storage temperatures of products, in the order in which they are offered. */
export const STORAGE_META = {
  Ambient: { icon: 'thermometer' },
  Refrigerated: { icon: 'snowflake' },
  Frozen: { icon: 'snowflake-variant' },
} as const satisfies Record<string, { icon: IconName }>;

export type Storage = keyof typeof STORAGE_META;

/**
 * The cast is needed because Object.keys is typed as string[]; it holds while the table has only
 * its literal keys.
 */
const CONDITIONS = Object.keys(STORAGE_META) as Storage[];

export const STORAGE = labelTable(CONDITIONS, (storage) => `catalog.storage.${storage}`);

export function storageOptions(t: Translate) {
  return CONDITIONS.map((value) => ({ value, label: t(`catalog.storage.${value}`) }));
}
