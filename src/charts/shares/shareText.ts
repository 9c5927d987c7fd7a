import { formatPercent } from '@/format/money';
import { t as currentText } from '@/i18n/translate';

import type { ChartSegment } from './series';
import { toFigure } from '../drawing/figures';
import type { FormatValue } from '../drawing/valueFormats';

/** The percentage of a fraction of the whole. A part is never shown as nothing, nor as all. */
export function shareText(fraction: number): string {
  const percent = fraction * 100;
  if (percent > 0 && percent < 0.05) return '<0.1%';
  if (percent >= 99.5 && percent < 100) return '>99%';
  return formatPercent(percent >= 10 ? Math.round(percent) : percent);
}

/** The percentage of a fraction of the whole, for a screen reader: "under 0.1 percent". */
export function spokenShare(fraction: number, t = currentText): string {
  const text = shareText(fraction);
  if (!text) return '';
  const value = text.replace(/[<>%]/g, '');
  if (text.startsWith('<')) return t('common.charts.share.under', { value });
  if (text.startsWith('>')) return t('common.charts.share.over', { value });
  return t('common.charts.share.exact', { value });
}

/** A whole and its parts in words: "Cash ₹700.00, 70 percent; Card ₹300.00, 30 percent." */
export function compositionSummary(
  segments: readonly ChartSegment[],
  format: FormatValue,
  t = currentText,
): string {
  const parts = segments
    .map(({ label, value }) => ({ label, amount: toFigure(value) }))
    .filter(({ amount }) => amount > 0);
  if (parts.length === 0) return t('common.charts.noValues');

  const total = parts.reduce((sum, { amount }) => sum + amount, 0);
  const words = parts.map(
    ({ label, amount }) => `${label} ${format(amount)}, ${spokenShare(amount / total, t)}`,
  );
  return `${words.join('; ')}.`;
}
