/*
 * Draws a small square picture of a paper with its side margins shaded, or nothing where the
 * layout is crowded.
 */
import { View } from 'react-native';
import Svg, { Path } from 'react-native-svg';

import { useCrowded } from '@/components/layout/useCrowded';
import { HIDDEN } from '@/components/motion/hidden';
import { useAppTheme } from '@/theme/useAppTheme';

import { boxesPath, drawThumb } from './paperDrawing';
import { PaperShape } from './PaperShape';
import type { Paper } from './printerProfile';

interface PaperThumbProps {
  /**
   * May be absent or partly filled; without it an empty paper is handed to the drawing.
   */
  paper?: Partial<Paper>;
  size?: number;
}

/** What paper a printer takes, at a glance. */
export function PaperThumb({ paper = {}, size = 56 }: PaperThumbProps) {
  const { colors } = useAppTheme();
  const drawn = drawThumb(paper, size);
  // Returns only after the hooks have run, so their order holds when the layout turns crowded.
  if (useCrowded()) return null;
  // The bands go in as children, which PaperShape paints over the sheet but under the bars of
  // text.
  return (
    <View {...HIDDEN}>
      <Svg width={size} height={size}>
        <PaperShape paper={drawn}>
          <Path d={boxesPath(drawn.bands)} fill={colors.chartTrack} />
        </PaperShape>
      </Svg>
    </View>
  );
}
