import { useT } from '@/i18n/useLanguage';

import { StatusChip } from '../display/StatusChip';
import { FadeInView } from '../motion/FadeInView';

interface UnsavedPillProps {
  /** What exactly has changed. */
  label?: string;
}

/** Stands beside a form's Save for as long as there is something to save. */
export function UnsavedPill({ label }: UnsavedPillProps) {
  const t = useT();
  return (
    <FadeInView duration="fast">
      <StatusChip dot tone="info" label={label ?? t('setup.common.unsaved')} />
    </FadeInView>
  );
}
