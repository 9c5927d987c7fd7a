import { MoneyText } from '@/components/display/MoneyText';
import { Text } from '@/components/display/Text';
import { InfoNote } from '@/components/feedback/InfoNote';
import { ListRow } from '@/components/lists/ListRow';
import { formatBusinessDate } from '@/format/dates';
import { formatInr } from '@/format/money';
import type { Translate } from '@/i18n/translate';
import { useT } from '@/i18n/useLanguage';

import type { CashBookDay, CashBookReport } from './accountBook';
import { ReportRows } from '../onDemand/ReportRows';

/** What came into the drawer and went out of it, day by day, and what should be left. */
export function CashBook({ report }: { report: CashBookReport }) {
  const t = useT();
  const { days } = report;
  return (
    <>
      <Text variant="titleSmall">{openingText(t, report)}</Text>
      {days.length === 0 && <Text variant="bodyMedium">{t('reports.accounts.noCash')}</Text>}
      <ReportRows rows={days}>
        {(day) => (
          <ListRow
            key={day.date}
            title={formatBusinessDate(day.date)}
            description={t('reports.accounts.inOut', {
              in: formatInr(day.cashIn),
              out: formatInr(day.cashOut),
            })}
            meta={countText(t, day)}
            trailing={day.balance === null ? undefined : <MoneyText amount={day.balance} />}
            testID={`cash-day-${day.date}`}
          />
        )}
      </ReportRows>
      <InfoNote compact>{t('reports.accounts.cashNote')}</InfoNote>
    </>
  );
}

function openingText(t: Translate, { opening, countedSince }: CashBookReport): string {
  const date = formatBusinessDate(countedSince);
  if (opening === null)
    return t(date ? 'reports.accounts.countedSince' : 'reports.accounts.noOpening', { date });
  return t(date ? 'reports.accounts.openingOn' : 'reports.accounts.opening', {
    date,
    amount: formatInr(opening),
  });
}

/** What the day's count had found. */
function countText(t: Translate, { counted, difference }: CashBookDay): string | undefined {
  if (counted === null) return undefined;
  if (difference === null) return t('reports.accounts.counted', { amount: formatInr(counted) });
  if (difference === 0) return t('reports.accounts.matched');
  const amount = formatInr(Math.abs(difference));
  return t(difference < 0 ? 'reports.accounts.short' : 'reports.accounts.over', { amount });
}
