import { HorizontalBarList } from '@/charts/HorizontalBarList';
import { EmptyState } from '@/components/states/EmptyState';
import { ErrorState } from '@/components/states/ErrorState';
import { SkeletonBlock, SkeletonGroup } from '@/components/states/Skeleton';
import type { OptionalQuery } from '@/data/useOptionalQuery';
import { useT } from '@/i18n/useLanguage';
import { openScreen } from '@/navigation/openScreen';
import { useAuth } from '@/session/useAuth';

import { topRows } from './salesTexts';
import type { TopProductRow, TopSort } from './topProduct';

interface TopProductsListProps {
  query: Pick<OptionalQuery<unknown>, 'status' | 'reload'>;
  rows: readonly TopProductRow[];
  /** By which the rows were asked for. */
  sort: TopSort;
  bills: (count: number) => string;
  errorTitle: string;
  empty: { icon: string; title: string; body: string };
}

const ROW_HEIGHT = 36;

/** The best sellers in order; a press opens the product. */
export function TopProductsList({ query, rows, sort, bills, errorTitle, empty }: TopProductsListProps) {
  const t = useT();
  const { can } = useAuth();
  const { status, reload } = query;
  if (status === 'error') {
    return (
      <ErrorState
        compact
        title={errorTitle}
        retryVariant="text"
        retryLabel={t('common.actions.retry')}
        onRetry={reload}
      />
    );
  }
  if (status !== 'ready') {
    return (
      <SkeletonGroup>
        <SkeletonBlock height={ROW_HEIGHT} />
        <SkeletonBlock height={ROW_HEIGHT} />
        <SkeletonBlock height={ROW_HEIGHT} />
        <SkeletonBlock height={ROW_HEIGHT} />
      </SkeletonGroup>
    );
  }
  // Checked only once the query is ready, as otherwise a list still loading would be announced as
  // empty.
  if (rows.length === 0) return <EmptyState compact tone="neutral" {...empty} />;
  // Without the right to view the catalogue no press handler is passed, so the rows lead nowhere.
  return (
    <HorizontalBarList
      rows={topRows(rows, sort, bills)}
      onPressRow={
        can('catalog.view') ? ({ productId }) => openScreen('ProductDetail', { id: productId }) : undefined
      }
    />
  );
}
