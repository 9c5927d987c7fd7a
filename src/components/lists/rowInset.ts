import { spacing } from '@/theme/tokens';

/** Where the texts of a row begin that has something before them; the line under it begins there too. */
export const ROW_INSET = 72;

export function rowInset(leading: unknown): number {
  return leading ? ROW_INSET : spacing.lg;
}
