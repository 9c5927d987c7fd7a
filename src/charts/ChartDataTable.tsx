/*
 * Writes the figures of a chart as rows, each with a label, an optional caption below it and a
 * value at the right. The caller hands over finished texts in their final order; nothing is
 * formatted or sorted here. Each row is a single stop for a screen reader, which hears the same
 * texts joined by commas.
 */
import { StyleSheet, View } from 'react-native';

import { Text } from '@/components/display/Text';
import { radius, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

/** One figure of a chart, written out by the caller. */
export interface ChartTableRow {
  /**
   * Without it the label and the index make the key, as in "Cash-0", so that two rows with the
   * same label don't clash.
   */
  key?: string;
  label: string;
  value: string;
  caption?: string;
}

interface ChartDataTableProps {
  rows: readonly ChartTableRow[];
  visible?: boolean;
  testID?: string;
}

/** The figures of a chart as plain text. */
export function ChartDataTable({ rows, visible = true, testID }: ChartDataTableProps) {
  const { colors, app } = useAppTheme();
  // Closed or without rows it leaves nothing behind, not even the well with its testID.
  if (!visible || rows.length === 0) return null;
  return (
    <View style={[styles.well, app.surfaces.well]} testID={testID}>
      {rows.map(({ key, label, value, caption }, index) => (
        <View
          key={key ?? `${label}-${index}`}
          accessible
          aria-label={[label, value, caption].filter(Boolean).join(', ')}
          style={[styles.row, index > 0 && { borderTopWidth: 1, borderTopColor: colors.hairline }]}
        >
          <View style={styles.label}>
            <Text variant="bodyMedium">{label}</Text>
            {caption && (
              <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
                {caption}
              </Text>
            )}
          </View>
          <Text variant="bodyMedium" style={styles.value}>
            {value}
          </Text>
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  well: { borderRadius: radius.control, paddingHorizontal: spacing.md },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    minHeight: 40,
    paddingVertical: spacing.xs,
  },
  label: { flex: 1 },
  value: { maxWidth: '60%', textAlign: 'right', fontVariant: ['tabular-nums'] },
});
