import { t, type TextKey } from '@/i18n/translate';

import type { StatusMeta } from './StatusChip';

/** The label, colour and icon of each value of a status. */
export type StatusTable<Value extends string = string> = Readonly<Record<Value, StatusMeta>>;

interface StatusLook extends Omit<StatusMeta, 'label' | 'shortLabel'> {
  label: TextKey;
  shortLabel?: TextKey;
}

/** Makes a status table from text keys. Its labels are always in the present language. */
export function statusTable<Value extends string>(looks: Record<Value, StatusLook>): StatusTable<Value> {
  const entries = Object.entries<StatusLook>(looks).map(([value, look]) => [value, metaOf(look)]);
  return Object.fromEntries(entries);
}

/** How a status is shown now. One that the table doesn't know yet is shown as it came, in grey. */
export function statusOf(table: StatusTable, status: string | null | undefined): StatusMeta {
  const value = status ?? '';
  const known = Object.hasOwn(table, value) ? table[value] : undefined;
  return { label: value, tone: 'neutral', ...known };
}

/** Written out, because a spread would read the labels at once. */
function metaOf({ label, shortLabel, tone, icon, variant }: StatusLook): StatusMeta {
  return {
    tone,
    icon,
    variant,
    get label() {
      return t(label);
    },
    get shortLabel() {
      return shortLabel && t(shortLabel);
    },
  };
}
