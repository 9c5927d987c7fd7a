import { isValidElement, type ReactNode } from 'react';

import { lettersInLine } from '@/format/fitText';
import { formatInr, formatQuantity } from '@/format/money';

export interface KpiFigure {
  value?: ReactNode;
  /** "inr" unless said otherwise; a "node" is drawn as it is, a "text" in the style of a figure. */
  format?: 'inr' | 'count' | 'quantity' | 'text' | 'node';
  /** The unit of a quantity, which follows the figure. */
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

/** What a screen reader says of drawn content: its texts, one after another. */
export function textOf(node: ReactNode): string {
  if (typeof node === 'string' || typeof node === 'number') return String(node);
  if (Array.isArray(node)) return node.map(textOf).join('');
  return isValidElement<{ children?: ReactNode }>(node) ? textOf(node.props.children) : '';
}

/** As many letters surely have room on one line of a card that shares a phone's width with another. */
const ONE_LINE = 17;

/** How many lines to keep free for the names of figures that stand side by side. */
export function labelLinesOf(labels: readonly string[]): number {
  return labels.some((label) => lettersInLine(label).length > ONE_LINE) ? 2 : 1;
}
