/*
 * Shows a paged list of customers chosen by the route's parameters. The screen turns the filter
 * into a title and hands it through the guard to the inner component, which turns it into page
 * paths, loads them and draws the rows. The header's count and date come from the server's answer,
 * so they describe the whole list and not just the rows loaded so far.
 */
import { statusOf } from '@/components/display/statusTexts';
import { Text } from '@/components/display/Text';
import { InfoNote } from '@/components/feedback/InfoNote';
import { PagedFooter } from '@/components/lists/PagedFooter';
import { RecordList } from '@/components/lists/RecordList';
import { usePagedList } from '@/components/lists/usePagedList';
import { EmptyState } from '@/components/states/EmptyState';
import { formatBusinessDate } from '@/format/dates';
import { plural } from '@/format/words';
import { useT } from '@/i18n/useLanguage';
import type { ScreenProps } from '@/navigation/routes';
import { useHeaderTitle } from '@/navigation/useHeaderTitle';
import { useAuth } from '@/session/useAuth';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import {
  CHURN_RISKS,
  customerPaths,
  fetchCustomerPage,
  isSegment,
  isSwitchedOff,
  type CustomerFilter,
} from './customerInsight';
import { CustomerInsightRow } from './CustomerInsightRow';
import { segmentLabel } from './customerInsightTexts';
import { InsightGuard, SwitchedOff } from '../InsightGuard';

const TEST_ID = 'customer-segment-screen';

/** The customers of one segment, or of one churn risk. */
export function CustomerSegmentScreen({ navigation, route }: ScreenProps<'CustomerSegment'>) {
  const t = useT();
  // The screen may be opened without parameters; both are then undefined and the general title is
  // used.
  const { segment, churnRisk } = route.params ?? {};
  // A segment takes precedence in the title if both are given, though both still go into the
  // request. `churnRisk` is a plain string here, not a known key, hence `statusOf` instead of
  // indexing the table.
  const title = segment
    ? segmentLabel(segment)
    : churnRisk
      ? statusOf(CHURN_RISKS, churnRisk).label
      : t('insights.customers.listTitle');
  // Called outside the guard, so the locked screen carries the title as well.
  useHeaderTitle(navigation, title);
  return (
    <InsightGuard area="customers" testID={TEST_ID}>
      <Customers segment={segment} churnRisk={churnRisk} />
    </InsightGuard>
  );
}

function Customers({ segment, churnRisk }: CustomerFilter) {
  const t = useT();
  const { api, branch } = useAuth();
  const { colors } = useAppTheme();
  // The fetcher adds an `id` to each customer, by which the list recognises one that comes again
  // on a later page.
  const customers = usePagedList(
    customerPaths(branch?.branchId ?? '', { segment, churnRisk }),
    [segment, churnRisk],
    (path) => fetchCustomerPage(api, path),
  );
  const { query } = customers;
  // Until an answer arrives the details count as shown, so the note about hidden names doesn't
  // appear before the server has said so.
  const { items = [], totalCount = 0, asOf, customerDetailsShown = true } = query.data ?? {};
  // Checked after the hooks have run and before the list, so that this refusal gets its own page
  // instead of an error with a retry.
  if (isSwitchedOff(query.error)) return <SwitchedOff message={query.error?.message} testID={TEST_ID} />;

  return (
    <RecordList
      testID={TEST_ID}
      query={query}
      sections={[{ key: 'customers', items }]}
      keyOf={({ customerId }) => customerId}
      renderRow={(item) => <CustomerInsightRow item={item} />}
      inset={spacing.lg}
      header={
        <>
          {isSegment(segment) && (
            <Text variant="bodyLarge">{t(`insights.data.segments.${segment}.description`)}</Text>
          )}
          <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
            {t('insights.customers.segmentCount', {
              customers: plural(totalCount, 'insights.units.customer'),
              date: formatBusinessDate(asOf),
            })}
          </Text>
          {!customerDetailsShown && (
            <InfoNote compact tone="neutral">
              {t('insights.customers.detailsHidden')}
            </InfoNote>
          )}
        </>
      }
      empty={
        <EmptyState
          icon="account-search-outline"
          tone="neutral"
          title={t('insights.customers.noneTitle')}
          body={t('insights.customers.noneBody')}
        />
      }
      footer={<PagedFooter list={customers} testID="customer-segment-more" />}
    />
  );
}
