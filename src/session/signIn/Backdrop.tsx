/*
 * Fills a box with a slanting gradient. The box is laid out first with a flat colour; its measured
 * size then becomes state, and the SVG is drawn from that.
 */
import { useState } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { Defs, LinearGradient, Rect, Stop, Svg } from 'react-native-svg';

import { HIDDEN } from '@/components/motion/hidden';
import { useAppTheme } from '@/theme/useAppTheme';

/** The brand's green behind the sign-in, a little darker towards its foot. */
export function Backdrop({ style }: { style?: StyleProp<ViewStyle> }) {
  const { colors } = useAppTheme();
  // Null until the first layout. The flat background is also the gradient's first colour, so the
  // change to the SVG is slight.
  const [size, setSize] = useState<{ width: number; height: number } | null>(null);
  return (
    <View
      {...HIDDEN}
      onLayout={({ nativeEvent: { layout } }) => {
        // Sizes that aren't finite numbers are dropped, as the gradient's end is computed from
        // them: a box of 400 by 800 gives an end at (140, 800).
        if (Number.isFinite(layout.width) && Number.isFinite(layout.height)) setSize(layout);
      }}
      style={[style, styles.behind, { backgroundColor: colors.hero }]}
    >
      {size && (
        <Svg width={size.width} height={size.height}>
          <Defs>
            <LinearGradient
              id="loginBackdrop"
              gradientUnits="userSpaceOnUse"
              x1={0}
              y1={0}
              x2={size.width * 0.35}
              y2={size.height}
            >
              <Stop offset={0} stopColor={colors.hero} />
              <Stop offset={1} stopColor={colors.heroEnd} />
            </LinearGradient>
          </Defs>
          <Rect width={size.width} height={size.height} fill="url(#loginBackdrop)" />
        </Svg>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  behind: { pointerEvents: 'none', overflow: 'hidden' },
});
