import { Text } from '@/components/display/Text';
import { usePane, useResponsive } from '@/components/layout/useResponsive';
import { useAppTheme } from '@/theme/useAppTheme';

/** Tells how much room a pane gives to what stands in it. */
export function PaneNote() {
  const { colors } = useAppTheme();
  const pane = usePane() ?? 'Whole screen';
  const { contentWidth, sizeClass } = useResponsive();
  return (
    <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
      {`${pane} · ${Math.round(contentWidth)} dp of content · ${sizeClass}`}
    </Text>
  );
}
