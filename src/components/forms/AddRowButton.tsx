/*
 * Draws a full button in the shape of a dashed, empty row, with an optional icon before its title.
 * It holds no lines itself: what a press adds is up to the caller's `onPress`.
 */
import { StyleSheet } from 'react-native';

import { radius, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { SilentIcon } from '../display/SilentIcon';
import { Text } from '../display/Text';
import { useCrowded } from '../layout/useCrowded';
import { PressableScale } from '../motion/PressableScale';

interface AddRowButtonProps {
  title: string;
  icon?: string;
  onPress: () => void;
  testID?: string;
}

/** Adds a line to a form, from the place where that line will be. */
export function AddRowButton({ title, icon = 'plus', onPress, testID }: AddRowButtonProps) {
  const { colors } = useAppTheme();
  // Where space is short the icon goes and the title stays, since the title carries the meaning.
  const isCrowded = useCrowded();
  return (
    <PressableScale
      role="button"
      aria-label={title}
      scaleTo={0.98}
      onPress={onPress}
      style={[styles.row, { backgroundColor: colors.surface, borderColor: colors.primary }]}
      testID={testID}
    >
      {!isCrowded && <SilentIcon icon={icon} color={colors.primary} />}
      <Text variant="labelLarge" style={{ color: colors.primary }}>
        {title}
      </Text>
    </PressableScale>
  );
}

/**
 * A minimum height and vertical padding instead of a fixed height let the row grow when a long or
 * enlarged title wraps.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: spacing.sm,
    minHeight: 56,
    paddingHorizontal: spacing.lg,
    paddingVertical: spacing.sm,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderRadius: radius.card,
  },
});
