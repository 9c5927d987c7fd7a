/*
 * Lists the products a branch bills most often, each with its expected demand, and opens one on a
 * tap. The status of the optional query picks the content: an error with a retry, placeholder
 * rows, an empty notice or the products. The title and the footer stay around these states, so
 * another product can be picked while the list loads or after it failed. Only an unavailable query
 * removes the whole group.
 */
import { StyleSheet, View } from 'react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { StatusChip } from '@/components/display/StatusChip';
import { Text } from '@/components/display/Text';
import { ListGroup } from '@/components/lists/ListGroup';
import { ListRow } from '@/components/lists/ListRow';
import { EmptyState } from '@/components/states/EmptyState';
import { ErrorState } from '@/components/states/ErrorState';
import { SkeletonBlock, SkeletonGroup } from '@/components/states/Skeleton';
import type { OptionalQuery } from '@/data/useOptionalQuery';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import type { DemandForecast, Horizon, ProductDemandForecast } from './forecast';
import { demandLine, methodLine, staleText } from './forecastTexts';

interface TopMoversProps {
  /**
   * Owned by the parent, which also reloads it when the screen is refreshed; the retry here
   * reloads this query alone.
   */
  query: OptionalQuery<DemandForecast>;
  /** How many days are asked for; the forecast on screen may still be for others. */
  days: Horizon;
  /**
   * Gets the whole product, since the parent needs both its id and its name to navigate.
   */
  onOpen: (product: ProductDemandForecast) => void;
  /** Chooses another product, for who may see the catalog. */
  onPick?: () => void;
}

/**
 * Sets the height of the placeholder rows only; the real rows get none from here.
 */
const ROW_HEIGHT = 44;

/** What the branch bills most often, and how much of it will be needed. */
export function TopMovers({ query, days, onOpen, onPick }: TopMoversProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const { status, data, error, reload } = query;
  // Takes the footer away too, and with it the way to another product. It has to follow the hooks,
  // because the status can change between renders.
  if (status === 'unavailable') return null;

  // Data may be undefined before the first answer, hence the optional reads. The warning does not
  // depend on the status, so it can also stand above an empty list. The subtitle likewise prefers
  // the days of the loaded data: with 14 loaded and 30 just chosen it says 14 for as long as that
  // data is held.
  const stale = staleText(data?.historyStale, data?.historyThrough);
  return (
    <ListGroup
      title={t('insights.forecast.moversTitle')}
      subtitle={t('insights.forecast.moversSubtitle', { days: data?.days ?? days })}
      inset={spacing.lg}
      footer={
        onPick && (
          <AppButton
            variant="text"
            icon="magnify"
            title={t('insights.forecast.anotherProduct')}
            onPress={onPick}
            style={styles.button}
            testID="forecast-pick"
          />
        )
      }
      testID="top-movers"
    >
      {status === 'error' && (
        <ErrorState
          compact
          title={t('insights.forecast.moversError')}
          message={error?.message}
          retryVariant="text"
          retryLabel={t('common.actions.retry')}
          onRetry={reload}
        />
      )}
      {(status === 'loading' || status === 'idle') && (
        <View style={styles.padded}>
          <SkeletonGroup>
            <SkeletonBlock height={ROW_HEIGHT} />
            <SkeletonBlock height={ROW_HEIGHT} />
            <SkeletonBlock height={ROW_HEIGHT} />
          </SkeletonGroup>
        </View>
      )}
      {stale && (
        <Text variant="bodyMedium" style={[styles.padded, { color: colors.warning }]}>
          {stale}
        </Text>
      )}
      {status === 'ready' && data?.products.length === 0 && (
        <EmptyState
          compact
          icon="pill"
          title={t('insights.forecast.noMoversTitle')}
          body={t('insights.forecast.noMoversBody')}
        />
      )}
      {status === 'ready' &&
        data?.products.map((product) => (
          <ListRow
            key={product.productId}
            title={product.name}
            description={demandLine(product, data.days)}
            meta={product.status === 'Forecast' ? methodLine(product.method, product.backtest) : null}
            below={
              product.pattern === 'Intermittent' && (
                <StatusChip size="sm" tone="info" label={t('insights.forecast.sellsNowAndThen')} />
              )
            }
            chevron
            onPress={() => onOpen(product)}
            testID={`mover-${product.productId}`}
          />
        ))}
    </ListGroup>
  );
}

const styles = StyleSheet.create({
  padded: { padding: spacing.lg },
  button: { alignSelf: 'center', marginVertical: spacing.xs },
});
