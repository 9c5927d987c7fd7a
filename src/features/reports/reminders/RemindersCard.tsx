/*
 * Shows what came of the reminders sent in a chosen period, but fetches it only when the user
 * asks. The period gives a range of days, the range is both the request and the input of
 * `useReportOnDemand`, and `OnDemandAnswer` switches between the button and the answer. `Results`
 * then draws the counts and the sales that followed.
 */
import { useState } from 'react';

import { AppCard } from '@/components/cards/AppCard';
import { CardList } from '@/components/display/CardList';
import { MoneyText } from '@/components/display/MoneyText';
import { Text } from '@/components/display/Text';
import { ListRow } from '@/components/lists/ListRow';
import { formatBusinessDate, todayIst } from '@/format/dates';
import { useNow } from '@/format/useNow';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

import { fetchReminderSummary, USUAL_PERIOD, type ReminderSummary } from './reminderSummary';
import { OnDemandAnswer, useReportOnDemand } from '../onDemand/ReportOnDemand';
import { ReportRows } from '../onDemand/ReportRows';
import { PeriodChoice } from '../periods/PeriodChoice';
import { itemsSoldRange } from '../periods/reportPeriod';

/** How many customers came back after a reminder, and what they bought. */
export function RemindersCard() {
  const t = useT();
  const { api } = useAuth();
  const [period, setPeriod] = useState(USUAL_PERIOD);
  // The range ends today for `month`, the period chosen at first, so its last day moves on when
  // the date changes.
  const { from, to } = itemsSoldRange(period, todayIst(useNow()));
  // The loader reads `from` and `to`, so both must be among the inputs. Once the report has been
  // asked for, a change in either loads it again without another press. The period's name is left
  // out: on 2025-03-01 both `today` and `month` give that single day, and so the same inputs.
  const report = useReportOnDemand(() => fetchReminderSummary(api, from, to), [from, to]);

  return (
    <AppCard
      icon="whatsapp"
      title={t('reports.reminders.title')}
      subtitle={t('reports.reminders.subtitle')}
      testID="reminders"
    >
      <PeriodChoice value={period} onChange={setPeriod} testID="reminders-period" />
      <OnDemandAnswer
        report={report}
        icon="whatsapp"
        title={t('reports.reminders.show')}
        testID="reminders-show"
      >
        {(summary) =>
          summary.total.messages === 0 ? (
            <Text variant="bodyMedium">{t('reports.reminders.none')}</Text>
          ) : (
            <Results summary={summary} />
          )
        }
      </OnDemandAnswer>
    </AppCard>
  );
}

function Results({ summary }: { summary: ReminderSummary }) {
  const t = useT();
  // Each `key` is also the last part of a text key, so a new entry needs a text of the same name.
  // The total goes under `sales`.
  const counted = [
    { key: 'sales', counts: summary.total },
    { key: 'refill', counts: summary.refill },
    { key: 'stopped', counts: summary.stopped },
  ] as const;
  // The counts are always three rows, while the sales go through `ReportRows`, which starts with
  // 20 and adds 20 at a press. `invoiceId` is the React key there, so an invoice should come only
  // once in `wonBack`.
  return (
    <>
      <CardList>
        {counted.map(({ key, counts: { messages, customersBack: back, sales } }) => (
          <ListRow
            key={key}
            title={t(`reports.reminders.${key}`)}
            description={t('reports.reminders.line', { messages, back })}
            trailing={<MoneyText amount={sales} />}
          />
        ))}
      </CardList>
      <ReportRows rows={summary.wonBack}>
        {({ invoiceId, invoiceNumber, customerName, payable, ...sale }) => (
          <ListRow
            key={invoiceId}
            title={customerName}
            description={t('reports.reminders.item', {
              product: sale.productName,
              sent: formatBusinessDate(sale.sentOn),
              bought: formatBusinessDate(sale.boughtOn),
            })}
            meta={invoiceNumber}
            trailing={<MoneyText amount={payable} />}
          />
        )}
      </ReportRows>
    </>
  );
}
