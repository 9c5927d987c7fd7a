import type { IconName } from '@/components/display/icons';
import type { Translate } from '@/i18n/translate';
import type { ToneName } from '@/theme/tones';

/** The kinds of lines in a customer's account. */
export const ENTRY_TYPES = {
  OpeningBalance: { icon: 'book-open-outline', tone: 'slate' },
  CreditSale: { icon: 'cart-outline', tone: 'rose' },
  SaleCancelled: { icon: 'close-circle-outline', tone: 'slate' },
  Collection: { icon: 'cash', tone: 'green' },
  CollectionCancelled: { icon: 'cash-remove', tone: 'slate' },
  CreditNote: { icon: 'keyboard-return', tone: 'green' },
} as const satisfies Record<string, { icon: IconName; tone: ToneName }>;

type EntryType = keyof typeof ENTRY_TYPES;

/** What a kind of line is called; one that we don't know by its own name. */
export function entryTypeLabel(t: Translate, type: string): string {
  return t(`customers.entryType.${type as EntryType}`, { defaultValue: type });
}

/** The icon of a kind of line. */
export function entryLook(type: string): { icon: IconName; tone: ToneName } {
  return ENTRY_TYPES[type as EntryType] ?? { icon: 'circle-small', tone: 'slate' };
}
