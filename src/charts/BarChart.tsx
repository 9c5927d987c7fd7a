import type { Translate } from '@/i18n/translate';
import { useT } from '@/i18n/useLanguage';

import { barTitle, type BarDatum } from './bars/bar';
import { HorizontalBars } from './bars/HorizontalBars';
import { VerticalBars, type VerticalBarsProps } from './bars/VerticalBars';
import { toFigure } from './drawing/figures';
import { valueFormatters, type FormatValue, type ValueType, type ValueUnit } from './drawing/valueFormats';

interface BarChartProps extends Omit<VerticalBarsProps, 'formats' | 'spoken'> {
  /** Figures in order stand upright; figures by name lie, and take no touches. */
  orientation?: 'vertical' | 'horizontal';
  valueType?: ValueType;
  /** The unit of the values, when they are quantities. */
  unit?: ValueUnit;
  /** Writes the values in place of their type's own form. */
  formatValue?: FormatValue;
  /** Writes the figure at which the scale ends. */
  formatTop?: FormatValue;
}

/** A short list of figures as bars; nothing when there are none. */
export function BarChart({
  data,
  orientation = 'vertical',
  valueType,
  unit,
  formatValue,
  formatTop,
  ...bars
}: BarChartProps) {
  const t = useT();
  if (data.length === 0) return null;

  const { label, exact } = valueFormatters(valueType, { unit });
  if (orientation === 'horizontal') {
    const formats = { label: formatValue ?? label, exact: formatValue ?? exact };
    const spoken = () =>
      data.map((bar) => `${barTitle(bar)} ${formats.exact(toFigure(bar.value))}`).join(', ');
    return <HorizontalBars {...bars} data={data} formats={formats} spoken={spoken} />;
  }
  const formats = { label: formatTop ?? label, exact: formatValue ?? exact };
  const spoken = () => spokenBars(data, formats.exact, t);
  return <VerticalBars {...bars} data={data} formats={formats} spoken={spoken} />;
}

/** "7 bars, from Mon to Today. Highest Sat, ₹4,508.07." */
function spokenBars(data: readonly BarDatum[], exact: FormatValue, t: Translate): string {
  const first = data[0];
  const last = data.at(-1);
  if (!first || !last) return '';

  const range =
    data.length > 1 ? t('common.charts.barsRange', { from: barTitle(first), to: barTitle(last) }) : '';
  const highest = data.reduce((best, bar) => (toFigure(bar.value) > toFigure(best.value) ? bar : best));
  const value = toFigure(highest.value);
  if (value <= 0) return t('common.charts.barsAllZero', { n: data.length, range });
  return t('common.charts.barsHighest', {
    n: data.length,
    range,
    name: barTitle(highest),
    value: exact(value),
  });
}
