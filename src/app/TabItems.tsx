/*
 * Draws a pressable tab for each route in a bottom-tab navigator's state and turns presses into
 * navigator events. The outer component finds the focused route by position and gives each tab its
 * options and handlers; the inner one adds colours, badge and animation. No selection is kept
 * here: a press goes to the navigator, and the highlight moves only when a new state comes back
 * through the props.
 */
import type { BottomTabBarProps, BottomTabNavigationOptions } from '@react-navigation/bottom-tabs';
import { Animated, Pressable, StyleSheet, View } from 'react-native';

import { NavBadge } from '@/components/display/CountBadge';
import { Text } from '@/components/display/Text';
import { HIDDEN } from '@/components/motion/hidden';
import { useMovingValue } from '@/components/motion/useMovingValue';
import { useSectionBadge } from '@/notifications/useBadges';
import { pressOnSpace } from '@/platform/controls';
import { motion } from '@/theme/motion';
import { maxFontScale, radius, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

interface TabItemsProps extends Pick<BottomTabBarProps, 'state' | 'descriptors' | 'navigation'> {
  variant: TabVariant;
}

/** One tab for each section that the user may open. */
export function TabItems({ state, descriptors, navigation, variant }: TabItemsProps) {
  return state.routes.map((route, position) => {
    const isFocused = position === state.index;
    const open = () => {
      // The event goes out even for the focused tab, so listeners hear a press on the section that
      // is already open. It must come before navigating, because a listener may call
      // preventDefault to stop the move.
      const press = navigation.emit({ type: 'tabPress', target: route.key, canPreventDefault: true });
      // With state.index 1, a press on position 1 only emits, while a press on position 2 emits
      // and then navigates unless a listener prevented it.
      if (!isFocused && !press.defaultPrevented) navigation.navigate(route.name, route.params);
    };
    return (
      <TabItem
        key={route.key}
        name={route.name}
        options={descriptors[route.key]?.options ?? {}}
        focused={isFocused}
        variant={variant}
        onPress={open}
        onLongPress={() => navigation.emit({ type: 'tabLongPress', target: route.key })}
      />
    );
  });
}

/** A low bar has the name beside the icon. */
type TabVariant = 'bar' | 'lowBar' | 'rail';

interface TabItemProps {
  name: string;
  options: BottomTabNavigationOptions;
  focused: boolean;
  /**
   * Also the key into the styles below, so a new variant needs a style of the same name.
   */
  variant: TabVariant;
  onPress: () => void;
  onLongPress: () => void;
}

/**
 * Given to the icon and used for the box around it; the two must agree, or the icon no longer
 * fills its box.
 */
const ICON_SIZE = 24;

/** A section's icon on a pill that opens when the section is chosen, and its name. */
function TabItem({ name, options, focused, variant, onPress, onLongPress }: TabItemProps) {
  const { colors, fonts } = useAppTheme();
  const { count, hint } = useSectionBadge(name);
  // One value drives both the opacity and the width of the pill: at 0.5 it is half opaque and
  // scaled to 0.4 + 0.5 × 0.6 = 0.7. The pill stays mounted at 0, so it can also fade out.
  const chosen = useMovingValue(focused ? 1 : 0, { easing: motion.easing.emphasizedDecelerate });
  const iconColor = focused ? colors.onPrimaryContainer : colors.onSurfaceVariant;

  return (
    <Pressable
      role="tab"
      aria-selected={focused}
      aria-label={options.tabBarAccessibilityLabel}
      accessibilityHint={hint}
      testID={`tab-${name}`}
      {...pressOnSpace(onPress)}
      onPress={onPress}
      onLongPress={onLongPress}
      style={styles[variant]}
    >
      {({ pressed }) => (
        <>
          <View style={[styles.indicator, variant !== 'bar' && styles.narrowIndicator]}>
            <Animated.View
              style={[
                styles.pill,
                {
                  backgroundColor: colors.primaryContainer,
                  opacity: chosen,
                  transform: [{ scaleX: chosen.interpolate({ inputRange: [0, 1], outputRange: [0.4, 1] }) }],
                },
              ]}
            />
            {pressed && <View style={[styles.pill, { backgroundColor: colors.pressedOverlay }]} />}
            <View {...HIDDEN} style={styles.icon}>
              {options.tabBarIcon?.({ focused, color: iconColor, size: ICON_SIZE })}
              <NavBadge count={count} />
            </View>
          </View>
          <Text
            variant="labelMedium"
            numberOfLines={1}
            maxFontSizeMultiplier={maxFontScale.nav}
            style={[
              variant !== 'lowBar' && styles.labelBelow,
              { color: colors.onSurfaceVariant },
              focused && {
                color: colors.onSurface,
                fontFamily: fonts.kpiMedium.fontFamily,
                fontWeight: '700',
              },
            ]}
          >
            {options.title ?? name}
          </Text>
        </>
      )}
    </Pressable>
  );
}

/**
 * The narrow indicator comes later in the style array and so replaces only the width, 64 by 56. A
 * low bar lays out in a row and parts icon and name by its gap, which is why its label goes
 * without the top margin.
 */
const styles = StyleSheet.create({
  bar: { flex: 1, alignItems: 'center', paddingTop: spacing.md },
  lowBar: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: spacing.xs,
  },
  rail: { minHeight: 64, alignItems: 'center', justifyContent: 'center' },
  indicator: { width: 64, height: 32, alignItems: 'center', justifyContent: 'center' },
  narrowIndicator: { width: 56 },
  pill: { ...StyleSheet.absoluteFill, borderRadius: radius.pill },
  icon: { width: ICON_SIZE, height: ICON_SIZE },
  labelBelow: { marginTop: spacing.xs, textAlign: 'center' },
});
