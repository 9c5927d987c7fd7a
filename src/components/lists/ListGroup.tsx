import { Children, Fragment, isValidElement, useRef, type ReactNode } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import { SeenPlaces } from '@/platform/SeenPlaces';
import { radius, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { insetBelow, RowDivider } from './RowDivider';
import { SectionHeader } from './SectionHeader';
import type { HeaderActionProps } from '../buttons/HeaderAction';
import { ContainerPaddingContext, SurfaceContext } from '../layout/useSurface';

interface ListGroupProps {
  title?: string;
  subtitle?: string;
  headerAction?: HeaderActionProps;
  variant?: 'card' | 'plain';
  /** Where the lines between the rows begin, when not at the texts of the row above. */
  inset?: number;
  /** Stands under the last row, on the same card. */
  footer?: ReactNode;
  children: ReactNode;
  testID?: string;
  style?: StyleProp<ViewStyle>;
}

/** A few rows on one card. A long list takes `ListSegment` for each of its items. */
export function ListGroup({
  title,
  subtitle,
  headerAction,
  variant = 'card',
  inset,
  footer,
  children,
  testID,
  style,
}: ListGroupProps) {
  const { app } = useAppTheme();
  const list = useRef<View>(null);
  const isCard = variant === 'card';
  const rows = Children.toArray(children).filter((child) => isValidElement(child));

  return (
    <View style={[styles.group, style]} testID={testID}>
      {title && <SectionHeader title={title} subtitle={subtitle} action={headerAction} />}
      <SurfaceContext value={isCard ? 'card' : 'page'}>
        <ContainerPaddingContext value={spacing.lg}>
          <View ref={list} style={isCard && [app.surfaces.card, styles.card]}>
            <SeenPlaces of={list} order={rows} />
            {rows.map((row, index) => (
              <Fragment key={row.key}>
                {index > 0 && <RowDivider inset={inset ?? insetBelow(rows[index - 1])} />}
                {row}
              </Fragment>
            ))}
            {footer}
          </View>
        </ContainerPaddingContext>
      </SurfaceContext>
    </View>
  );
}

const styles = StyleSheet.create({
  group: { gap: spacing.sm },
  card: { borderRadius: radius.card, overflow: 'hidden' },
});
