import type { TextKey } from '@/i18n/translate';

import type { ProductBatch } from '../batches/batch';

interface ReasonMeta {
  icon: string;
  /** 1 adds stock, -1 removes it, 0 lets each line choose. */
  direction: 1 | 0 | -1;
}

/** Why stock is corrected, in the order in which the reasons are offered. */
export const REASON_META = {
  OpeningStock: { label: 'stock.reason.openingStock', icon: 'package-variant-plus', direction: 1 },
  Damage: { label: 'stock.reason.damage', icon: 'package-variant-remove', direction: -1 },
  ExpiryWriteOff: { label: 'stock.reason.expiryWriteOff', icon: 'calendar-remove', direction: -1 },
  Lost: { label: 'stock.reason.lost', icon: 'magnify-close', direction: -1 },
  CountDifference: { label: 'stock.reason.countDifference', icon: 'clipboard-list-outline', direction: 0 },
  Other: { label: 'stock.reason.other', icon: 'plus-minus-variant', direction: 0 },
} as const satisfies Record<string, ReasonMeta & { label: TextKey }>;

export type AdjustmentReason = keyof typeof REASON_META;

/** What a new correction begins with. */
export const USUAL_REASON: AdjustmentReason = 'CountDifference';

/** Why a batch is written off that somebody takes off the shelf: it is old, or else it must be broken. */
export function writeOffReason({ status }: Pick<ProductBatch, 'status'>): AdjustmentReason {
  return status === 'Ok' ? 'Damage' : 'ExpiryWriteOff';
}

/** What a reason does and how it looks, also one that this app doesn't know yet. */
export function reasonMeta(reason: string): ReasonMeta {
  return Object.hasOwn(REASON_META, reason)
    ? REASON_META[reason as AdjustmentReason]
    : { icon: 'scale-balance', direction: 0 };
}

/** Whether the notes have to say what it was. */
export function needsNotes(reason: AdjustmentReason): boolean {
  return reason === 'Other';
}

/** How adding, removing and both look. */
export function directionLook(direction: number) {
  if (direction > 0) return { status: 'success', arrow: 'arrow-up' } as const;
  if (direction < 0) return { status: 'error', arrow: 'arrow-down' } as const;
  return { status: 'neutral', arrow: 'swap-vertical' } as const;
}
