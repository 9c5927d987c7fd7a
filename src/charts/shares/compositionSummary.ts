/*
 * Puts the parts of a whole into one sentence, in the order given and with the amounts formatted
 * by the caller.
 */
import { t as currentText } from '@/i18n/translate';

import type { ChartSegment } from './series';
import { spokenShare } from './shareText';
import { toFigure } from '../drawing/figures';
import type { FormatValue } from '../drawing/valueFormats';

/** A whole and its parts in words: "Cash ₹700.00, 70 percent; Card ₹300.00, 30 percent." */
export function compositionSummary(
  segments: readonly ChartSegment[],
  format: FormatValue,
  t = currentText,
): string {
  const parts = segments
    .map(({ label, value }) => ({ label, amount: toFigure(value) }))
    .filter(({ amount }) => amount > 0);
  // Without this return an empty list would be read as a lone full stop.
  if (parts.length === 0) return t('common.charts.noValues');

  // Summed after the filter, so a value of -5 takes nothing off the whole.
  const total = parts.reduce((sum, { amount }) => sum + amount, 0);
  const words = parts.map(
    ({ label, amount }) => `${label} ${format(amount)}, ${spokenShare(amount / total, t)}`,
  );
  return `${words.join('; ')}.`;
}
