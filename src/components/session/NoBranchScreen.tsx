import { useState } from 'react';

import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

import { BranchPicker } from './BranchPicker';
import { ScreenContainer } from '../layout/ScreenContainer';
import { EmptyState } from '../states/EmptyState';

interface NoBranchScreenProps {
  title: string;
  /** Asks to choose a branch. */
  body: string;
  /** Said to those who may work in no branch. */
  noAccess: string;
  actionLabel: string;
  testID: string;
  actionTestID: string;
}

/** Stands in the place of a branch's page until a branch is chosen. */
export function NoBranchScreen({
  title,
  body,
  noAccess,
  actionLabel,
  testID,
  actionTestID,
}: NoBranchScreenProps) {
  const t = useT();
  const { branches, refreshMe } = useAuth();
  const [isChoosing, setIsChoosing] = useState(false);
  const canChoose = branches.length > 0;
  return (
    <ScreenContainer testID={testID} maxWidth="list">
      <EmptyState
        icon="storefront-outline"
        title={title}
        body={canChoose ? body : noAccess}
        actionLabel={canChoose ? actionLabel : t('common.actions.tryAgain')}
        onAction={canChoose ? () => setIsChoosing(true) : () => void refreshMe().catch(() => undefined)}
        actionTestID={actionTestID}
      />
      <BranchPicker visible={isChoosing} onDismiss={() => setIsChoosing(false)} />
    </ScreenContainer>
  );
}
