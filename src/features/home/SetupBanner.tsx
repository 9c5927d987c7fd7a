/*
 * Tells those who manage settings how many setup steps are left before the first bill, with a
 * button to the readiness screen. It disappears when no steps remain.
 */
import { InlineBanner } from '@/components/feedback/InlineBanner';
import { useOptionalQuery } from '@/data/useOptionalQuery';
import { fetchReadiness, stepsLeft } from '@/features/setup/readiness/readiness';
import { useT } from '@/i18n/useLanguage';
import { openScreen } from '@/navigation/openScreen';
import { useAuth } from '@/session/useAuth';

/** What is still missing before the first bill. */
export function SetupBanner() {
  const t = useT();
  const { api, branch, can } = useAuth();
  // An empty ID stands for no branch and keeps the query below switched off.
  const branchId = branch?.branchId ?? '';
  const readiness = useOptionalQuery(() => fetchReadiness(api, branchId), [], {
    enabled: branchId !== '' && can('settings.manage'),
    staleMs: 0,
  });
  // Loading or failing counts as zero, so the banner appears only on a confirmed number of missing
  // steps.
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
