/*
 * Cancels its container's padding with a negative margin, so that rows reach the edges, and puts
 * dividers between them if asked.
 */
import { Children, Fragment, useRef, type ReactNode } from 'react';
import { View } from 'react-native';

import { SeenPlaces } from '@/platform/SeenPlaces';
import { spacing } from '@/theme/tokens';

import { useContainerPadding } from '../layout/useSurface';
import { insetBelow, RowDivider } from '../lists/RowDivider';

interface CardListProps {
  divided?: boolean;
  children: ReactNode;
  testID?: string;
}

/** Rows that run to the edges of the card or page that they stand on. */
export function CardList({ divided = true, children, testID }: CardListProps) {
  const inset = useContainerPadding();
  const list = useRef<View>(null);
  // Gives back only the part of the inset beyond spacing.lg: an inset 8 larger leaves 8, a smaller
  // one leaves 0.
  const padding = Math.max(0, inset - spacing.lg);
  // Drops null and boolean children, so a row left out by a condition gets no divider.
  const rows = Children.toArray(children);

  return (
    <View ref={list} style={{ marginHorizontal: -inset, paddingHorizontal: padding }} testID={testID}>
      <SeenPlaces of={list} order={rows} />
      {divided
        ? rows.map((row, index) => (
            <Fragment key={index}>
              {index > 0 && (
                <RowDivider inset={insetBelow(rows[index - 1])} style={{ marginEnd: -padding }} />
              )}
              {row}
            </Fragment>
          ))
        : children}
    </View>
  );
}
