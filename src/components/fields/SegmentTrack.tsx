/*
 * Draws a row of equally wide buttons and, beneath the chosen one, an absolutely placed thumb. The
 * chosen index is found anew from `value` on each render, and `useThumbLeft` turns it into an
 * animated offset, so a press only calls `onChange` and the thumb moves once the caller passes the
 * new value back. The caller also supplies the segment width, which has to agree with the width
 * the buttons really get.
 */
import { useEffect, useRef, useState } from 'react';
import { Animated, Pressable, StyleSheet, View } from 'react-native';

import { chosenState, spoken } from '@/platform/controls';
import { HAS_NATIVE_DRIVER } from '@/platform/hasNative';
import { motion } from '@/theme/motion';
import { radius, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { ChipLabel, ChipCount } from './ChipLabel';
import type { ChoiceOption, OptionValue } from './choiceOption';
import { TRACK_FRAME } from './segmentFit';
import { SilentIcon } from '../display/SilentIcon';
import { HIDDEN } from '../motion/hidden';
import { useReducedMotion } from '../motion/useMotion';

interface SegmentTrackProps<Value extends OptionValue> {
  label: string;
  value?: Value | null;
  /**
   * Values must also differ as strings, because `String(option.value)` is the key and part of the
   * test ID: 1 and "1" would clash.
   */
  options: readonly ChoiceOption<Value>[];
  onChange: (value: Value) => void;
  disabled: boolean;
  /** Stands before the chosen label. */
  checkMark: boolean;
  height: number;
  segmentWidth: number;
  testID?: string;
}

const CHECK_SIZE = 16;
const TOUCH_HEIGHT = 48;

/** Options side by side on a track, with a thumb under the chosen one. */
export function SegmentTrack<Value extends OptionValue>({
  label,
  value,
  options,
  onChange,
  disabled,
  checkMark,
  height,
  segmentWidth,
  testID,
}: SegmentTrackProps<Value>) {
  const { colors, dark, app } = useAppTheme();
  // -1 when no option has the value. The thumb is then left out, and its offset waits at the first
  // segment, so a first choice of the third option slides in from there.
  const chosen = options.findIndex((option) => option.value === value);
  const thumbLeft = useThumbLeft(Math.max(0, chosen), segmentWidth);
  const innerHeight = height - TRACK_FRAME;
  // What each button lacks of the touch height, split between top and bottom. With an inner height
  // of 38 that is (48 - 38) / 2 = 5 on either side.
  const beyond = (TOUCH_HEIGHT - innerHeight) / 2;
  const thumbColor = dark ? colors.surfaceContainerLow : colors.surface;

  return (
    <View
      style={[
        styles.track,
        {
          height,
          borderColor: disabled ? colors.outlineVariant : colors.outline,
          backgroundColor: colors.surfaceContainerHighest,
        },
      ]}
    >
      {chosen >= 0 && (
        <Animated.View
          {...HIDDEN}
          style={[
            styles.thumb,
            !disabled && app.elevation.e1,
            { backgroundColor: disabled ? colors.surfaceDisabled : thumbColor },
            { width: segmentWidth, height: innerHeight, transform: [{ translateX: thumbLeft }] },
          ]}
        />
      )}
      {options.map((option, index) => {
        const isChosen = index === chosen;
        const enabledColor = isChosen ? colors.onSurface : colors.onSurfaceVariant;
        const color = disabled ? colors.onSurfaceDisabled : enabledColor;
        // A count of 0 is still shown and spoken; null and undefined give no badge.
        const count = typeof option.count === 'number' ? option.count : undefined;
        return (
          <Pressable
            key={String(option.value)}
            role="button"
            {...chosenState('button', isChosen)}
            {...spoken({ label: `${label}: ${option.label}`, value: count?.toString() })}
            disabled={disabled}
            hitSlop={{ top: beyond, bottom: beyond }}
            onPress={() => onChange(option.value)}
            style={styles.segment}
            testID={testID && `${testID}-${option.value}`}
          >
            {isChosen && checkMark && <SilentIcon icon="check" size={CHECK_SIZE} color={color} />}
            <ChipLabel color={color} selected={isChosen} numberOfLines={1}>
              {option.label}
            </ChipLabel>
            {count !== undefined && (
              <ChipCount
                count={count}
                color={color}
                background={isChosen ? colors.surfaceContainerHighest : colors.surface}
              />
            )}
          </Pressable>
        );
      })}
    </View>
  );
}

/** The thumb slides to another option, but keeps its place under one whose segment changes its width. */
function useThumbLeft(index: number, segmentWidth: number): Animated.Value {
  const reduced = useReducedMotion();
  const target = index * segmentWidth;
  // Made once and kept across renders, so a slide can go on from where the thumb is. It starts at
  // the target, hence no slide on mounting.
  const [left] = useState(() => new Animated.Value(target));
  const lastIndex = useRef(index);

  useEffect(() => {
    // Compared before the ref is overwritten. Going from index 0 to 1 at a width of 100 slides to
    // 100; if the width then becomes 120, the index is the same and the offset is set to 120
    // directly.
    const isAnother = lastIndex.current !== index;
    lastIndex.current = index;
    // Android tells the end of a slide later, also of one that goes nowhere: by then the width may be another.
    if (reduced || !isAnother) {
      left.setValue(target);
      return;
    }
    const slide = Animated.spring(left, {
      toValue: target,
      ...motion.spring.indicator,
      useNativeDriver: HAS_NATIVE_DRIVER,
    });
    slide.start();
    // Runs before the next effect and on unmounting, so an old slide can't pull the thumb back to
    // an outdated target.
    return () => slide.stop();
  }, [left, target, index, reduced]);

  return left;
}

/**
 * The thumb's `top` and `left` equal the track's padding, so an offset of 0 lies exactly under the
 * first segment.
 */
const styles = StyleSheet.create({
  track: { flexDirection: 'row', borderWidth: 1, borderRadius: radius.control, padding: spacing.xs },
  thumb: { position: 'absolute', top: spacing.xs, left: spacing.xs, borderRadius: radius.sm },
  segment: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: spacing.xs,
    paddingHorizontal: spacing.xs,
  },
});
