import type { ReactNode } from 'react';

import { formatInr, formatQuantity } from '@/format/money';

import { textOf } from './textOf';

export interface KpiFigure {
  value?: ReactNode;
  /** "inr" unless said otherwise; a "node" is drawn as it is, a "text" in the style of a figure. */
  format?: 'inr' | 'count' | 'quantity' | 'text' | 'node';
  /** Follows a quantity. */
  unit?: string;
}

export const NO_FIGURE = '—';

/** A key figure in words, as it is shown and read out. */
export function figureText({ value, format = 'inr', unit }: KpiFigure): string {
  if (format === 'node') return textOf(value);
  if (value === null || value === undefined || value === '') return NO_FIGURE;
  const figure = typeof value === 'number' ? value : String(value);
  switch (format) {
    case 'inr':
      return formatInr(figure) || NO_FIGURE;
    case 'count':
      return formatQuantity(Math.round(Number(figure))) || NO_FIGURE;
    case 'quantity': {
      const quantity = formatQuantity(figure);
      return quantity && unit ? `${quantity} ${unit}` : quantity || NO_FIGURE;
    }
    default:
      return String(figure);
  }
}
