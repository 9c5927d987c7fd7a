/*
 * Sets one string centred and in the theme's quieter text colour, with equal space above and
 * below.
 */
import { StyleSheet } from 'react-native';

import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { Text } from '../display/Text';

/** A short remark under a list. */
export function ListFootnote({ children }: { children: string }) {
  const { colors } = useAppTheme();
  return (
    <Text variant="bodyMedium" style={[styles.note, { color: colors.onSurfaceVariant }]}>
      {children}
    </Text>
  );
}

/**
 * The colour is added while rendering, since it depends on the current theme.
 */
const styles = StyleSheet.create({
  note: { textAlign: 'center', paddingVertical: spacing.lg },
});
