import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import type { ColorName } from '@/theme/palette';
import { maxFontScale, radius, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { SilentIcon } from './SilentIcon';
import { Text } from './Text';
import { HIDDEN } from '../motion/hidden';

export type StatusTone = 'success' | 'warning' | 'error' | 'info' | 'primary' | 'neutral';
export type StatusVariant = 'soft' | 'solid' | 'outline';

/** How a status of the server is shown; its table looks the label up when it is read. */
export interface StatusMeta {
  label: string;
  tone: StatusTone;
  icon?: string;
  variant?: StatusVariant;
}

interface StatusChipProps extends Partial<StatusMeta> {
  label: string;
  size?: 'sm' | 'md';
  /** A dot in place of the icon. */
  dot?: boolean;
  count?: number;
  numberOfLines?: number;
  accessibilityLabel?: string;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

interface ToneColors {
  soft: { background: ColorName; content: ColorName };
  solid: { background: ColorName; content: ColorName };
  outline: { border: ColorName; content: ColorName };
}

const TONES: Record<StatusTone, ToneColors> = {
  success: {
    soft: { background: 'successContainer', content: 'success' },
    solid: { background: 'success', content: 'onSuccess' },
    outline: { border: 'success', content: 'success' },
  },
  warning: {
    soft: { background: 'warningContainer', content: 'warning' },
    solid: { background: 'warning', content: 'onWarning' },
    outline: { border: 'warning', content: 'warning' },
  },
  error: {
    soft: { background: 'errorContainer', content: 'onErrorContainer' },
    solid: { background: 'error', content: 'onError' },
    outline: { border: 'error', content: 'error' },
  },
  info: {
    soft: { background: 'infoContainer', content: 'info' },
    solid: { background: 'info', content: 'onInfo' },
    outline: { border: 'info', content: 'info' },
  },
  primary: {
    soft: { background: 'primaryContainer', content: 'onPrimaryContainer' },
    solid: { background: 'primary', content: 'onPrimary' },
    outline: { border: 'primary', content: 'primary' },
  },
  neutral: {
    soft: { background: 'surfaceContainerHighest', content: 'onSurfaceVariant' },
    solid: { background: 'onSurfaceVariant', content: 'surface' },
    outline: { border: 'outline', content: 'onSurfaceVariant' },
  },
};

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
  const looks = TONES[tone] ?? TONES.neutral;
  const contentColor = colors[looks[variant].content];
  const dotColor = variant === 'solid' ? contentColor : colors[looks.outline.border];
  const textProps = {
    variant: text,
    maxFontSizeMultiplier: maxFontScale.chip,
    style: { color: contentColor },
  };
  const frame =
    variant === 'outline'
      ? { borderWidth: 1, borderColor: colors[looks.outline.border] }
      : { backgroundColor: colors[looks[variant].background] };

  return (
    <View
      accessible
      aria-label={count === undefined ? accessibilityLabel : `${accessibilityLabel}, ${count}`}
      style={[styles.chip, { minHeight, gap }, frame, style]}
      testID={testID}
    >
      {dot ? (
        <View {...HIDDEN} style={[styles.dot, { backgroundColor: dotColor }]} />
      ) : (
        icon && <SilentIcon icon={icon} size={iconSize} color={contentColor} />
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
