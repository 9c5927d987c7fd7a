/*
 * Draws an animated frame around a pressable and, when a rounded frame clips its ripple while
 * hitSlop reaches beyond it, a second pressable around both. The style is flattened and split
 * between wrapper, frame and inner pressable. Both pressables share one set of handlers, which
 * start the spring on the shared scale value before they call the caller's own callbacks.
 */
import { useEffect, useState, type ReactNode } from 'react';
import {
  Animated,
  Pressable,
  StyleSheet,
  type GestureResponderEvent,
  type PressableProps,
  type StyleProp,
  type ViewStyle,
} from 'react-native';

import { HAS_NATIVE_DRIVER } from '@/platform/hasNative';
import { motion } from '@/theme/motion';
import { useAppTheme } from '@/theme/useAppTheme';

import { useMotion } from './useMotion';
import { splitStyle } from '../layout/splitStyle';

export interface PressableScaleProps extends Omit<PressableProps, 'style' | 'children'> {
  scaleTo?: number;
  ripple?: boolean;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
}

/** A pressable surface that shrinks a little under the finger. */
export function PressableScale({
  scaleTo,
  ripple = true,
  hitSlop,
  disabled = false,
  style,
  children,
  onPressIn,
  onPressOut,
  ...pressable
}: PressableScaleProps) {
  const theme = useAppTheme();
  const { scale, pressIn, pressOut } = usePressScale(scaleTo);
  const flatStyle = StyleSheet.flatten(style) ?? {};
  // A disabled surface has no ripple, so it needs neither clipping nor a wrapper, even with
  // rounded corners and hitSlop.
  const hasRipple = ripple && !disabled;
  const isClipped = hasRipple && hasRoundedCorner(flatStyle);
  // A clipped frame would also clip the touches around it, so those go to a wrapper.
  const isWrapped = isClipped && Boolean(hitSlop);
  const { placement, frame, content } = splitStyle(flatStyle, isWrapped);
  // Kept apart because a later transform in a style array replaces an earlier one whole; the scale
  // is therefore appended to these.
  const transforms = Array.isArray(frame.transform) ? frame.transform : [];

  // Given to the wrapper too, so that a touch in the margin shrinks the surface and fires the same
  // callbacks as one on it.
  const pressHandlers = {
    onPress: pressable.onPress,
    onLongPress: pressable.onLongPress,
    disabled,
    onPressIn: (event: GestureResponderEvent) => {
      pressIn();
      onPressIn?.(event);
    },
    onPressOut: (event: GestureResponderEvent) => {
      pressOut();
      onPressOut?.(event);
    },
  };

  const surface = (
    <Animated.View
      style={[
        frame,
        isClipped && styles.clipped,
        isWrapped && styles.filling,
        { transform: [...transforms, { scale }] },
      ]}
    >
      <Pressable
        role="button"
        {...pressable}
        {...pressHandlers}
        hitSlop={isWrapped ? undefined : hitSlop}
        android_ripple={hasRipple ? { color: theme.colors.pressedOverlay, foreground: true } : undefined}
        // A browser draws the focus ring along it.
        style={[styles.filling, content, { borderRadius: flatStyle.borderRadius }]}
      >
        {children}
      </Pressable>
    </Animated.View>
  );

  if (!isWrapped) return surface;
  return (
    <Pressable
      {...pressHandlers}
      accessible={false}
      tabIndex={-1}
      importantForAccessibility="no"
      hitSlop={hitSlop}
      style={placement}
    >
      {surface}
    </Pressable>
  );
}

/**
 * One positive corner is enough: { borderRadius: 0, borderTopLeftRadius: 12 } counts as rounded.
 */
function hasRoundedCorner(style: ViewStyle): boolean {
  return Object.entries(style).some(([key, value]) => /^border.*Radius$/.test(key) && Number(value) > 0);
}

interface PressScale {
  scale: Animated.Value;
  pressIn: () => void;
  pressOut: () => void;
}

/** Lets a surface shrink a little while it is pressed. */
export function usePressScale(scaleTo = 0.97, { enabled = true } = {}): PressScale {
  const { reduced } = useMotion();
  // Created once and kept over all renders, so a render in the middle of a press doesn't lose the
  // running spring.
  const [scale] = useState(() => new Animated.Value(1));
  const isActive = enabled && !reduced;

  const springTo = (toValue: number, spring: { speed: number; bounciness: number }) => {
    scale.stopAnimation();
    // With motion reduced or the hook disabled the scale goes to 1 whatever the target, so pressIn
    // shrinks nothing.
    if (isActive) Animated.spring(scale, { toValue, useNativeDriver: HAS_NATIVE_DRIVER, ...spring }).start();
    else scale.setValue(1);
  };

  // Ends a spring that is still running when the component goes away.
  useEffect(() => () => scale.stopAnimation(), [scale]);

  return {
    scale,
    pressIn: () => springTo(scaleTo, motion.spring.pressIn),
    pressOut: () => springTo(1, motion.spring.pressOut),
  };
}

const styles = StyleSheet.create({
  clipped: { overflow: 'hidden' },
  filling: { flexGrow: 1 },
});
