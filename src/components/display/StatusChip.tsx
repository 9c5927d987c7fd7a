/*
 * Draws a rounded chip from a label, a tone and a variant. The tone yields four colours through
 * `chipColors`, the variant decides which of them go to the text and which to the frame, and
 * `SIZES` sets height, gap, text variant and icon size. To a screen reader the chip is one element
 * with a single label, which includes the count if there is one.
 */
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import { maxFontScale, radius, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { SilentIcon } from './SilentIcon';
import { chipColors, type StatusTone } from './statusTone';
import { Text } from './Text';
import { HIDDEN } from '../motion/hidden';

type StatusVariant = 'soft' | 'solid' | 'outline';

/** How a status of the server is shown; its table looks the label up when it is read. */
export interface StatusMeta {
  label: string;
  /** Shown in place of the label where there is little room. */
  shortLabel?: string;
  tone: StatusTone;
  icon?: string;
  variant?: StatusVariant;
}

/**
 * Takes over the optional looks of `StatusMeta`, but the label stays required. A short label is
 * not accepted, so the caller must choose between the two beforehand.
 */
interface StatusChipProps extends Partial<Omit<StatusMeta, 'shortLabel'>> {
  label: string;
  size?: 'sm' | 'md';
  /** A dot in place of the icon. */
  dot?: boolean;
  /**
   * Zero is a count like others and is shown; only undefined leaves it out.
   */
  count?: number;
  numberOfLines?: number;
  accessibilityLabel?: string;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

const SIZES = {
  sm: { minHeight: 24, gap: 4, text: 'labelMedium', icon: 14 },
  md: { minHeight: 28, gap: 6, text: 'labelLarge', icon: 16 },
} as const;

/** A status in a word or two. */
export function StatusChip({
  label,
  tone = 'neutral',
  icon,
  variant = 'soft',
  size = 'md',
  dot = false,
  count,
  numberOfLines,
  accessibilityLabel = label,
  style,
  testID,
}: StatusChipProps) {
  const { colors } = useAppTheme();
  const { minHeight, gap, text, icon: iconSize } = SIZES[size];
  // `main` and `onMain` serve the solid variant, `container` and `onContainer` the soft one.
  const { main, onMain, container, onContainer } = chipColors(colors, tone);
  // A neutral chip takes the outline colour for its border and dot; other tones use their main
  // colour.
  const edge = tone === 'neutral' ? colors.outline : main;
  // The text colour is taken out of the chosen entry, so that `frame` holds only what belongs on
  // the view: a background or a border.
  const { color, ...frame } = {
    soft: { color: onContainer, backgroundColor: container },
    solid: { color: onMain, backgroundColor: main },
    outline: { color: main, borderColor: edge, borderWidth: 1 },
  }[variant];
  // Shared by label and count, so that both keep the same size, colour and font scale cap.
  const textProps = {
    variant: text,
    maxFontSizeMultiplier: maxFontScale.chip,
    style: { color },
  };

  // A chip "Open" with a count of 3 is read as "Open, 3". The dot wins over an icon when both are
  // given, and on a solid chip it takes the text colour, since the main colour would vanish
  // against a background of the same colour.
  return (
    <View
      accessible
      aria-label={count === undefined ? accessibilityLabel : `${accessibilityLabel}, ${count}`}
      style={[styles.chip, { minHeight, gap }, frame, style]}
      testID={testID}
    >
      {dot ? (
        <View {...HIDDEN} style={[styles.dot, { backgroundColor: variant === 'solid' ? color : edge }]} />
      ) : (
        icon && <SilentIcon icon={icon} size={iconSize} color={color} />
      )}
      <Text
        {...textProps}
        numberOfLines={numberOfLines}
        textBreakStrategy="simple"
        style={[textProps.style, styles.label]}
      >
        {label}
      </Text>
      {count !== undefined && (
        <Text {...textProps} style={[textProps.style, styles.count]}>
          {count}
        </Text>
      )}
    </View>
  );
}

/**
 * When room is short only the label gives way; the count has no `flexShrink` and keeps its width.
 */
const styles = StyleSheet.create({
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-start',
    maxWidth: '100%',
    paddingHorizontal: 10,
    borderRadius: radius.pill,
  },
  dot: { width: spacing.sm, height: spacing.sm, borderRadius: radius.pill },
  label: { flexShrink: 1 },
  count: { opacity: 0.8 },
});
