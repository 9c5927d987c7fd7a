/*
 * Draws one item of a long list as a slice of a card: every slice has the side borders, the first
 * adds the top edge with its round corners, the last the bottom one. A slice can't see its
 * neighbours, so the caller has to say where it stands, as `sectionedList` does from the entries
 * before and after.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import { radius } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { ROW_INSET, RowDivider } from './RowDivider';

interface ListSegmentProps {
  /**
   * An item alone on its card is both first and last.
   */
  first: boolean;
  last: boolean;
  /** Where the line above the item begins. */
  inset?: number;
  children: ReactNode;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/** One item of a long list; all segments of the list together look like one card. */
export function ListSegment({ first, last, inset = ROW_INSET, children, style, testID }: ListSegmentProps) {
  const { colors } = useAppTheme();
  // The divider is laid over the top edge and takes no height; the first slice has its border
  // there instead.
  return (
    <View
      style={[
        styles.segment,
        { backgroundColor: colors.surface, borderColor: colors.hairline },
        first && styles.first,
        last && styles.last,
        style,
      ]}
      testID={testID}
    >
      {children}
      {!first && <RowDivider inset={inset} style={styles.above} />}
    </View>
  );
}

const styles = StyleSheet.create({
  segment: { borderStartWidth: 1, borderEndWidth: 1, overflow: 'hidden' },
  first: { borderTopWidth: 1, borderTopStartRadius: radius.card, borderTopEndRadius: radius.card },
  last: { borderBottomWidth: 1, borderBottomStartRadius: radius.card, borderBottomEndRadius: radius.card },
  above: { position: 'absolute', top: 0, start: 0, end: 0, pointerEvents: 'none' },
});
