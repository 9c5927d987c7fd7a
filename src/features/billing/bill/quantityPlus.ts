import { parseDecimal } from '@/format/typed';

/** The server keeps quantities to three decimals. */
const DECIMALS = 3;

/** A typed quantity and some more; what is no number counts as nothing. */
export function quantityPlus(typed: string, more: number): string {
  return String(Number(((parseDecimal(typed) || 0) + more).toFixed(DECIMALS)));
}
