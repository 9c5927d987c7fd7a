import type { ScreenQuery } from '@/data/useScreenData';
import { formatTime } from '@/format/dates';
import { useT } from '@/i18n/useLanguage';

import { STATUS_ICONS } from '../display/icons';
import { InlineBanner } from '../feedback/InlineBanner';

interface StaleBannerProps extends Pick<ScreenQuery<unknown>, 'loadedAt' | 'reload'> {
  /** Whether the content below moves to make room; a list can't. */
  animateIn: boolean;
}

/** Says that what is shown couldn't be refreshed, and how old it is. */
export function StaleBanner({ loadedAt, reload, animateIn }: StaleBannerProps) {
  const t = useT();
  return (
    <InlineBanner
      tone="warning"
      icon={STATUS_ICONS.syncFailed}
      message={
        loadedAt
          ? t('common.states.refreshFailedAt', { time: formatTime(loadedAt) })
          : t('common.states.refreshFailed')
      }
      action={{ label: t('common.actions.retry'), onPress: reload }}
      animateIn={animateIn}
    />
  );
}
