import type { Figure } from '../drawing/figures';
import type { ChartColor } from '../drawing/resolveColor';
import type { ChartFormats } from '../drawing/valueFormats';

/** One bar of a bar chart. */
export interface BarDatum {
  key: string;
  /** The short name at the axis. */
  label: string;
  /** The full name, for the callout and for reading aloud; the label unless given. */
  title?: string;
  value: Figure;
  caption?: string;
  /** Stands out while no other bar is chosen, as today's does. */
  highlight?: boolean;
  color?: ChartColor;
  /** What a screen reader says of the bar, in place of its title, value and caption. */
  a11y?: string;
}

/** What the drawing of upright and lying bars needs to know. */
export interface BarsLook {
  data: readonly BarDatum[];
  formats: ChartFormats;
  /** Puts the figures into words, where neither the caller nor the card does. */
  spoken: () => string;
  /** The colour of the bars that have none of their own. */
  color?: ChartColor;
  /** The opacity of the other bars while one is chosen. */
  dimOthers?: number;
  selectedKey?: string;
  animate?: boolean;
  testID?: string;
  accessibilityLabel?: string;
}

/** The fields of a bar that change its drawing. */
export const DRAWN_FIELDS = ['key', 'value', 'highlight', 'color'] as const;

export function barTitle({ title, label }: BarDatum): string {
  return title ?? label;
}

export function highlightedKey(data: readonly BarDatum[]): string | undefined {
  return data.find(({ highlight }) => highlight)?.key;
}
