/*
 * Shows a label, a value and an optional detail in a tinted well. The cell is one accessible
 * element, so a screen reader gets a single sentence instead of separate texts.
 */
import { StyleSheet, View } from 'react-native';

import { radius, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { SilentIcon } from '../display/SilentIcon';
import { Text } from '../display/Text';

interface FactCellProps {
  label: string;
  value: string;
  /**
   * Stands below the value and joins it in the spoken label: "Pack" with "30" and "tablets" is
   * read as "Pack: 30, tablets".
   */
  detail?: string;
  icon?: string;
  /** Gives all digits the same width, for codes and numbers. */
  tabular?: boolean;
  testID?: string;
}

/** One fact of a record, with its name above it. */
export function FactCell({ label, value, detail, icon, tabular = false, testID }: FactCellProps) {
  const { colors, app } = useAppTheme();
  const quiet = { color: colors.onSurfaceVariant };
  return (
    <View
      accessible
      aria-label={`${label}: ${detail ? `${value}, ${detail}` : value}`}
      style={[app.surfaces.well, styles.cell]}
      testID={testID}
    >
      <View style={styles.label}>
        {icon && <SilentIcon icon={icon} size={16} />}
        <Text variant="labelMedium" style={[styles.labelText, quiet]}>
          {label}
        </Text>
      </View>
      <Text variant="bodyLarge" selectable style={tabular && styles.tabular}>
        {value}
      </Text>
      {detail && (
        <Text variant="bodyMedium" style={quiet}>
          {detail}
        </Text>
      )}
    </View>
  );
}

/**
 * Cells grow to share the space left in a row. The label may shrink, so that a long one wraps
 * beside its icon instead of running out of the cell.
 */
const styles = StyleSheet.create({
  cell: { flexGrow: 1, gap: spacing.xs, padding: spacing.md, borderRadius: radius.control },
  label: { flexDirection: 'row', alignItems: 'center', gap: spacing.xs },
  labelText: { flexShrink: 1 },
  tabular: { fontVariant: ['tabular-nums'] },
});
