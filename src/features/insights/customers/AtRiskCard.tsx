/*
 * Shows the outcome of one optional query as a titled group: placeholders while it loads, an error
 * with a retry, a reassuring message when nobody is listed, or the customers as rows. The query
 * comes in as a prop, so the card starts no request of its own and reaches back to its owner
 * through `reload` and `onSeeAll`.
 */
import { StyleSheet, View } from 'react-native';

import { ListGroup } from '@/components/lists/ListGroup';
import { EmptyState } from '@/components/states/EmptyState';
import { ErrorState } from '@/components/states/ErrorState';
import { SkeletonBlock, SkeletonGroup } from '@/components/states/Skeleton';
import type { OptionalQuery } from '@/data/useOptionalQuery';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';

import type { CustomerInsightPage } from './customerInsight';
import { CustomerInsightRow } from './CustomerInsightRow';

interface AtRiskCardProps {
  query: OptionalQuery<CustomerInsightPage>;
  onSeeAll: () => void;
}

const ROW_HEIGHT = 72;

/** The customers whom the branch will probably lose, those with the highest value first. */
export function AtRiskCard({ query, onSeeAll }: AtRiskCardProps) {
  const t = useT();
  const { status, data, error, reload } = query;
  // These two statuses drop the whole group, title included, so the page shows no empty frame.
  if (status === 'idle' || status === 'unavailable') return null;

  // Data counts with "ready" alone. In any other status `{}` lets the defaults apply, so rows from
  // an earlier answer can't appear beside placeholders or an error. With 5 items of 6 the link to
  // all is offered, as 6 > 5; with 5 of 5 it isn't.
  const { items = [], totalCount = 0 } = (status === 'ready' && data) || {};
  return (
    <ListGroup
      title={t('insights.customers.atRiskTitle')}
      subtitle={t('insights.customers.atRiskSubtitle')}
      headerAction={
        totalCount > items.length ? { label: t('insights.customers.seeAll'), onPress: onSeeAll } : undefined
      }
      inset={spacing.lg}
      testID="customers-at-risk"
    >
      {status === 'loading' && (
        <View style={styles.waiting}>
          <SkeletonGroup>
            <SkeletonBlock height={ROW_HEIGHT} />
            <SkeletonBlock height={ROW_HEIGHT} />
          </SkeletonGroup>
        </View>
      )}
      {status === 'error' && (
        <ErrorState
          compact
          title={t('insights.customers.atRiskError')}
          message={error?.message}
          retryVariant="text"
          retryLabel={t('common.actions.retry')}
          onRetry={reload}
        />
      )}
      {status === 'ready' && items.length === 0 && (
        <EmptyState
          compact
          icon="account-check-outline"
          tone="success"
          title={t('insights.customers.noHighRiskTitle')}
          body={t('insights.customers.noHighRiskBody')}
        />
      )}
      {items.map((item) => (
        <CustomerInsightRow key={item.customerId} item={item} />
      ))}
    </ListGroup>
  );
}

const styles = StyleSheet.create({
  waiting: { padding: spacing.lg },
});
