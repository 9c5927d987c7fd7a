/*
 * Lets the user pick a period and print or share the list of items sold in one branch. Both
 * buttons build the same query and title through `asked`, then hand them to `useReportFile`, which
 * also supplies the busy flags and the error shown below. Printing requests an HTML page, sharing
 * a CSV file.
 */
import { useState } from 'react';

import { formMessage } from '@/api/formErrors';
import { AppButton } from '@/components/buttons/AppButton';
import { ButtonsRow } from '@/components/buttons/ButtonsRow';
import { AppCard } from '@/components/cards/AppCard';
import { FormError } from '@/components/feedback/FormError';
import { todayIst } from '@/format/dates';
import { useT } from '@/i18n/useLanguage';

import { useReportFile } from './onDemand/useReportFile';
import { PeriodChoice } from './periods/PeriodChoice';
import { itemsSoldRange, type ReportPeriod } from './periods/reportPeriod';

/** The list of all that was sold, for the shop's file or its auditor. */
export function ItemsSoldCard({ branchId }: { branchId: string }) {
  const t = useT();
  const [period, setPeriod] = useState<ReportPeriod>('today');
  // The key joins branch and period, so it changes as soon as either does.
  const { print, share, printing, sharing, error } = useReportFile(`${branchId} ${period}`);

  // Worked out at the press, not while drawing: a card left open past midnight still asks for the
  // current day in Indian time. The title repeats the same two dates as the query.
  const asked = () => {
    const { from, to } = itemsSoldRange(period, todayIst());
    return { query: `branchId=${branchId}&from=${from}&to=${to}`, title: `Items sold ${from} to ${to}` };
  };
  const printList = () => {
    const { query, title } = asked();
    return print(`/api/v1/reports/items-sold/print/html?${query}`, title);
  };
  const shareList = () => {
    const { query, title } = asked();
    return share(`/api/v1/reports/items-sold.csv?${query}`, title);
  };

  // While one action runs, its own button shows the progress and the other is disabled, so the two
  // cannot be started side by side from here.
  return (
    <AppCard
      icon="format-list-numbered"
      title={t('reports.itemsSold.title')}
      subtitle={t('reports.itemsSold.subtitle')}
      testID="items-sold"
    >
      <PeriodChoice value={period} onChange={setPeriod} testID="items-sold-period" />
      <ButtonsRow>
        <AppButton
          icon="printer-outline"
          title={t('reports.itemsSold.print')}
          loading={printing}
          disabled={sharing}
          onPress={printList}
          testID="items-sold-print"
        />
        <AppButton
          variant="tonal"
          icon="share-variant-outline"
          title={t('reports.itemsSold.share')}
          loading={sharing}
          disabled={printing}
          onPress={shareList}
          testID="items-sold-share"
        />
      </ButtonsRow>
      <FormError message={formMessage(error)} />
    </AppCard>
  );
}
