/*
 * Shows the reorder lines of one supplier group. Once the guard renders its child, the suggestions
 * of the whole branch are fetched and grouped, and the group whose key came with the route goes to
 * the detail view. With no such group, the data screen takes over, with an empty state for when
 * nothing is left to order.
 */
import { DataScreen } from '@/components/states/DataScreen';
import { EmptyState } from '@/components/states/EmptyState';
import { useScreenData } from '@/data/useScreenData';
import { useT } from '@/i18n/useLanguage';
import type { ScreenProps } from '@/navigation/routes';
import { useAuth } from '@/session/useAuth';

import { fetchSuggestions, groupBySupplier } from './reorderSuggestion';
import { ReorderSupplierDetail } from './ReorderSupplierDetail';
import { InsightGuard } from '../InsightGuard';

type Props = ScreenProps<'ReorderSupplier'>;

/** What to order from one supplier, where it has no room beside the others. */
export function ReorderSupplierScreen(props: Props) {
  // The fetch sits in the child component, so it can't start unless the guard renders that child.
  return (
    <InsightGuard area="reorder" testID="reorder-supplier">
      <Lines {...props} />
    </InsightGuard>
  );
}

function Lines({ navigation, route }: Props) {
  const t = useT();
  const { api, branch } = useAuth();
  const suggestions = useScreenData(() => fetchSuggestions(api, branch?.branchId ?? ''));
  const group = groupBySupplier(suggestions.data?.suggestions).find(({ key }) => key === route.params.key);

  // Remounting on another branch or group drops the state held below, so ticks made for one branch
  // can't carry over to the next.
  if (group) {
    return (
      <ReorderSupplierDetail
        key={`${branch?.branchId} ${group.key}`}
        group={group}
        navigation={navigation}
        refreshing={suggestions.refreshing}
        onRefresh={suggestions.refresh}
        onOrder={suggestions.reload}
      />
    );
  }
  return (
    <DataScreen testID="reorder-supplier" query={suggestions} refreshable>
      {() => (
        <EmptyState
          icon="check-circle-outline"
          tone="success"
          title={t('insights.reorder.nothingLeftTitle')}
          body={t('insights.reorder.nothingLeftBody')}
        />
      )}
    </DataScreen>
  );
}
