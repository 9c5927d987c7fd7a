import type { ReactElement } from 'react';

import { useT } from '@/i18n/useLanguage';

import { AppButton } from '../buttons/AppButton';
import { StatusChip } from '../display/StatusChip';
import { StickyActionBar } from '../layout/StickyActionBar';
import { FadeInView } from '../motion/FadeInView';

interface SaveBarProps {
  title: string;
  /** Something has been typed that isn't saved yet. */
  isChanged: boolean;
  /** A record that doesn't exist yet can be saved as it is offered. */
  isNew?: boolean;
  /** Something is missing without which nothing can be saved. */
  isBlocked?: boolean;
  busy: boolean;
  onSave: () => void;
  /** What will be saved, in a line above. */
  summary?: ReactElement | false;
  /** The test identifier of the button. */
  testID: string;
}

/** Saves a form; of a record that exists, only what has been changed. */
export function SaveBar({
  title,
  isChanged,
  isNew = false,
  isBlocked = false,
  busy,
  onSave,
  summary,
  testID,
}: SaveBarProps) {
  return (
    <StickyActionBar summary={summary}>
      {!isNew && isChanged && <UnsavedPill />}
      <AppButton
        large
        title={title}
        loading={busy}
        disabled={isBlocked || (!isNew && !isChanged)}
        onPress={onSave}
        testID={testID}
      />
    </StickyActionBar>
  );
}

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
