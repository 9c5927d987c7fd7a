/*
 * Lays out ranked rows, each with its rank, title, written figure, bar and optional caption.
 * Order, rank and fraction come from the caller; nothing is sorted or scaled here. With a press
 * handler the rows are buttons with a chevron, without one they are plain accessible views of the
 * same name. The first bars grow one after another, timed from the entrance of the card around
 * them.
 */
import { StyleSheet, View } from 'react-native';
import { TouchableRipple } from 'react-native-paper';

import { SilentIcon } from '@/components/display/SilentIcon';
import { Text } from '@/components/display/Text';
import { useResponsive } from '@/components/layout/useResponsive';
import { motion } from '@/theme/motion';
import { radius, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { toFraction } from './drawing/figures';
import { Meter } from './drawing/Meter';
import type { ChartColor } from './drawing/resolveColor';
import { between, CHART_DELAY, SCALE_FROM, useChartMotion } from './drawing/useChartMotion';
import { useChartCard } from './drawing/useChartWidth';

/**
 * The least that a row needs. Callers may add fields of their own, since a pressed row is handed
 * back in their own type.
 */
export interface BarListRow {
  /**
   * Has to be unique within the list, as React tells the rows apart by it.
   */
  key: string;
  /**
   * Written and spoken as given, so it may start above 1 or repeat for equal places.
   */
  rank: number;
  title: string;
  /** The figure, written out. */
  valueText: string;
  caption?: string;
  /** The figure in relation to the largest row's, from 0 to 1. */
  fraction: number;
  testID?: string;
}

interface HorizontalBarListProps<Row extends BarListRow> {
  rows: readonly Row[];
  color?: ChartColor;
  onPressRow?: (row: Row) => void;
  animate?: boolean;
  testID?: string;
}

const BAR_HEIGHT = 8;
/** With less than this beside it (at the normal text size) the figure goes below the title. */
const LEAST_TITLE_WIDTH = 80;
/** More bars than this one after another would keep the eye waiting. */
const GROWING_ROWS = 5;

/** A ranked list with a thin bar under each title. */
export function HorizontalBarList<Row extends BarListRow>({
  rows,
  color = 'chart1',
  onPressRow,
  animate = true,
  testID,
}: HorizontalBarListProps<Row>) {
  const { colors } = useAppTheme();
  // The title's least width grows with the text, from 80 at a scale of 1 to 120 at 1.5, so larger
  // text sends the figure to a line of its own sooner.
  const { fontScale } = useResponsive();
  return (
    <View testID={testID}>
      {rows.map((row, index) => {
        // Goes on whichever element wraps the row, so both forms have the same name and testID. A
        // missing caption drops out together with its comma.
        const place = {
          'aria-label': [`${row.rank}. ${row.title}`, row.valueText, row.caption].filter(Boolean).join(', '),
          testID: row.testID,
        };
        const content = (
          <View style={styles.row}>
            <Text variant="labelLarge" style={[styles.rank, { color: colors.onSurfaceVariant }]}>
              {row.rank}
            </Text>
            <View style={styles.middle}>
              <View style={styles.firstLine}>
                <Text
                  variant="bodyLarge"
                  // Two medicines may differ at the end of their names alone.
                  numberOfLines={4}
                  style={[styles.title, { minWidth: LEAST_TITLE_WIDTH * fontScale }]}
                >
                  {row.title}
                </Text>
                <Text variant="bodyLarge" style={styles.value}>
                  {row.valueText}
                </Text>
              </View>
              <GrowingBar fraction={row.fraction} color={color} index={index} animate={animate} />
              {row.caption && (
                <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
                  {row.caption}
                </Text>
              )}
            </View>
            {onPressRow && <SilentIcon icon="chevron-right" />}
          </View>
        );
        // The key is written out on both wrappers and kept out of `place`, because React wants it
        // passed directly and not by a spread.
        return onPressRow ? (
          <TouchableRipple
            key={row.key}
            role="button"
            rippleColor={colors.pressedOverlay}
            onPress={() => onPressRow(row)}
            {...place}
          >
            {content}
          </TouchableRipple>
        ) : (
          <View key={row.key} accessible {...place}>
            {content}
          </View>
        );
      })}
    </View>
  );
}

interface GrowingBarProps {
  fraction: number;
  color: ChartColor;
  index: number;
  animate: boolean;
}

/**
 * A component of its own, since each bar needs its own hooks and these can't be called inside the
 * map over the rows.
 */
function GrowingBar({ fraction, color, index, animate }: GrowingBarProps) {
  const card = useChartCard();
  // The bars at index 0 to 4 may grow, each one stagger after the one above: index 2 waits for the
  // card's delay, CHART_DELAY and two staggers. Outside a card the first part counts as 0.
  const { entrance } = useChartMotion({
    animate: animate && index < GROWING_ROWS,
    delay: (card?.entranceDelay ?? 0) + CHART_DELAY + index * motion.stagger,
  });
  return (
    <Meter
      fraction={toFraction(fraction)}
      height={BAR_HEIGHT}
      corner={radius.xs}
      color={color}
      scale={entrance && between(entrance, SCALE_FROM)}
    />
  );
}

/**
 * The title takes the free room and shrinks to its least width before the figure wraps. The
 * figure's automatic left margin keeps it at the right edge on either line.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    minHeight: 56,
    paddingVertical: spacing.sm,
  },
  rank: { minWidth: 20, textAlign: 'center', fontVariant: ['tabular-nums'] },
  middle: { flex: 1, gap: 6 },
  firstLine: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', columnGap: spacing.md },
  title: { flexGrow: 1, flexShrink: 1 },
  value: { marginLeft: 'auto', fontVariant: ['tabular-nums'] },
});
