/*
 * Lays out one customer as a list row, with a chip below that tells the churn risk. The
 * explanation and the estimate are filtered before a line break joins them, so one alone leaves no
 * blank line. `memo` compares `item` by reference, so a changed customer has to arrive as a new
 * object to be drawn again.
 */
import { memo } from 'react';
import { StyleSheet } from 'react-native';

import { StatusChip } from '@/components/display/StatusChip';
import { TableChip } from '@/components/display/TableChip';
import { Text } from '@/components/display/Text';
import { ListRow } from '@/components/lists/ListRow';
import { formatBusinessDate } from '@/format/dates';
import { formatInr } from '@/format/money';
import { formatMobile } from '@/format/phoneAndEmail';
import { metaLine, plural } from '@/format/words';
import { useT } from '@/i18n/useLanguage';

import { CHURN_RISKS, type CustomerInsight } from './customerInsight';
import { churnEstimate, customerName, segmentLabel } from './customerInsightTexts';

/** One customer: how often and how lately, for how much, and whether they will come back. */
export const CustomerInsightRow = memo(function CustomerInsightRow({ item }: { item: CustomerInsight }) {
  const t = useT();
  const { mobile, segment, visits, lastPurchase, value, churn } = item;
  // Holds when the risk is filled in and has an entry in CHURN_RISKS; a missing churn, a null risk
  // or an unlisted value gets the plain chip. As a `const` it also tells TypeScript that `churn`
  // is present where the chip reads `churn.risk`.
  const isJudged = churn?.risk && churn.risk in CHURN_RISKS;
  return (
    <ListRow
      title={customerName(item)}
      description={metaLine(
        formatMobile(mobile),
        segment && segmentLabel(segment),
        plural(visits, 'insights.units.visit'),
        t('insights.customers.lastPurchase', { date: formatBusinessDate(lastPurchase) }),
      )}
      meta={[churn?.explanation, churnEstimate(churn)].filter(Boolean).join('\n')}
      descriptionLines={3}
      wordy
      trailing={
        <Text variant="bodyLarge" style={styles.value}>
          {formatInr(value)}
        </Text>
      }
      below={
        isJudged ? (
          <TableChip table={CHURN_RISKS} value={churn.risk} />
        ) : (
          <StatusChip size="sm" label={t('insights.customers.tooFewToJudge')} />
        )
      }
    />
  );
});

/**
 * Digits of equal width make the amounts of neighbouring rows easier to compare.
 */
const styles = StyleSheet.create({
  value: { fontVariant: ['tabular-nums'] },
});
