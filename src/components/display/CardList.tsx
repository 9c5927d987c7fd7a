import { Children, Fragment, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { useContainerPadding } from '../layout/useContainerPadding';

interface CardListProps {
  divided?: boolean;
  children: ReactNode;
}

/** Rows that run to the edges of the card or page that they stand on. */
export function CardList({ divided = true, children }: CardListProps) {
  const { colors } = useAppTheme();
  const inset = useContainerPadding();
  const bleed = { marginHorizontal: -inset, paddingHorizontal: Math.max(0, inset - spacing.lg) };

  return (
    <View style={bleed}>
      {divided
        ? Children.toArray(children).map((row, index) => (
            <Fragment key={index}>
              {index > 0 && <View style={[styles.divider, { backgroundColor: colors.hairline }]} />}
              {row}
            </Fragment>
          ))
        : children}
    </View>
  );
}

/** Where the text of a row with a leading icon begins. */
const TEXT_START = 72;

const styles = StyleSheet.create({
  divider: { height: 1, marginLeft: TEXT_START },
});
