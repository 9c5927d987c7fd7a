/*
 * Draws a pressable box that looks like a search field but takes no typing; a press calls
 * `onPress`. Without `onScanPress` the box stands alone and has a scan badge at its end unless
 * `scan` is false. With `onScanPress` it shares a row with a ScanButton and loses the badge, so
 * that scanning isn't shown twice.
 */
import type { Ref } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import { ACTION_ICONS } from '@/components/display/icons';
import { SilentIcon } from '@/components/display/SilentIcon';
import { Text } from '@/components/display/Text';
import { useSearchBackground } from '@/components/fields/SearchInput';
import type { Surface } from '@/components/layout/useSurface';
import { PressableScale } from '@/components/motion/PressableScale';
import { radius, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { ScanButton } from './ScanButton';

interface SearchTriggerProps {
  placeholder: string;
  onPress: () => void;
  /** Show that there is a scanner behind it, too. */
  scan?: boolean;
  /** Adds a barcode button of its own. */
  onScanPress?: () => void;
  disabled?: boolean;
  container?: Surface;
  accessibilityHint?: string;
  /**
   * Travels with the other props to the pressable field, so it doesn't point at the row, even when
   * there is a barcode button.
   */
  ref?: Ref<View>;
  /**
   * Applies to the outermost view: the row when there is a barcode button, otherwise the field.
   */
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/** Looks like a search field, and opens a search somewhere else. */
export function SearchTrigger({ onScanPress, style, ...trigger }: SearchTriggerProps) {
  if (!onScanPress) return <TriggerField {...trigger} style={style} />;
  // Both are read here but stay in `trigger`, so the field and the barcode button are disabled
  // together and get the same test ID.
  const { disabled = false, testID } = trigger;
  return (
    <View style={[styles.row, style]}>
      <TriggerField {...trigger} scan={false} style={styles.stretched} />
      <ScanButton onPress={onScanPress} disabled={disabled} testID={testID} />
    </View>
  );
}

/**
 * The scan badge is only a picture within the one pressable, so a press on it calls `onPress` too.
 * Leaving out `scan` shows it, which is why the row above passes false.
 */
function TriggerField({
  placeholder,
  scan = true,
  disabled = false,
  container,
  style,
  ...pressable
}: Omit<SearchTriggerProps, 'onScanPress'>) {
  const { colors } = useAppTheme();
  const backgroundColor = useSearchBackground(container);
  const color = disabled ? colors.onSurfaceDisabled : colors.onSurfaceVariant;
  return (
    <PressableScale
      {...pressable}
      scaleTo={0.98}
      disabled={disabled}
      aria-label={placeholder}
      style={[
        styles.field,
        { backgroundColor, borderColor: disabled ? colors.outlineVariant : colors.outline },
        style,
      ]}
    >
      <SilentIcon icon={ACTION_ICONS.search} color={color} />
      <Text variant="bodyLarge" numberOfLines={1} style={[styles.stretched, { color }]}>
        {placeholder}
      </Text>
      {scan && (
        <View style={[styles.scan, { backgroundColor: disabled ? colors.surfaceDisabled : colors.primary }]}>
          <SilentIcon
            icon={ACTION_ICONS.scan}
            color={disabled ? colors.onSurfaceDisabled : colors.onPrimary}
          />
        </View>
      )}
    </PressableScale>
  );
}

/**
 * At its smallest the field has 54 inside its borders, so the 40 high badge keeps 7 above and
 * below.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  stretched: { flex: 1 },
  field: {
    minHeight: 56,
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    paddingLeft: spacing.md,
    borderWidth: 1,
    borderRadius: radius.control,
  },
  scan: {
    width: 40,
    height: 40,
    marginRight: spacing.sm,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.sm,
  },
});
