import type { ReactElement } from 'react';

import { AppButton } from '../buttons/AppButton';
import { UnsavedPill } from '../feedback/UnsavedPill';
import { StickyActionBar } from '../layout/StickyActionBar';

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
  /** Of the button. */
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
