/*
 * Shows the sync state as a mark with words, either as a small pill or as a full row. One state
 * object feeds everything: its tone and icon shape the mark, its short words fill the pill, and
 * its spoken words fill the row and name the element for assistive technology. With a press
 * handler the whole thing is a button, without one a plain labelled image.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { Icon } from 'react-native-paper';

import { useT } from '@/i18n/useLanguage';
import { MovingView } from '@/platform/MovingView';
import { motion } from '@/theme/motion';
import { maxFontScale, radius, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { useSyncState, type SyncState } from './useConnectivity';
import { ACTION_ICONS } from '../display/icons';
import { SilentIcon } from '../display/SilentIcon';
import { toneColors } from '../display/statusTone';
import { Text } from '../display/Text';
import { HIDDEN } from '../motion/hidden';
import { useLoopSlot } from '../motion/LoopRegistry';
import { PressableScale } from '../motion/PressableScale';

interface SyncStatusIndicatorProps {
  /** A small pill, or a row as wide as its parent. */
  variant?: 'dot' | 'row';
  /** Opens the details. */
  onPress?: () => void;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/** Brings the pill up to the height of a touch target. */
const PILL_HIT_SLOP = { top: 8, bottom: 8 };

/** Says whether live updates arrive. */
export function SyncStatusIndicator({ variant = 'dot', onPress, style, testID }: SyncStatusIndicatorProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const state = useSyncState();
  const isRow = variant === 'row';

  // Shared by the pressable and the plain form below. The arrow at the end appears only in a row
  // that leads somewhere.
  const content = (
    <>
      <SyncMark state={state} />
      {isRow ? (
        <Text variant="bodyLarge" style={styles.words}>
          {state.spoken}
        </Text>
      ) : (
        <Text
          variant="labelLarge"
          maxFontSizeMultiplier={maxFontScale.chip}
          style={{ color: colors.onSurfaceVariant }}
        >
          {state.short}
        </Text>
      )}
      {isRow && onPress && <SilentIcon icon={ACTION_ICONS.next} />}
    </>
  );
  // The caller's style comes last, so it overrides the variant's own.
  const look = [isRow ? styles.row : [styles.pill, { backgroundColor: colors.surfaceContainerHigh }], style];

  // Nothing to press, so no button is announced. Being accessible as a whole, the view is read as
  // one element with the full spoken words, even where the pill shows the short ones.
  if (!onPress) {
    return (
      <View accessible role="img" aria-label={state.spoken} style={look} testID={testID}>
        {content}
      </View>
    );
  }
  return (
    <PressableScale
      onPress={onPress}
      scaleTo={1}
      hitSlop={isRow ? undefined : PILL_HIT_SLOP}
      aria-label={state.spoken}
      accessibilityHint={t('common.sync.detailsHint')}
      style={look}
      testID={testID}
    >
      {content}
    </PressableScale>
  );
}

const MARK_SIZE = 20;
/**
 * One pulse dims and comes back, which takes two halves: 3 * 2 * 600 = 3600 ms of movement in
 * total.
 */
const PULSES = 3;
const HALF_PULSE_MS = 600;
const DIMMED = 0.35;

/** An icon for trouble, else a dot that pulses when the state has changed. */
function SyncMark({ state }: { state: SyncState }) {
  const { colors } = useAppTheme();
  const color = toneColors(colors, state.tone).main;
  return (
    <View {...HIDDEN} style={styles.mark}>
      {state.icon ? (
        <Icon source={state.icon} size={MARK_SIZE} color={color} />
      ) : (
        <Dot key={state.key} color={color} />
      )}
    </View>
  );
}

/**
 * Lives as long as its state's key stays the same. Being settled is local state, so only a remount
 * under a new key makes it pulse again.
 */
function Dot({ color }: { color: string }) {
  const [isSettled, setIsSettled] = useState(false);
  // Asks for a loop only until the dot has settled, so a dot at rest makes no further claim to
  // one.
  const isPulsing = useLoopSlot({ enabled: !isSettled });

  useEffect(() => {
    // Without a running loop there is nothing to count; the timer starts once the loop does.
    if (!isPulsing) return;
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

/**
 * The pill is at least 32 high, and the hit slop of 8 above and below makes that 48 to touch. The
 * row, at 72, needs no slop.
 */
const styles = StyleSheet.create({
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-start',
    gap: spacing.xs,
    minHeight: 32,
    paddingHorizontal: spacing.md,
    borderRadius: radius.pill,
  },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.lg,
    minHeight: 72,
    paddingHorizontal: spacing.lg,
    paddingVertical: spacing.md,
  },
  words: { flex: 1 },
  mark: { width: MARK_SIZE, height: MARK_SIZE, alignItems: 'center', justifyContent: 'center' },
  dot: { width: 8, height: 8, borderRadius: 4 },
});
