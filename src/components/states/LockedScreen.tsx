import { EmptyState } from './EmptyState';
import { STATUS_ICONS } from '../display/icons';
import { ScreenContainer } from '../layout/ScreenContainer';

interface LockedScreenProps {
  title: string;
  /** What it takes to see the screen, and whom to ask. */
  body: string;
  testID?: string;
}

/** Stands in for a screen that the user may not see; nothing is loaded behind it. */
export function LockedScreen({ title, body, testID }: LockedScreenProps) {
  return (
    <ScreenContainer testID={testID}>
      <EmptyState icon={STATUS_ICONS.locked} tone="neutral" title={title} body={body} />
    </ScreenContainer>
  );
}
