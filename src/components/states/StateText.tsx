/*
 * Stacks a heading, up to two muted paragraphs and whatever children are given, such as buttons,
 * in a narrow centred column. `compact` picks the smaller heading and the smaller distance to what
 * stands above.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { Text } from '../display/Text';

interface StateTextProps {
  title: string;
  body?: string;
  /** A second thing worth knowing. */
  hint?: string;
  compact: boolean;
  children?: ReactNode;
}

/** The words under the picture of an empty or failed state, and what can be done about it. */
export function StateText({ title, body, hint, compact, children }: StateTextProps) {
  const { colors } = useAppTheme();
  // Shared by body and hint, so that both stand back behind the title in the same colour.
  const muted = { color: colors.onSurfaceVariant };
  return (
    <View style={[styles.block, { marginTop: compact ? spacing.md : spacing.lg }]}>
      <Text
        role="heading"
        variant={compact ? 'titleMedium' : 'titleLarge'}
        textBreakStrategy="balanced"
        style={styles.centred}
      >
        {title}
      </Text>
      {body && (
        <Text variant="bodyMedium" textBreakStrategy="balanced" style={[styles.centred, styles.body, muted]}>
          {body}
        </Text>
      )}
      {hint && (
        <Text variant="bodyMedium" textBreakStrategy="balanced" style={[styles.centred, styles.hint, muted]}>
          {hint}
        </Text>
      )}
      {children}
    </View>
  );
}

/**
 * `alignItems` centres each text as a box, and `textAlign` the lines within it; a text that wraps
 * needs both. The width limit keeps lines short on a wide screen.
 */
const styles = StyleSheet.create({
  block: { maxWidth: 360, alignItems: 'center' },
  centred: { textAlign: 'center' },
  body: { marginTop: spacing.sm },
  hint: { marginTop: spacing.xs },
});
