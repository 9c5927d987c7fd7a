/*
 * Draws a thin track that measures its own width and, while visible, holds a bar. The bar sweeps
 * across when it gets a loop slot and otherwise lies still. The track stays mounted at its height
 * even when hidden, so what lies below does not jump when loading starts.
 */
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import { useT } from '@/i18n/useLanguage';
import { MovingView } from '@/platform/MovingView';
import { motion } from '@/theme/motion';
import { useAppTheme } from '@/theme/useAppTheme';

import { useLayoutWidth } from '../layout/useMeasured';
import { HIDDEN } from '../motion/hidden';
import { useLoopSlot } from '../motion/LoopRegistry';

interface TopProgressProps {
  visible?: boolean;
  /** Shows the bar without moving it. */
  still?: boolean;
  style?: StyleProp<ViewStyle>;
}

const SWEEP_MS = 1200;
const BAR_SHARE = 0.3;
const STILL_OPACITY = 0.4;

/** A thin bar along the top that runs while new data loads over what is shown. */
export function TopProgress({ visible = false, still = false, style }: TopProgressProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const [width, measure] = useLayoutWidth();
  // Without a slot the bar gets no width of its own and fills the track at reduced opacity, so
  // loading still shows.
  const isRunning = useLoopSlot({ priority: 'progress', enabled: visible && !still });

  // On a track 200 wide the bar is 60, and it travels from -60 to 200, out of sight at both ends.
  const barWidth = width * BAR_SHARE;
  // Announced as progress only while visible.
  const spoken = visible
    ? ({ accessible: true, role: 'progressbar', 'aria-label': t('common.states.updating') } as const)
    : HIDDEN;

  return (
    <View {...spoken} onLayout={measure} style={[styles.track, style]}>
      {visible && (
        <MovingView
          moving={isRunning}
          from={{ translateX: -barWidth }}
          to={{ translateX: width }}
          duration={SWEEP_MS}
          easing={motion.easing.loop}
          repeat="again"
          style={[
            styles.bar,
            { backgroundColor: colors.primary },
            isRunning ? { width: barWidth } : styles.still,
          ]}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  track: { height: 2, overflow: 'hidden' },
  bar: { height: '100%' },
  still: { opacity: STILL_OPACITY },
});
