import { useId, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Defs, G, LinearGradient, Rect, Stop, Svg } from 'react-native-svg';

import { maxFontScale, radius, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { useLayoutWidth, useMeasured } from '../layout/useMeasured';
import { useResponsive } from '../layout/useResponsive';
import { useContainerPadding } from '../layout/useSurface';
import { HIDDEN } from '../motion/hidden';

interface HeroTopProps {
  /** Draws the pharmacy's sign beside the content, where there is room for it. */
  motif: boolean;
  children: ReactNode;
}

/** With less width the figure needs all of it. */
const LEAST_WIDTH_FOR_MOTIF = 240;
const MOTIF_SIDE = 72;

/** The top of a hero card: a label with its key figure. */
export function HeroTop({ motif, children }: HeroTopProps) {
  const { contentWidth, fontScale } = useResponsive();
  const [width, measure] = useLayoutWidth(contentWidth - 2 * useContainerPadding());
  const hasRoom = width >= LEAST_WIDTH_FOR_MOTIF && fontScale <= maxFontScale.kpi;
  return (
    <View onLayout={measure} style={styles.row}>
      <View style={styles.content}>{children}</View>
      {motif && hasRoom && <HeroMotif />}
    </View>
  );
}

/** A capsule and a cross. */
function HeroMotif() {
  const { colors, dark } = useAppTheme();
  return (
    <View {...HIDDEN} style={styles.motif}>
      <Svg width={MOTIF_SIDE} height={MOTIF_SIDE}>
        <Rect
          y={21}
          width={MOTIF_SIDE}
          height={30}
          rx={15}
          rotation={-30}
          originX={MOTIF_SIDE / 2}
          originY={MOTIF_SIDE / 2}
          fill={colors.accent}
          fillOpacity={dark ? 0.1 : 0.14}
        />
        <G opacity={dark ? 0.06 : 0.08} fill={colors.onHero}>
          <Rect x={46} y={4} width={8} height={24} rx={2} />
          <Rect x={38} y={12} width={24} height={8} rx={2} />
        </G>
      </Svg>
    </View>
  );
}

/** The green of the hero card, darker towards its far corner. */
export function HeroBackground() {
  const { colors } = useAppTheme();
  const gradientId = `hero${useId().replace(/[^A-Za-z0-9]/g, '')}`;
  // Measured, since on Android a drawing in per cent doesn't follow when the card grows.
  const [width = '100%', measureWidth] = useMeasured('width');
  const [height = '100%', measureHeight] = useMeasured('height');

  return (
    <View
      {...HIDDEN}
      onLayout={(event) => {
        measureWidth(event);
        measureHeight(event);
      }}
      style={styles.behind}
    >
      <Svg width={width} height={height}>
        <Defs>
          <LinearGradient id={gradientId} x1={0} y1={0} x2={1} y2={1}>
            <Stop offset={0} stopColor={colors.hero} />
            <Stop offset={1} stopColor={colors.heroEnd} />
          </LinearGradient>
        </Defs>
        <Rect width={width} height={height} rx={radius.hero} ry={radius.hero} fill={`url(#${gradientId})`} />
      </Svg>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'flex-start' },
  content: { flex: 1 },
  motif: { marginLeft: spacing.sm },
  behind: { ...StyleSheet.absoluteFill, pointerEvents: 'none' },
});
