/*
 * Sets out a profit report as a sum from sales down to net profit, with a note below that explains
 * the figures. Returns, costs and expenses arrive as positive amounts and are negated for display
 * only; the totals come from the report and aren't added up here.
 */
import { View } from 'react-native';

import { AmountRow } from '@/components/display/AmountRow';
import { InfoNote } from '@/components/feedback/InfoNote';
import { formatInr, formatQuantity } from '@/format/money';
import { useT } from '@/i18n/useLanguage';

import type { ProfitReport } from './accountBook';
import { categoryLabel } from './expense';

/** From what was sold to what is left of it. */
export function Profit({ report }: { report: ProfitReport }) {
  const t = useT();
  // Both defaults cover a report without expenses: no category rows appear, and a missing net
  // profit equals the gross one, so a gross profit of 500 is shown for both.
  const { expensesByCategory = [], grossProfit, netProfit = grossProfit, uncostedUnits } = report;
  // A note that doesn't apply becomes false and is filtered out before joining. With 0 uncosted
  // units, two sentences remain.
  const notes = [
    t(expensesByCategory.length > 0 ? 'reports.accounts.profitNote' : 'reports.accounts.noExpenses'),
    uncostedUnits > 0 && t('reports.accounts.uncosted', { units: formatQuantity(uncostedUnits) }),
    t('reports.accounts.purchases', { amount: formatInr(report.purchases) }),
  ];
  return (
    <>
      <View testID="accounts-profit-lines">
        <AmountRow label={t('reports.accounts.sales')} amount={report.sales} />
        <AmountRow label={t('reports.accounts.returns')} amount={-report.returns} />
        <AmountRow label={t('reports.accounts.netSales')} amount={report.netSales} />
        <AmountRow label={t('reports.accounts.cost')} amount={-report.costOfGoodsSold} />
        <AmountRow strong label={t('reports.accounts.grossProfit')} amount={grossProfit} />
        {expensesByCategory.map(({ category, amount }) => (
          <AmountRow key={category} label={categoryLabel(t, category)} amount={-amount} />
        ))}
        <AmountRow
          strong
          label={t('reports.accounts.netProfit')}
          amount={netProfit}
          testID="accounts-net-profit"
        />
      </View>
      <InfoNote compact>{notes.filter(Boolean).join(' ')}</InfoNote>
    </>
  );
}
