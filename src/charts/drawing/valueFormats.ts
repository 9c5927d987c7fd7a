import { formatInr, formatInrCompact, formatPercent, formatQuantity } from '@/format/money';

export const VALUE_TYPES = ['inr', 'percent', 'count', 'quantity'] as const;

/** The kinds of figures that a chart can show. */
export type ValueType = (typeof VALUE_TYPES)[number];

/** The unit of a quantity, such as "kg", or a function that words it for a value. */
export type ValueUnit = string | ((value: number) => string);

export type FormatValue = (value: number) => string;

export interface ChartFormats {
  /** Short, for scales and beside bars: "₹1.2L". */
  label: FormatValue;
  /** In full, for callouts, tables and reading aloud: "₹1,23,456.00". */
  exact: FormatValue;
}

/** The functions that write a chart's figures. Without a `valueType` the figures are counts. */
export function valueFormatters(valueType?: ValueType, { unit }: { unit?: ValueUnit } = {}): ChartFormats {
  switch (valueType) {
    case 'inr':
      return { label: formatInrCompact, exact: (value) => formatInr(value) };
    case 'percent':
      return { label: formatPercent, exact: formatPercent };
    case 'quantity': {
      const quantityText: FormatValue = (value) => withUnit(formatQuantity(value), value, unit);
      return { label: quantityText, exact: quantityText };
    }
    default:
      return { label: countText, exact: countText };
  }
}

/** A whole number in Indian grouping. */
export function countText(value: number): string {
  return formatQuantity(Math.round(value));
}

function withUnit(quantity: string, value: number, unit: ValueUnit | undefined): string {
  const word = typeof unit === 'function' ? unit(value) : unit;
  return quantity && word ? `${quantity} ${word}` : quantity;
}
