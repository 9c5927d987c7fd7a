import { HorizontalBars } from './bars/HorizontalBars';
import { VerticalBars, type VerticalBarsProps } from './bars/VerticalBars';
import { valueFormatters, type FormatValue, type ValueType, type ValueUnit } from './drawing/valueFormats';

interface BarChartProps extends Omit<VerticalBarsProps, 'formats'> {
  /** Figures in order stand upright; figures by name lie, and take no touches. */
  orientation?: 'vertical' | 'horizontal';
  valueType?: ValueType;
  /** Of quantities. */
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
  if (data.length === 0) return null;

  const { label, exact } = valueFormatters(valueType, { unit });
  if (orientation === 'horizontal') {
    const formats = { label: formatValue ?? label, exact: formatValue ?? exact };
    return <HorizontalBars {...bars} data={data} formats={formats} />;
  }
  const formats = { label: formatTop ?? label, exact: formatValue ?? exact };
  return <VerticalBars {...bars} data={data} formats={formats} />;
}
