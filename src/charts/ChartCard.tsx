import { useState, type ComponentProps, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppCard } from '@/components/cards/AppCard';
import { DisclosureButton } from '@/components/cards/DisclosureButton';
import { Text } from '@/components/display/Text';
import { useContainerPadding } from '@/components/layout/useSurface';
import { useBillingPath } from '@/components/motion/BillingPath';
import { staggerDelay } from '@/components/motion/Stagger';
import { useReducedMotion } from '@/components/motion/useMotion';
import { EmptyState } from '@/components/states/EmptyState';
import { ErrorState } from '@/components/states/ErrorState';
import { SkeletonBlock, SkeletonGroup } from '@/components/states/Skeleton';
import { useT } from '@/i18n/useLanguage';
import { animateLayout } from '@/theme/motion';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { ChartDataTable, type ChartTableRow } from './ChartDataTable';
import { ChartCardContext, useChartWidth } from './drawing/useChartWidth';

interface ChartCardProps extends ChartFrameProps, Omit<ComponentProps<typeof AppCard>, 'children'> {
  /** "unavailable" draws nothing at all. */
  status?: 'ready' | 'loading' | 'error' | 'empty' | 'unavailable';
  empty?: { icon?: string; title?: string; body?: string };
  onRetry?: () => unknown;
  errorTitle?: string;
  /** The height of the grey block that stands there while the chart loads. */
  height?: number;
  /** The chart's figures, to be opened as a table. */
  table?: readonly ChartTableRow[];
}

/** Frames one chart, and stands in for it while there is none to show. */
export function ChartCard({ status = 'ready', ...card }: ChartCardProps) {
  // The card inside remembers whether its table is open, and starts anew when it comes back.
  return status === 'unavailable' ? null : <ShownChartCard status={status} {...card} />;
}

function ShownChartCard({
  status,
  empty = {},
  onRetry,
  errorTitle,
  height = 200,
  table = [],
  summary,
  legend,
  accessibilitySummary,
  children,
  ...card
}: ChartCardProps) {
  const t = useT();
  const [showsValues, setShowsValues] = useState(false);
  const { enterIndex, testID } = card;

  const content = () => {
    switch (status) {
      case 'loading':
        return (
          <SkeletonGroup>
            <SkeletonBlock height={height} />
          </SkeletonGroup>
        );
      case 'error':
        return (
          <ErrorState
            compact
            title={errorTitle ?? t('common.states.couldntLoadChart')}
            onRetry={onRetry}
            retryLabel={t('common.actions.retry')}
            retryVariant="text"
          />
        );
      case 'empty':
        return (
          <EmptyState
            compact
            tone="neutral"
            icon={empty.icon ?? 'chart-bar'}
            title={empty.title ?? t('common.states.nothingYet')}
            body={empty.body}
          />
        );
      default:
        return (
          <ChartFrame
            summary={summary}
            legend={legend}
            accessibilitySummary={accessibilitySummary}
            enterIndex={enterIndex}
            values={
              table.length > 0 && (
                <ChartValues
                  rows={table}
                  isOpen={showsValues}
                  onToggle={() => setShowsValues(!showsValues)}
                  testID={testID}
                />
              )
            }
          >
            {children}
          </ChartFrame>
        );
    }
  };

  return <AppCard {...card}>{content()}</AppCard>;
}

interface ChartValuesProps {
  rows: readonly ChartTableRow[];
  isOpen: boolean;
  onToggle: () => void;
  testID?: string;
}

/** Opens the figures of a chart as a table. */
function ChartValues({ rows, isOpen, onToggle, testID }: ChartValuesProps) {
  const t = useT();
  const isBilling = useBillingPath();
  const reduced = useReducedMotion();

  const toggle = () => {
    animateLayout(isBilling ? 'fast' : 'normal', { reduced });
    onToggle();
  };

  return (
    <View style={styles.values}>
      <DisclosureButton
        title={t(isOpen ? 'common.actions.hideValues' : 'common.actions.showValues')}
        expanded={isOpen}
        onPress={toggle}
        size="sm"
        testID={testID && `${testID}-values`}
      />
      <ChartDataTable rows={rows} visible={isOpen} testID={testID && `${testID}-table`} />
    </View>
  );
}

interface ChartRoom {
  /** The width of the chart. */
  width: number;
  /** The width of the whole card, by which a chart chooses its form. */
  cardWidth: number;
}

interface ChartFrameProps {
  /** A line above the chart, or an element. */
  summary?: ReactNode;
  legend?: ReactNode;
  /** What the chart says to a screen reader. */
  accessibilitySummary?: string;
  enterIndex?: number;
  /** The chart, or how it is made for the room that it has. */
  children?: ReactNode | ((room: ChartRoom) => ReactNode);
}

/** A chart between its summary and its legend; it learns here how wide it is and when to appear. */
function ChartFrame({
  summary,
  legend,
  accessibilitySummary,
  enterIndex,
  children,
  values,
}: ChartFrameProps & { values?: ReactNode }) {
  const { colors } = useAppTheme();
  const isBilling = useBillingPath();
  const inset = useContainerPadding();
  const [width, measure] = useChartWidth();
  const entranceDelay = enterIndex === undefined || isBilling ? 0 : staggerDelay(enterIndex);

  return (
    <View onLayout={measure} style={styles.frame}>
      {typeof summary === 'string' ? (
        <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
          {summary}
        </Text>
      ) : (
        summary
      )}
      <ChartCardContext value={{ width, entranceDelay, accessibilitySummary }}>
        {typeof children === 'function' ? children({ width, cardWidth: width + 2 * inset }) : children}
      </ChartCardContext>
      {legend}
      {values}
    </View>
  );
}

const styles = StyleSheet.create({
  values: { gap: spacing.sm },
  frame: { gap: spacing.md },
});
