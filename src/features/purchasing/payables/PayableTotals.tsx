import { useState } from 'react';

import { ChartCard } from '@/charts/ChartCard';
import { ChartLegend } from '@/charts/ChartLegend';
import { HorizontalBarList } from '@/charts/HorizontalBarList';
import { StackedBar } from '@/charts/StackedBar';
import { AppCard } from '@/components/cards/AppCard';
import { KpiCard } from '@/components/cards/KpiCard';
import { ResponsiveGrid } from '@/components/layout/ResponsiveGrid';
import { DisclosureSection } from '@/components/lists/DisclosureSection';
import { formatInr } from '@/format/money';
import { useT } from '@/i18n/useLanguage';

import { ageingOf, ageingSegments, ageingSummary } from './ageing';
import { largestOf, type Payable } from './payable';

interface PayableTotalsProps {
  payables: readonly Payable[];
  /** Opens a supplier beside the list; then the largest ones are offered too. */
  onOpen?: (supplierId: string) => void;
}

/** What is owed to all suppliers together, and when it falls due. */
export function PayableTotals({ payables, onOpen }: PayableTotalsProps) {
  const t = useT();
  const ageing = ageingOf(payables);
  const { owed, overdue, week } = ageing;
  const segments = ageingSegments(t, ageing);
  const pills = [
    {
      value: overdue,
      text: t('purchasing.account.overdueAmount', { amount: formatInr(overdue) }),
      tone: 'error',
      icon: 'alert-circle-outline',
    },
    {
      value: week,
      text: t('purchasing.account.dueWeekAmount', { amount: formatInr(week) }),
      tone: 'warning',
      icon: 'calendar-alert',
    },
  ] as const;

  return (
    <>
      <ResponsiveGrid minItemWidth={340} maxColumns={2}>
        <KpiCard
          size="lg"
          icon="truck-outline"
          tone="indigo"
          label={t('purchasing.account.youOwe')}
          value={owed}
          caption={t('purchasing.account.withBalance', {
            count: payables.filter(({ balance }) => balance > 0).length,
          })}
          pills={pills.filter(({ value }) => value > 0).map(({ text, tone, icon }) => ({ text, tone, icon }))}
          testID="payables-hero"
          valueTestID="payables-owed"
        />
        {owed > 0 && (
          <ChartCard
            title={t('purchasing.account.fallsDue')}
            accessibilitySummary={ageingSummary(t, ageing)}
            testID="payables-ageing"
          >
            <StackedBar height={12} valueType="inr" segments={segments} />
            <ChartLegend format="inr" items={segments} />
          </ChartCard>
        )}
      </ResponsiveGrid>
      {onOpen && <Largest payables={largestOf(payables)} onOpen={onOpen} />}
    </>
  );
}

interface LargestProps {
  payables: readonly Payable[];
  onOpen: (supplierId: string) => void;
}

function Largest({ payables, onOpen }: LargestProps) {
  const t = useT();
  const [isOpen, setIsOpen] = useState(false);
  const [first] = payables;
  if (!first || payables.length < 2) return null;

  return (
    <AppCard>
      <DisclosureSection
        title={t('purchasing.account.top5')}
        subtitle={t('purchasing.account.owedMost', { name: first.supplierName })}
        icon="podium"
        iconTone="indigo"
        expanded={isOpen}
        onToggle={setIsOpen}
        keepMounted={false}
        testID="payables-top"
      >
        <HorizontalBarList
          rows={payables.map(({ supplierId, supplierName, balance }, index) => ({
            key: supplierId,
            rank: index + 1,
            title: supplierName,
            valueText: formatInr(balance),
            fraction: balance / first.balance,
          }))}
          onPressRow={({ key }) => onOpen(key)}
        />
      </DisclosureSection>
    </AppCard>
  );
}
