/*
 * Lets the user pick a number of days, then load a report on unsold stock or share it as a CSV
 * file. The two buttons work independently: sharing asks the server by its own path and doesn't
 * need the report on screen. Both use the same branch and the same chosen days. Once a report has
 * been loaded, `SlowItems` draws it below the buttons, and one error line serves both actions.
 */
import { useState } from 'react';

import { formMessage } from '@/api/formErrors';
import { AppButton } from '@/components/buttons/AppButton';
import { ButtonsRow } from '@/components/buttons/ButtonsRow';
import { AppCard } from '@/components/cards/AppCard';
import { MoneyText } from '@/components/display/MoneyText';
import { Text } from '@/components/display/Text';
import { FormError } from '@/components/feedback/FormError';
import { InfoNote } from '@/components/feedback/InfoNote';
import { FilterChips } from '@/components/lists/FilterChips';
import { ListRow } from '@/components/lists/ListRow';
import { quantityText } from '@/features/stock/stockTexts';
import { formatBusinessDate, todayIst } from '@/format/dates';
import { formatInr } from '@/format/money';
import { useNow } from '@/format/useNow';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

import { fetchSlowStock, USUAL_DAYS, SLOW_STOCK_DAYS, type SlowStockReport } from './slowStock';
import { useReportOnDemand } from '../onDemand/ReportOnDemand';
import { ReportRows } from '../onDemand/ReportRows';
import { useReportFile } from '../onDemand/useReportFile';

/** The stock that nobody has bought for some time, with its value. */
export function SlowStockCard({ branchId }: { branchId: string }) {
  const t = useT();
  const { api } = useAuth();
  const [days, setDays] = useState(USUAL_DAYS);
  // Choosing a number of days doesn't load by itself; the report is fetched through `report.load`
  // when the button is pressed.
  const report = useReportOnDemand(() => fetchSlowStock(api, branchId, days), [days]);
  // Branch and days together identify the file, as these are the two values that decide what is in
  // it.
  const file = useReportFile(`${branchId} ${days}`);
  const shareList = () =>
    file.share(
      `/api/v1/reports/slow-stock.csv?branchId=${branchId}&days=${days}`,
      `Slow-moving stock ${days} days`,
    );

  // If both actions have failed, only the report's error is shown, because it comes first in the
  // message.
  return (
    <AppCard
      icon="package-variant-closed-remove"
      title={t('reports.slowStock.title')}
      subtitle={t('reports.slowStock.subtitle')}
      testID="slow-stock"
    >
      <FilterChips
        options={SLOW_STOCK_DAYS.map((value) => ({
          value,
          label: t('reports.slowStock.days', { days: value }),
        }))}
        value={days}
        onChange={setDays}
        accessibilityLabel={t('reports.slowStock.period')}
        testID="slow-stock-days"
      />
      <ButtonsRow>
        <AppButton
          variant="tonal"
          icon="magnify"
          title={t('reports.slowStock.show')}
          loading={report.busy}
          onPress={report.load}
          testID="slow-stock-show"
        />
        <AppButton
          variant="secondary"
          icon="share-variant-outline"
          title={t('reports.slowStock.share')}
          loading={file.sharing}
          onPress={shareList}
          testID="slow-stock-share"
        />
      </ButtonsRow>
      {report.data && <SlowItems report={report.data} />}
      <FormError message={formMessage(report.error ?? file.error)} />
    </AppCard>
  );
}

/**
 * Takes the number of days from the report and not from the chips, so the text describes the list
 * that was loaded. Items appear in the order they were received.
 */
function SlowItems({ report }: { report: SlowStockReport }) {
  const t = useT();
  // Expiry dates are compared with this as strings, which follows the calendar as long as both are
  // written year first, as in "2025-03-15". Stock that expires today isn't yet called expired,
  // since only an earlier date counts.
  const today = todayIst(useNow());
  const { days, items, valueAtMrp, valueAtCost } = report;
  if (items.length === 0) return <Text variant="bodyMedium">{t('reports.slowStock.none', { days })}</Text>;

  // The cost is added only when there is one. The check is for null, so a cost of 0 is still shown
  // as an amount and doesn't fall back to the text with the MRP alone.
  const values = { count: items.length, mrp: formatInr(valueAtMrp) };
  return (
    <>
      <Text variant="titleSmall">
        {valueAtCost == null
          ? t('reports.slowStock.totalMrp', values)
          : t('reports.slowStock.total', { ...values, cost: formatInr(valueAtCost) })}
      </Text>
      <ReportRows rows={items}>
        {(item) => (
          <ListRow
            key={item.productId}
            title={item.name}
            descriptionLines={3}
            description={[
              quantityText(item.onHand, item.baseUnit),
              item.lastSold
                ? t('reports.slowStock.lastSold', { date: formatBusinessDate(item.lastSold) })
                : t('reports.slowStock.neverSold'),
              t(`reports.slowStock.${item.nearestExpiry < today ? 'expired' : 'expiry'}`, {
                date: formatBusinessDate(item.nearestExpiry),
              }),
            ].join(' · ')}
            trailing={<MoneyText amount={item.valueAtMrp} />}
          />
        )}
      </ReportRows>
      <InfoNote compact>{t('reports.slowStock.note')}</InfoNote>
    </>
  );
}
