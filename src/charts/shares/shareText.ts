import { formatPercent } from '@/format/money';
import { t as currentText } from '@/i18n/translate';

/** The percentage of a fraction of the whole. A part is never shown as nothing, nor as all. */
export function shareText(fraction: number): string {
  const percent = fraction * 100;
  if (percent > 0 && percent < 0.05) return '<0.1%';
  if (percent >= 99.5 && percent < 100) return '>99%';
  return formatPercent(percent >= 10 ? Math.round(percent) : percent);
}

/** The same for a screen reader: "under 0.1 percent". */
export function spokenShare(fraction: number, t = currentText): string {
  const text = shareText(fraction);
  if (!text) return '';
  const value = text.replace(/[<>%]/g, '');
  if (text.startsWith('<')) return t('common.charts.share.under', { value });
  if (text.startsWith('>')) return t('common.charts.share.over', { value });
  return t('common.charts.share.exact', { value });
}
