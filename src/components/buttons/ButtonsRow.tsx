import { Children, isValidElement, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { spacing } from '@/theme/tokens';

import { AppButton } from './AppButton';
import { useCrowded } from '../layout/useCrowded';
import { useResponsive } from '../layout/useResponsive';

interface ButtonsRowProps {
  /** On a phone two stand in each line, equally wide, as in the row above or below. */
  paired?: boolean;
  children: ReactNode;
}

/** Buttons side by side, as far as there is room; on a phone they fill their lines. */
export function ButtonsRow({ paired = false, children }: ButtonsRowProps) {
  const { sizeClass } = useResponsive();
  const isCrowded = useCrowded();
  return (
    <View style={styles.row}>
      {sizeClass === 'compact'
        ? Children.map(children, (child) =>
            isValidElement(child) && child.type === AppButton ? (
              <View style={[styles.filling, paired && !isCrowded && styles.half]}>{child}</View>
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
  half: { flexBasis: '40%' },
});
