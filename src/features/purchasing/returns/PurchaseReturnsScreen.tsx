/*
 * Lists the returns to suppliers under month headings, with a chart of the credit by reason above
 * them. The paged query feeds both, so the chart covers the returns loaded so far and grows with
 * further pages. A row opens its debit note. A new return starts from the list of receipts, since
 * it is made against one of them, and the button for it depends on a permission.
 */
import { memo } from 'react';

import { ChartCard } from '@/charts/ChartCard';
import { ChartLegend } from '@/charts/ChartLegend';
import { DonutChart } from '@/charts/DonutChart';
import { StackedBar } from '@/charts/StackedBar';
import { MoneyText } from '@/components/display/MoneyText';
import { Text } from '@/components/display/Text';
import { Fab } from '@/components/layout/Fab';
import { useRoomyRows } from '@/components/layout/useCrowded';
import { ListRow } from '@/components/lists/ListRow';
import { sectionsOf } from '@/components/lists/listSections';
import { PagedFooter } from '@/components/lists/PagedFooter';
import { PAGE_SIZE, pagePaths } from '@/components/lists/pagePaths';
import { RecordList } from '@/components/lists/RecordList';
import { usePagedList } from '@/components/lists/usePagedList';
import { EmptyState } from '@/components/states/EmptyState';
import { formatBusinessDate } from '@/format/dates';
import { breakable, unbroken } from '@/format/lineBreaks';
import { formatInr, sumOfRupees } from '@/format/money';
import { metaLine } from '@/format/words';
import { useT } from '@/i18n/useLanguage';
import type { ScreenProps } from '@/navigation/routes';
import { useAuth } from '@/session/useAuth';
import { useAppTheme } from '@/theme/useAppTheme';

import { reasonLook, RETURNS, type PurchaseReturnSummary } from './purchaseReturn';
import { reasonLabel, reasonSegments } from './returnTexts';
import { monthHeading } from '../dateTexts';

/** The returns to suppliers, month by month, and their reasons. */
export function PurchaseReturnsScreen({ navigation }: ScreenProps<'PurchaseReturns'>) {
  const t = useT();
  const { branch, can } = useAuth();
  // The branch is part of the path, so the list follows the branch of the session. There may be
  // none, hence the optional access.
  const returns = usePagedList<PurchaseReturnSummary>(pagePaths(RETURNS, { branchId: branch?.branchId }));
  // Empty until the first page is there, which also keeps the chart away.
  const { items = [] } = returns.query.data ?? {};
  // Decides on the button and also on the text of the empty list, so that nobody is told to start
  // a return who has no button for it.
  const canReturn = can('purchases.approve');
  const openReturn = (id: string) => navigation.navigate('PurchaseReturnDetail', { id });

  // Rows are grouped by the first seven characters of the date: 2024-03-15 falls under 2024-03. A
  // missing date gives the key '' instead of an error. The heading is made from the date itself
  // and not from that key.
  return (
    <RecordList
      testID="purchase-returns-screen"
      query={returns.query}
      fab={
        canReturn && (
          <Fab
            icon="keyboard-return"
            label={t('purchasing.returns.start')}
            onPress={() =>
              navigation.navigate('Receipts', { filter: 'all', hint: t('purchasing.returnHint') })
            }
            testID="purchase-return-start"
          />
        )
      }
      sections={sectionsOf(
        items,
        ({ returnedOn }) => (returnedOn ?? '').slice(0, 'YYYY-MM'.length),
        ({ returnedOn }) => monthHeading(returnedOn),
      )}
      keyOf={({ id }) => id}
      renderRow={(made) => <ReturnRow made={made} onOpen={openReturn} />}
      header={items.length > 0 && <CreditByReason returns={items} />}
      empty={
        <EmptyState
          icon="keyboard-return"
          title={t('purchasing.returns.emptyTitle')}
          body={t(canReturn ? 'purchasing.returns.emptyBody' : 'purchasing.returns.emptyViewer')}
        />
      }
      footer={<PagedFooter list={returns} noun={t('purchasing.returns.noun')} testID="returns-more" />}
    />
  );
}

/**
 * Sums up the returns it is given; the caller leaves it out when there are none.
 */
function CreditByReason({ returns }: { returns: readonly PurchaseReturnSummary[] }) {
  const t = useT();
  const { chart } = useAppTheme().app;
  const segments = reasonSegments(returns);
  const total = formatInr(sumOfRupees(returns.map((made) => made.total)));
  // With a full page or more, older returns may still be waiting on the server, so the text speaks
  // of the last ones. Below that, the number is given as a plain count.
  const scope =
    returns.length >= PAGE_SIZE
      ? t('purchasing.returns.lastReturns', { page: returns.length })
      : t('purchasing.returns.returnCount', { count: returns.length });
  // For screen readers, which get the label and amount of each segment as one text in place of the
  // drawing.
  const reasons = segments.map(({ label, value }) => `${label} ${formatInr(value)}`).join(', ');

  // The width of the card decides on the drawing: from donutMinWidth up there is room for a ring
  // with the total in its middle, below that a bar shows the same segments. The legend serves
  // both.
  return (
    <ChartCard
      title={t('purchasing.returns.creditTitle')}
      subtitle={t('purchasing.returns.byReason')}
      summary={t('purchasing.returns.chartSummary', { scope, total })}
      accessibilitySummary={t('purchasing.returns.reasonSummary', { total, reasons })}
      height={140}
      legend={<ChartLegend items={segments} format="inr" />}
      testID="purchase-returns-chart"
    >
      {({ cardWidth }) =>
        cardWidth >= chart.donutMinWidth ? (
          <DonutChart
            segments={segments}
            valueType="inr"
            size={140}
            centerLabel={t('purchasing.returns.returned')}
            centerValue={total}
          />
        ) : (
          <StackedBar segments={segments} valueType="inr" />
        )
      }
    </ChartCard>
  );
}

interface ReturnRowProps {
  made: PurchaseReturnSummary;
  onOpen: (id: string) => void;
}

/**
 * With memo, a row is drawn again only when made or onOpen changes, or something its own hooks
 * read.
 */
const ReturnRow = memo(function ReturnRow({ made, onOpen }: ReturnRowProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const isRoomy = useRoomyRows();
  const { id, number, supplierName, receiptNumber, returnedOn, reason, total } = made;
  const debitNote = breakable(number);
  // A return without a receipt number passes an empty text here. The date is kept unbroken, while
  // the numbers may break.
  const origin = metaLine(breakable(receiptNumber ?? ''), unbroken(formatBusinessDate(returnedOn)));
  // Shown once in either layout: as meta in a roomy row, otherwise next to the word for the credit
  // under the amount.
  const why = reasonLabel(reason);
  return (
    <ListRow
      leading={reasonLook(reason)}
      title={supplierName}
      // On a phone each number has its own line, where it stays whole.
      description={isRoomy ? metaLine(debitNote, origin) : `${debitNote}\n${origin}`}
      descriptionLines={4}
      meta={isRoomy ? why : null}
      wordy
      trailing={
        <>
          <MoneyText size="title" tone="success" amount={total} />
          <Text variant="bodySmall" style={{ color: colors.onSurfaceVariant }}>
            {metaLine(isRoomy ? null : why, t('purchasing.returns.credit'))}
          </Text>
        </>
      }
      chevron={isRoomy}
      onPress={() => onOpen(id)}
      testID={`return-${id}`}
    />
  );
});
