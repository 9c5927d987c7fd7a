import { useState, type ComponentProps } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppCard } from '@/components/cards/AppCard';
import { DisclosureButton } from '@/components/cards/DisclosureButton';
import { useBillingPath } from '@/components/motion/BillingPath';
import { useReducedMotion } from '@/components/motion/useMotion';
import { EmptyState } from '@/components/states/EmptyState';
import { ErrorState } from '@/components/states/ErrorState';
import { SkeletonBlock, SkeletonGroup } from '@/components/states/Skeleton';
import { useT } from '@/i18n/useLanguage';
import { animateLayout } from '@/theme/motion';
import { spacing } from '@/theme/tokens';

import { ChartFrame, type ChartFrameProps } from './card/ChartFrame';
import { ChartDataTable, type ChartTableRow } from './ChartDataTable';

interface ChartCardProps extends ChartFrameProps, Omit<ComponentProps<typeof AppCard>, 'children'> {
  /** "unavailable" draws nothing at all. */
  status?: 'ready' | 'loading' | 'error' | 'empty' | 'unavailable';
  empty?: { icon?: string; title?: string; body?: string };
  onRetry?: () => unknown;
  errorTitle?: string;
  /** Of the grey block that stands there while the chart loads. */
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

const styles = StyleSheet.create({
  values: { gap: spacing.sm },
});
