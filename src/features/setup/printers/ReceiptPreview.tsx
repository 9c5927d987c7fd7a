import { StyleSheet, View } from 'react-native';
import Svg, { Line, Path } from 'react-native-svg';

import { useLayoutWidth } from '@/components/layout/useMeasured';
import { useT } from '@/i18n/useLanguage';
import { radius } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { boxesPath, drawReceipt } from './paperDrawing';
import { INK, PaperShape } from './PaperShape';
import type { Paper } from './printerProfile';

interface ReceiptPreviewProps {
  paper?: Partial<Paper>;
  /** In one printed line; none for a page. */
  characters?: number;
  height?: number;
  testID?: string;
}

/** Shows what a printer's measures mean: the paper, its margins, and a line of characters. */
export function ReceiptPreview({ paper = {}, characters = 0, height = 200, testID }: ReceiptPreviewProps) {
  const t = useT();
  const { colors, app } = useAppTheme();
  const [width, measure] = useLayoutWidth();
  const drawn = drawReceipt(paper, characters, { width, height });

  const label = () => {
    if (!drawn) return t('setup.preview.empty');
    const shape = drawn.isRoll ? 'roll' : 'sheet';
    const chars = Math.round(characters);
    return t(chars > 0 ? `setup.preview.${shape}Chars` : `setup.preview.${shape}`, {
      width: paper.widthMm,
      length: paper.lengthMm,
      chars,
    });
  };

  return (
    <View
      accessible
      role="img"
      aria-label={label()}
      onLayout={measure}
      style={[styles.well, app.surfaces.well, { height }]}
      testID={testID}
    >
      {drawn && (
        <Svg width={width} height={height}>
          <PaperShape paper={drawn}>
            {drawn.marginLines.map((line, position) => (
              <Line
                key={position}
                {...line}
                stroke={colors.outline}
                strokeWidth={1}
                strokeDasharray={[4, 3]}
              />
            ))}
            <Path d={boxesPath(drawn.characters)} fill={colors.onSurfaceVariant} opacity={INK} />
          </PaperShape>
        </Svg>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  well: { borderRadius: radius.control, overflow: 'hidden' },
});
