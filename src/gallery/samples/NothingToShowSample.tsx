/*
 * Shows what stands in place of content when a search finds nothing and when loading fails. The
 * empty state offers an action that does nothing here, while retrying in the error state brings up
 * a snackbar.
 */
import { AppCard } from '@/components/cards/AppCard';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { EmptyState } from '@/components/states/EmptyState';
import { ErrorState } from '@/components/states/ErrorState';

export function NothingToShowSample() {
  const { show } = useSnackbar();
  return (
    <AppCard title="Empty and error states">
      <EmptyState
        icon="magnify"
        title="No medicines match"
        body="Check the spelling or scan the barcode."
        actionLabel="Add medicine"
        onAction={() => {}}
        actionTestID="design-empty-action"
      />
      <ErrorState message="The server couldn't be reached." onRetry={() => show('Retrying')} />
    </AppCard>
  );
}
