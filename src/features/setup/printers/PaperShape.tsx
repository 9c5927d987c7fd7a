import { Path, Rect } from 'react-native-svg';

import type { Box } from '@/charts/drawing/paths';
import { useAppTheme } from '@/theme/useAppTheme';

import type { DrawnPaper } from './paperDrawing';

interface PaperShapeProps {
  paper: DrawnPaper;
  /** What is printed on it, besides the lines of text. */
  children?: React.ReactNode;
}

/** A paper with its lines of text, to be put into a drawing. */
export function PaperShape({ paper: { sheet, isRoll, bars }, children }: PaperShapeProps) {
  const { colors, dark } = useAppTheme();
  return (
    <>
      <Path
        d={paperPath(sheet, isRoll)}
        fill={dark ? colors.surfaceContainerHighest : colors.surface}
        stroke={colors.outline}
        strokeWidth={1}
      />
      {children}
      {bars.map((bar) => (
        <Rect key={bar.y} {...bar} rx={bar.height / 2} fill={colors.onSurfaceVariant} opacity={INK} />
      ))}
    </>
  );
}

export const INK = 0.4;

/** The paper's edge, all round; a roll is torn off at its end. */
export function paperPath({ x, y, width, height }: Box, isRoll: boolean): string {
  const right = x + width;
  if (!isRoll) return `M${x},${y}H${right}V${y + height}H${x}Z`;

  const tooth = Math.min(4, height / 10);
  const base = y + height - tooth;
  const count = Math.max(2, Math.round(width / (2 * tooth)));
  const step = width / count;
  const teeth = Array.from({ length: count }, (_, position) => {
    const from = right - position * step;
    return `L${from - step / 2},${y + height}L${from - step},${base}`;
  });
  return `M${x},${y}H${right}V${base}${teeth.join('')}Z`;
}
