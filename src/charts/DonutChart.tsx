/*
 * Draws segments as arcs of a ring, with an optional label and figure in the hole. The arcs are
 * made from what useSteadyData gives back, the spoken summary from the segments as they came in.
 * One data key serves both the steadying and the motion. The figure in the middle is whatever the
 * caller passes; it isn't added up here.
 */
import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import { Path } from 'react-native-svg';

import { useT } from '@/i18n/useLanguage';
import { maxFontScale } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { ChartPicture, ChartText } from './drawing/ChartPicture';
import { arcPath } from './drawing/paths';
import { resolveColor } from './drawing/resolveColor';
import { useChartMotion } from './drawing/useChartMotion';
import { dataKeyOf, useSteadyData } from './drawing/useSteadyData';
import { valueFormatters, type ValueType, type ValueUnit } from './drawing/valueFormats';
import { donutArcs } from './shares/arcs';
import { Ring, RingFigure } from './shares/Ring';
import { DRAWN_FIELDS, type ChartSegment } from './shares/series';
import { compositionSummary } from './shares/shareText';

interface DonutChartProps {
  segments: readonly ChartSegment[];
  valueType?: ValueType;
  /** The unit of the values, when they are quantities. */
  unit?: ValueUnit;
  /**
   * The outer diameter; the breadth of the ring is taken off inwards.
   */
  size?: number;
  /** The breadth of the ring. */
  thickness?: number;
  centerLabel?: string;
  /** The figure under the label. */
  centerValue?: ReactNode;
  animate?: boolean;
  testID?: string;
  accessibilityLabel?: string;
}

/** The part of the hole's diameter that a line of text can take. */
const TEXT_SHARE = 0.82;
const LEAST_FONT_SIZE = 11;

/** The parts of a whole as a ring, with their sum in its middle. */
export function DonutChart({
  segments,
  valueType,
  unit,
  size = 140,
  thickness = 18,
  centerLabel,
  centerValue,
  animate,
  testID,
  accessibilityLabel,
}: DonutChartProps) {
  const t = useT();
  const theme = useAppTheme();
  // DRAWN_FIELDS names the fields that go into the key, so a field that the drawing comes to
  // depend on belongs there too. Both hooks below need the same key.
  const dataKey = dataKeyOf(segments, DRAWN_FIELDS);
  const drawn = useSteadyData(segments, dataKey);
  const { entrance, fade } = useChartMotion({ animate, dataKey });

  // With the default size of 140 and thickness of 18 the radii are 70 and 52. The hole is then 104
  // wide, of which the label may take 0.82, about 85. The thickness has to stay below half the
  // size, or no hole is left.
  const outer = size / 2;
  const inner = outer - thickness;
  // Handed over as a function, so the summary is not put together before it is called for.
  const spoken = () => compositionSummary(segments, valueFormatters(valueType, { unit }).exact, t);

  return (
    <ChartPicture
      accessibilityLabel={accessibilityLabel}
      spoken={spoken}
      fade={fade}
      style={styles.chart}
      testID={testID}
    >
      <Ring
        size={size}
        entrance={entrance}
        center={
          <>
            {centerLabel && (
              <ChartText
                maxFontSizeMultiplier={maxFontScale.kpi}
                style={{ maxWidth: 2 * inner * TEXT_SHARE }}
              >
                {centerLabel}
              </ChartText>
            )}
            {centerValue !== undefined && (
              <RingFigure variant="titleMedium" room={2 * inner} share={TEXT_SHARE} floor={LEAST_FONT_SIZE}>
                {centerValue}
              </RingFigure>
            )}
          </>
        }
      >
        {donutArcs(drawn, theme.app.chart.donutGapDegrees).map(({ key, color, start, end }) => (
          <Path
            key={key}
            d={arcPath({ cx: outer, cy: outer, outer, inner, start, end })}
            fill={resolveColor(theme, color)}
          />
        ))}
      </Ring>
    </ChartPicture>
  );
}

const styles = StyleSheet.create({
  chart: { alignSelf: 'center' },
});
