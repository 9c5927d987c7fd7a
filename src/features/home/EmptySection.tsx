/*
 * Fills a section with a centred-on-nothing message: the section name picks its inactive
 * navigation icon, and the text is the same for every section.
 */
import { NAV_ICONS } from '@/components/display/icons';
import { ScreenContainer } from '@/components/layout/ScreenContainer';
import { EmptyState } from '@/components/states/EmptyState';
import { useT } from '@/i18n/useLanguage';

/** A section that has nothing to show yet. */
export function EmptySection({ section }: { section: keyof typeof NAV_ICONS }) {
  const t = useT();
  return (
    <ScreenContainer scroll={false}>
      <EmptyState icon={NAV_ICONS[section].inactive} title={t('common.states.nothingYet')} />
    </ScreenContainer>
  );
}
