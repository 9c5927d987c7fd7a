/*
 * Draws the typed paper with its margins and characters, and says the same in words for screen
 * readers. On each render the typed text becomes numbers, and drawReceipt places them in a box of
 * measured width and fixed height. Its result decides both the picture and the label.
 */
import { StyleSheet, View } from 'react-native';
import Svg, { Line, Path } from 'react-native-svg';

import { AppCard } from '@/components/cards/AppCard';
import { InfoNote } from '@/components/feedback/InfoNote';
import { useLayoutWidth } from '@/components/layout/useMeasured';
import { useT } from '@/i18n/useLanguage';
import { radius } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { boxesPath, drawReceipt } from './paperDrawing';
import { INK, PaperShape } from './PaperShape';
import { charactersOf, paperOf, type PrinterFields } from './printerFields';
import { describePaper } from './printerTexts';

/**
 * Shared by the drawing, the Svg and the box around it, which have to agree.
 */
const HEIGHT = 200;

/** Shows what a printer's measures mean: the paper, its margins, and a line of characters. */
export function ReceiptPreview({ fields }: { fields: PrinterFields }) {
  const t = useT();
  const { colors, app } = useAppTheme();
  const [width, measure] = useLayoutWidth();
  const paper = paperOf(fields);
  // Page printers give null and unfinished typing may give no number; both count as 0, a paper
  // without characters.
  const characters = charactersOf(fields) || 0;
  const drawn = drawReceipt(paper, characters, { width, height: HEIGHT });

  const label = () => {
    if (!drawn) return t('setup.preview.empty');
    const shape = drawn.isRoll ? 'roll' : 'sheet';
    // Rounded before the comparison, so 42.5 is read out as 43, and 0.4 as no characters at all.
    const chars = Math.round(characters);
    return t(chars > 0 ? `setup.preview.${shape}Chars` : `setup.preview.${shape}`, {
      width: paper.widthMm,
      length: paper.lengthMm,
      chars,
    });
  };

  // The box is there even with nothing drawn, since its layout supplies the width that the drawing
  // needs.
  return (
    <AppCard
      icon="eye-outline"
      title={t('setup.printerForm.preview')}
      subtitle={paper.widthMm > 0 ? describePaper(paper) : t('setup.printerForm.setWidth')}
    >
      <View
        accessible
        role="img"
        aria-label={label()}
        onLayout={measure}
        style={[styles.well, app.surfaces.well, { height: HEIGHT }]}
        testID="printer-preview"
      >
        {drawn && (
          <Svg width={width} height={HEIGHT}>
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
      <InfoNote compact>{t('setup.printerForm.manualHint')}</InfoNote>
    </AppCard>
  );
}

const styles = StyleSheet.create({
  well: { borderRadius: radius.control, overflow: 'hidden' },
});
