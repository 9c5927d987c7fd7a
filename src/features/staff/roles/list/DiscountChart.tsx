/*
 * Draws the discount limits of the roles as horizontal bars, with the same figures as a table and
 * as a sentence for screen readers. The summary names whoever has the highest limit, or says that
 * no role may give a discount.
 */
import { BarChart } from '@/charts/BarChart';
import { ChartCard } from '@/charts/ChartCard';
import { localizeWord } from '@/i18n/serverWords';
import { useT } from '@/i18n/useLanguage';

import type { Role } from '../role';

/** Compares how much discount each role may give. */
export function DiscountChart({ roles }: { roles: readonly Role[] }) {
  const t = useT();
  // Also keeps an empty list away from `Math.max`, which would return -Infinity.
  if (roles.length < 2) return null;

  const limits = roles.map(({ id, name, maxDiscountPercent }) => ({
    key: id,
    label: localizeWord('roleName', name),
    value: Number(maxDiscountPercent) || 0,
  }));
  const max = Math.max(...limits.map(({ value }) => value));
  // Compares with the maximum instead of sorting, so ties all stay: 5, 15 and 15 give two names.
  const top = limits.filter(({ value }) => value === max).map(({ label }) => label);
  const highest = () =>
    top.length === 1
      ? t('users.roles.chart.highestOne', { name: top[0], max })
      : t('users.roles.chart.highestMany', { names: top.join(', '), max });

  return (
    <ChartCard
      title={t('users.roles.chart.title')}
      subtitle={t('users.roles.chart.subtitle')}
      summary={max > 0 ? highest() : t('users.roles.chart.noneMay')}
      accessibilitySummary={t('users.roles.chart.summary', {
        list: limits.map(({ label, value }) => `${label} ${value}%`).join(', '),
      })}
      table={roles.map(({ id, name, maxDiscountPercent }) => ({
        key: id,
        label: localizeWord('roleName', name),
        value: `${maxDiscountPercent}%`,
      }))}
      testID="roles-discount-chart"
    >
      <BarChart orientation="horizontal" data={limits} valueType="percent" />
    </ChartCard>
  );
}
