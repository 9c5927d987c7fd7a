/*
 * Draws the mark of a sync state in a fixed square, so that icon and dot take the same room. The
 * dot is keyed by the state's key: a new key mounts a new dot, which pulses afresh, while a render
 * with the same key leaves a settled dot at rest.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Icon } from 'react-native-paper';

import { MovingView } from '@/platform/MovingView';
import { motion } from '@/theme/motion';
import { useAppTheme } from '@/theme/useAppTheme';

import type { SyncState } from './useSyncState';
import { toneColors } from '../display/statusTone';
import { HIDDEN } from '../motion/hidden';
import { useLoopSlot } from '../motion/useLoopSlot';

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
  const [isSettled, setIsSettled] = useState(false);
  const isPulsing = useLoopSlot({ enabled: !isSettled });

  // The count starts when the loop does, not at mount. If the loop stops early, the timer is
  // cleared and a later start counts in full.
  useEffect(() => {
    if (!isPulsing) return;
    // A pulse is one way out and one back, so 3 * 2 * 600 gives 3600 ms.
    const timer = setTimeout(() => setIsSettled(true), PULSES * 2 * HALF_PULSE_MS);
    return () => clearTimeout(timer);
  }, [isPulsing]);

  return (
    <MovingView
      moving={isPulsing}
      to={{ opacity: DIMMED }}
      duration={HALF_PULSE_MS}
      easing={motion.easing.loop}
      repeat="back"
      style={[styles.dot, { backgroundColor: color }]}
    />
  );
}

const styles = StyleSheet.create({
  mark: { width: SIZE, height: SIZE, alignItems: 'center', justifyContent: 'center' },
  dot: { width: 8, height: 8, borderRadius: 4 },
});
