import { Path, Rect } from 'react-native-svg';

import { useAppTheme } from '@/theme/useAppTheme';

import { paperPath, type DrawnPaper } from './paperDrawing';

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
