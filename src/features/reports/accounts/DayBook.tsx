/*
 * Lists the entries of a day book in the order in which they are given, one row each, or a single
 * line of text when there are none. A cancelled entry stays in the list, marked in words and with
 * its amount struck through.
 */
import { MoneyText } from '@/components/display/MoneyText';
import { Text } from '@/components/display/Text';
import { ListRow } from '@/components/lists/ListRow';
import { formatBusinessDate } from '@/format/dates';
import { metaLine } from '@/format/words';
import { useT } from '@/i18n/useLanguage';

import type { DayBookReport } from './accountBook';
import { categoryLabel } from './expense';
import { ReportRows } from '../onDemand/ReportRows';

/** Every document that was written, whatever it is about. */
export function DayBook({ report: { entries } }: { report: DayBookReport }) {
  const t = useT();
  if (entries.length === 0) return <Text variant="bodyMedium">{t('reports.accounts.noEntries')}</Text>;
  return (
    <ReportRows rows={entries}>
      {({ kind, number, date, party, cancelled, amount }) => {
        // An expense carries its category in the number field, so it is translated here; other
        // kinds show the number as it is.
        const name = kind === 'Expense' ? categoryLabel(t, number) : number;
        return (
          <ListRow
            title={metaLine(t(`reports.accounts.kinds.${kind}`), name)}
            description={metaLine(
              formatBusinessDate(date),
              party,
              cancelled ? t('reports.accounts.cancelled') : null,
            )}
            trailing={<MoneyText amount={amount} strike={cancelled} />}
          />
        );
      }}
    </ReportRows>
  );
}
