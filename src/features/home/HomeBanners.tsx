/*
 * Puts up to two notices above the figures: setup steps still open, and sales won back by
 * reminders. Each banner runs its own optional query and renders nothing until that is ready with
 * something to tell, so neither holds up the other or the dashboard.
 */
import { InlineBanner } from '@/components/feedback/InlineBanner';
import { useOptionalQuery } from '@/data/useOptionalQuery';
import { fetchReminderSummary } from '@/features/reports/reminders/reminderSummary';
import { fetchReadiness, stepsLeft } from '@/features/setup/readiness/readiness';
import { todayIst } from '@/format/dates';
import { formatInr } from '@/format/money';
import { useNow } from '@/format/useNow';
import { useT } from '@/i18n/useLanguage';
import { openScreen } from '@/navigation/openScreen';
import { useAuth } from '@/session/useAuth';

/** The notices above the day's figures. */
export function HomeBanners() {
  return (
    <>
      <SetupBanner />
      <RemindersWonBackBanner />
    </>
  );
}

/** What is still missing before the first bill. */
function SetupBanner() {
  const t = useT();
  const { api, branch, can } = useAuth();
  const branchId = branch?.branchId ?? '';
  // Asked only for a known branch and a user who may manage settings; for others the banner stays
  // away.
  const readiness = useOptionalQuery(() => fetchReadiness(api, branchId), [], {
    enabled: branchId !== '' && can('settings.manage'),
    staleMs: 0,
  });
  // While the query is loading or has failed, the count is 0 and no banner appears.
  const count = readiness.status === 'ready' ? stepsLeft(readiness.data) : 0;
  if (count === 0) return null;
  return (
    <InlineBanner
      icon="clipboard-check-outline"
      title={t('setup.readiness.firstBill.title', { count })}
      message={t('setup.readiness.firstBill.body')}
      action={{ label: t('setup.readiness.firstBill.open'), onPress: () => openScreen('Readiness') }}
      testID="home-setup-banner"
    />
  );
}

/** What reminders to customers have brought this month. */
function RemindersWonBackBanner() {
  const t = useT();
  const { api, branch, can } = useAuth();
  const today = todayIst(useNow());
  // The range runs from the first of the month to today: '2025-03-14' is cut to '2025-03' and
  // gives '2025-03-01'. As today is a dependency, a new day asks again.
  const summary = useOptionalQuery(
    () => fetchReminderSummary(api, `${today.slice(0, 7)}-01`, today),
    [today],
    { enabled: Boolean(branch) && can('reports.view') },
  );
  const { customersBack = 0, sales = 0 } = summary.data?.total ?? {};
  // The zero defaults only keep the reading of missing data from failing; the banner needs a ready
  // status and at least one customer who came back.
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
