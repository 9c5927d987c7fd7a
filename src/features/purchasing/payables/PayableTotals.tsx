/*
 * Shows the sum owed to suppliers with its ageing and, when a supplier can be opened beside the
 * list, a foldable ranking of the largest debts. The payables go through ageingOf once, and that
 * one result feeds the cards, the pills, the chart and its spoken summary. The ranking takes its
 * own path: largestOf picks and sorts the rows, and a press on a bar hands the supplier's id back
 * through onOpen.
 */
import { useState } from 'react';

import { HorizontalBarList } from '@/charts/HorizontalBarList';
import { AppCard } from '@/components/cards/AppCard';
import { DisclosureSection } from '@/components/lists/DisclosureSection';
import { formatInr } from '@/format/money';
import { useT } from '@/i18n/useLanguage';

import { ageingSegments, ageingSummary } from './ageingTexts';
import { largestOf, type Payable } from './payable';
import { ageingOf } from '../../ledger/ageing';
import { AgeingCards } from '../../ledger/AgeingCards';

interface PayableTotalsProps {
  payables: readonly Payable[];
  /** Opens a supplier beside the list; then the largest ones are offered too. */
  onOpen?: (supplierId: string) => void;
}

/** What is owed to all suppliers together, and when it falls due. */
export function PayableTotals({ payables, onOpen }: PayableTotalsProps) {
  const t = useT();
  // Computed once for the whole card, so that the amounts in the pills, the segments and the
  // accessibility summary can't disagree.
  const ageing = ageingOf(payables);
  const { overdue, week } = ageing;

  return (
    <>
      <AgeingCards
        ageing={ageing}
        total={{
          icon: 'truck-outline',
          tone: 'indigo',
          label: t('purchasing.account.youOwe'),
          caption: t('purchasing.account.withBalance', {
            count: payables.filter(({ balance }) => balance > 0).length,
          }),
          testID: 'payables-hero',
          valueTestID: 'payables-owed',
        }}
        pills={{
          overdue: {
            text: t('purchasing.account.overdueAmount', { amount: formatInr(overdue) }),
            icon: 'alert-circle-outline',
          },
          week: {
            text: t('purchasing.account.dueWeekAmount', { amount: formatInr(week) }),
            icon: 'calendar-alert',
          },
        }}
        chart={{
          title: t('purchasing.account.fallsDue'),
          accessibilitySummary: ageingSummary(t, ageing),
          testID: 'payables-ageing',
        }}
        segments={ageingSegments(t, ageing)}
      />
      {onOpen && <Largest payables={largestOf(payables)} onOpen={onOpen} />}
    </>
  );
}

interface LargestProps {
  payables: readonly Payable[];
  onOpen: (supplierId: string) => void;
}

/**
 * Relies on the order that largestOf gives: balances above zero, greatest first, five at most.
 * Unsorted rows would make the first one a wrong measure for the bars.
 */
function Largest({ payables, onOpen }: LargestProps) {
  const t = useT();
  // Has to stay above the early return, as React needs the same hooks in the same order at every
  // render.
  const [isOpen, setIsOpen] = useState(false);
  // The greatest balance is the full bar and the others are fractions of it: beside 5000, a
  // balance of 900 gets 900 / 5000 = 0.18. As largestOf drops balances of zero and below, the
  // division never meets a zero. A single supplier has nothing to be compared with, so fewer than
  // two rows draw nothing.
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
