import { Children, isValidElement, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { spacing } from '@/theme/tokens';

import { AppButton } from './AppButton';
import { useResponsive } from '../layout/useResponsive';

/** What can be done next, side by side as far as there is room; on a phone the buttons fill their lines. */
export function ButtonsRow({ children }: { children: ReactNode }) {
  const { sizeClass } = useResponsive();
  return (
    <View style={styles.row}>
      {sizeClass === 'compact'
        ? Children.map(children, (child) =>
            isValidElement(child) && child.type === AppButton ? (
              <View style={styles.filling}>{child}</View>
            ) : (
              child
            ),
          )
        : children}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: spacing.sm },
  filling: { flexGrow: 1, maxWidth: '100%' },
});
