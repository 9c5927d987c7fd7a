/*
 * Shows a success banner with the number of customers who came back after reminders this month and
 * what they bought, and leads to the sales tab of the reports. It stays hidden unless the summary
 * has loaded and counts at least one customer.
 */
import { InlineBanner } from '@/components/feedback/InlineBanner';
import { useOptionalQuery } from '@/data/useOptionalQuery';
import { fetchReminderSummary } from '@/features/reports/reminders/reminderSummary';
import { todayIst } from '@/format/dates';
import { formatInr } from '@/format/money';
import { useNow } from '@/format/useNow';
import { useT } from '@/i18n/useLanguage';
import { openScreen } from '@/navigation/openScreen';
import { useAuth } from '@/session/useAuth';

/** What reminders to customers have brought this month. */
export function RemindersWonBackBanner() {
  const t = useT();
  const { api, branch, can } = useAuth();
  const today = todayIst(useNow());
  // The first seven characters of today's date are its year and month, so adding '-01' gives the
  // first of the month. The day is a dependency, so the range moves on at midnight.
  const summary = useOptionalQuery(
    () => fetchReminderSummary(api, `${today.slice(0, 7)}-01`, today),
    [today],
    { enabled: Boolean(branch) && can('reports.view') },
  );
  const { customersBack = 0, sales = 0 } = summary.data?.total ?? {};
  if (summary.status !== 'ready' || customersBack === 0) return null;
  return (
    <InlineBanner
      tone="success"
      icon="whatsapp"
      title={t('reports.reminders.homeTitle', { amount: formatInr(sales, { decimals: 0 }) })}
      message={t('reports.reminders.homeBody', { count: customersBack })}
      action={{
        label: t('reports.reminders.homeOpen'),
        onPress: () => openScreen('Reports', { tab: 'sales' }),
      }}
      testID="home-reminders-banner"
    />
  );
}
