/*
 * Mounts a check mark that drives its opacity and scale from one animated value, `progress`,
 * running from 0 to 1 on a spring. Under reduced motion the value is 1 from the start and the mark
 * simply stands there.
 */
import { useEffect, useState } from 'react';
import { Animated, StyleSheet, type StyleProp, type ViewStyle } from 'react-native';

import { HAS_NATIVE_DRIVER } from '@/platform/hasNative';
import { motion } from '@/theme/motion';
import { useAppTheme } from '@/theme/useAppTheme';

import { SilentIcon } from './SilentIcon';
import { useReducedMotion } from '../motion/useMotion';

interface MarkProps {
  /** What has succeeded, for those who don't see the mark. */
  label?: string;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

interface SuccessMarkProps extends MarkProps {
  visible?: boolean;
}

/** The check mark that pops in when a record has been saved. A new `key` lets it pop again. */
export function SuccessMark({ visible = true, ...mark }: SuccessMarkProps) {
  // Hiding unmounts the mark and drops its progress, so showing it again starts a new pop from 0.
  return visible ? <PoppingMark {...mark} /> : null;
}

function PoppingMark({ label, style, testID }: MarkProps) {
  const { colors } = useAppTheme();
  const reduced = useReducedMotion();
  // The initialiser runs once per mount, so rerenders keep the same value and don't restart the
  // pop.
  const [progress] = useState(() => new Animated.Value(reduced ? 1 : 0));

  // If reduced motion is switched on midway, the cleanup first stops the spring and then the value
  // jumps to 1, which leaves the mark fully shown.
  useEffect(() => {
    if (reduced) {
      progress.setValue(1);
      return;
    }
    const pop = Animated.spring(progress, {
      toValue: 1,
      useNativeDriver: HAS_NATIVE_DRIVER,
      ...motion.spring.pop,
    });
    pop.start();
    return () => pop.stop();
  }, [progress, reduced]);

  // Full opacity is reached at half the way, when the scale is 0.8. At a progress of 1.1 the
  // opacity stays 1 while the scale goes on to 1.04.
  const opacity = progress.interpolate({ inputRange: [0, 0.5], outputRange: [0, 1], extrapolate: 'clamp' });
  // Not clamped: the spring overshoots, which makes the pop.
  const scale = progress.interpolate({ inputRange: [0, 1], outputRange: [0.6, 1] });

  return (
    <Animated.View
      accessible
      role="img"
      aria-label={label}
      style={[
        styles.mark,
        { backgroundColor: colors.successContainer, opacity, transform: [{ scale }] },
        style,
      ]}
      testID={testID}
    >
      <SilentIcon icon="check-circle" size={32} color={colors.success} />
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  mark: {
    width: 56,
    height: 56,
    borderRadius: 28,
    alignSelf: 'center',
    alignItems: 'center',
    justifyContent: 'center',
  },
});
