import { useEffect, useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';
import { Icon } from 'react-native-paper';

import { HAS_NATIVE_DRIVER } from '@/platform/nativeDriver';
import { motion } from '@/theme/motion';
import { useAppTheme } from '@/theme/useAppTheme';

import type { SyncState } from './useSyncState';
import { toneColors } from '../display/statusTone';
import { HIDDEN } from '../motion/hidden';
import { useFocusLoop } from '../motion/useFocusLoop';

const SIZE = 20;
const PULSES = 3;
const HALF_PULSE_MS = 600;
const DIMMED = 0.35;

/** An icon for trouble, else a dot that pulses when the state has changed. */
export function SyncMark({ state }: { state: SyncState }) {
  const { colors } = useAppTheme();
  const color = toneColors(colors, state.tone).main;
  return (
    <View {...HIDDEN} style={styles.mark}>
      {state.icon ? (
        <Icon source={state.icon} size={SIZE} color={color} />
      ) : (
        <Dot key={state.key} color={color} />
      )}
    </View>
  );
}

function Dot({ color }: { color: string }) {
  const [opacity] = useState(() => new Animated.Value(1));
  const [isSettled, setIsSettled] = useState(false);
  const isPulsing = useFocusLoop(() => pulse(opacity), [opacity], { enabled: !isSettled });

  useEffect(() => {
    if (!isPulsing) return;
    const timer = setTimeout(() => setIsSettled(true), PULSES * 2 * HALF_PULSE_MS);
    return () => clearTimeout(timer);
  }, [isPulsing]);

  return <Animated.View style={[styles.dot, { backgroundColor: color, opacity: isPulsing ? opacity : 1 }]} />;
}

function pulse(opacity: Animated.Value): Animated.CompositeAnimation {
  const fade = (toValue: number) =>
    Animated.timing(opacity, {
      toValue,
      duration: HALF_PULSE_MS,
      easing: motion.easing.loop,
      useNativeDriver: HAS_NATIVE_DRIVER,
    });
  opacity.setValue(1);
  return Animated.loop(Animated.sequence([fade(DIMMED), fade(1)]));
}

const styles = StyleSheet.create({
  mark: { width: SIZE, height: SIZE, alignItems: 'center', justifyContent: 'center' },
  dot: { width: 8, height: 8, borderRadius: 4 },
});
