/*
 * Fills the parent with a rounded diagonal gradient behind its content. The wrapping view is
 * stretched over the parent, reports its size on layout, and the drawing then takes that size in
 * place of per cent values. It takes no touches.
 */
import { useId } from 'react';
import { StyleSheet, View } from 'react-native';
import { Defs, LinearGradient, Rect, Stop, Svg } from 'react-native-svg';

import { radius } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { useMeasured } from '../layout/useMeasured';
import { HIDDEN } from '../motion/hidden';

/** The green of the hero card, darker towards its far corner. */
export function HeroBackground() {
  const { colors } = useAppTheme();
  // Each instance needs its own id for its fill to find its own gradient. React's ids can hold
  // punctuation that doesn't belong in `url(#…)`, so only letters and digits are kept.
  const gradientId = `hero${useId().replace(/[^A-Za-z0-9]/g, '')}`;
  // Measured, since on Android a drawing in per cent doesn't follow when the card grows.
  const [width = '100%', measureWidth] = useMeasured('width');
  // Per cent values serve only until the first layout has given a number.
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
  behind: { ...StyleSheet.absoluteFill, pointerEvents: 'none' },
});
