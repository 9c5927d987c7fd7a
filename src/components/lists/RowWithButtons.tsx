import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { AppIconButton } from '../buttons/AppIconButton';
import { ACTION_ICONS } from '../display/icons';
import { useCrowded } from '../layout/useCrowded';

interface RowWithButtonsProps {
  /** The row, which mostly can be pressed itself. */
  children: ReactNode;
  /** Stand beside the row: no button may stand inside another. */
  buttons?: ReactNode;
  /** The last button, for what else can be done with the record. */
  menu?: { label: string; onPress: () => void };
  /** Whether the row is: its colour then goes on behind the buttons. */
  selected?: boolean;
}

/** A row with a menu or other small buttons of its own. */
export function RowWithButtons({ children, buttons, menu, selected = false }: RowWithButtonsProps) {
  const { colors } = useAppTheme();
  const isCrowded = useCrowded();
  return (
    <View style={[styles.line, selected && { backgroundColor: colors.secondaryContainer }]}>
      <View style={styles.row}>{children}</View>
      {(buttons || menu) && (
        <View style={[styles.buttons, isCrowded && styles.close]}>
          {buttons}
          {menu && (
            <AppIconButton
              icon={ACTION_ICONS.overflow}
              accessibilityLabel={menu.label}
              onPress={menu.onPress}
            />
          )}
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center' },
  row: { flex: 1 },
  // An icon has room of its own; the row's goes to its words.
  buttons: { flexDirection: 'row', marginStart: -spacing.lg, paddingEnd: spacing.xs },
  /** What is empty around the icons goes to the texts, so that a GSTIN fits beside them. */
  close: { marginStart: -spacing.xl, marginEnd: -spacing.xs, paddingEnd: 0 },
});
