import { AppHeader } from '@/components/layout/AppHeader';
import { useT } from '@/i18n/useLanguage';
import { NotificationBell } from '@/notifications/NotificationBell';
import { useAuth } from '@/session/useAuth';

import { EmptySection } from './EmptySection';

/** The first thing that the staff see after signing in. */
export function HomeScreen() {
  const t = useT();
  const { branch } = useAuth();
  return (
    <>
      <AppHeader title={t('navigation.sections.Home')} subtitle={branch?.name} right={<NotificationBell />} />
      <EmptySection section="Home" />
    </>
  );
}
