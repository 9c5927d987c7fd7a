import type { StatusTone } from '@/components/display/statusTone';

const URGENT_DAYS = 7;
const SOON_DAYS = 90;
/** A batch that is good for half a year more is still easily sold. */
const SHORT_DATED_DAYS = 183;

/** The colour for stock on the shelf, by the days until it expires. */
export function expiryTone(days: number): StatusTone {
  if (days <= URGENT_DAYS) return 'error';
  return days <= SOON_DAYS ? 'warning' : 'neutral';
}

/**
 * The colour for goods from or to a supplier, by the days until they expire. It warns earlier than the one
 * for the shelf.
 */
export function purchaseExpiryTone(days: number): 'error' | 'warning' | 'neutral' {
  if (days < 0) return 'error';
  return days <= SHORT_DATED_DAYS ? 'warning' : 'neutral';
}
