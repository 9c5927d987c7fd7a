import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { TouchableRipple } from 'react-native-paper';

import { radius, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { Text } from '../display/Text';
import { TurningChevron } from '../display/TurningChevron';

interface DisclosureButtonProps {
  title: string;
  /** Whether the block that it controls is open; the caller opens and closes it. */
  expanded?: boolean;
  onPress?: () => void;
  size?: 'sm' | 'md';
  disabled?: boolean;
  accessibilityLabel?: string;
  accessibilityHint?: string;
  testID?: string;
  style?: StyleProp<ViewStyle>;
}

/** Brings the small button up to the height of a touch target. */
const SMALL_HIT_SLOP = { top: 4, bottom: 4 };

/** Shows or hides the block below it. */
export function DisclosureButton({
  title,
  expanded = false,
  onPress,
  size = 'md',
  disabled = false,
  accessibilityLabel = title,
  accessibilityHint,
  testID,
  style,
}: DisclosureButtonProps) {
  const { colors } = useAppTheme();
  const color = disabled ? colors.onSurfaceDisabled : colors.primary;
  const isSmall = size === 'sm';
  return (
    <TouchableRipple
      role="button"
      aria-label={accessibilityLabel}
      aria-expanded={expanded}
      accessibilityHint={accessibilityHint}
      disabled={disabled}
      onPress={onPress}
      hitSlop={isSmall ? SMALL_HIT_SLOP : undefined}
      rippleColor={colors.pressedOverlay}
      testID={testID}
      style={[styles.button, style]}
    >
      <View style={[styles.content, isSmall && styles.small]}>
        <Text variant="labelLarge" style={[styles.title, { color }]}>
          {title}
        </Text>
        <TurningChevron isOpen={expanded} size={20} color={color} />
      </View>
    </TouchableRipple>
  );
}

const styles = StyleSheet.create({
  /** The button's words begin where those above do. */
  button: {
    alignSelf: 'flex-start',
    marginLeft: -spacing.md,
    borderRadius: radius.control,
    overflow: 'hidden',
  },
  content: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: 48,
    gap: spacing.sm,
    paddingHorizontal: spacing.md,
  },
  small: { minHeight: 40 },
  title: { flexShrink: 1 },
});
