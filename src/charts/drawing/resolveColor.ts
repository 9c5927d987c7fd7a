import type { ColorName } from '@/theme/palette';
import type { AppTheme } from '@/theme/theme';

/** The name of a theme colour, or a colour such as "#0F6E56". */
export type ChartColor = ColorName | (string & {});

/** The colour that a name stands for in the theme in force. */
export function resolveColor({ colors }: AppTheme, name: ChartColor): string {
  const color: unknown = Object.hasOwn(colors, name) && colors[name as ColorName];
  return typeof color === 'string' ? color : name;
}
