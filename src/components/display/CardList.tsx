import { Children, Fragment, type ReactNode } from 'react';
import { View } from 'react-native';

import { spacing } from '@/theme/tokens';

import { useContainerPadding } from '../layout/useContainerPadding';
import { RowDivider } from '../lists/RowDivider';
import { ROW_INSET } from '../lists/rowInset';

interface CardListProps {
  divided?: boolean;
  children: ReactNode;
}

/** Rows that run to the edges of the card or page that they stand on. */
export function CardList({ divided = true, children }: CardListProps) {
  const inset = useContainerPadding();
  const bleed = { marginHorizontal: -inset, paddingHorizontal: Math.max(0, inset - spacing.lg) };

  return (
    <View style={bleed}>
      {divided
        ? Children.toArray(children).map((row, index) => (
            <Fragment key={index}>
              {index > 0 && <RowDivider inset={ROW_INSET} />}
              {row}
            </Fragment>
          ))
        : children}
    </View>
  );
}
