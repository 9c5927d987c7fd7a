/*
 * Shows the state of a customer search as one of four things: an offline notice with a retry,
 * skeleton rows, nothing, or the list with a button for adding a customer. It keeps no state of
 * its own; the search, the term and the id being picked come from the caller, and taps go back
 * through onPick and onAdd.
 */
import { StyleSheet } from 'react-native';

import { isOffline } from '@/api/ApiError';
import { AppButton } from '@/components/buttons/AppButton';
import { CardList } from '@/components/display/CardList';
import { Spinner } from '@/components/display/Spinner';
import { StatusChip } from '@/components/display/StatusChip';
import { Text } from '@/components/display/Text';
import { ListRow } from '@/components/lists/ListRow';
import { ErrorState } from '@/components/states/ErrorState';
import { SkeletonList } from '@/components/states/Skeleton';
import type { Search } from '@/data/useSearch';
import { formatMobile } from '@/format/phoneAndEmail';
import { useT } from '@/i18n/useLanguage';

import type { CustomerSummary } from '../customer';

interface FoundCustomersProps {
  search: Search<CustomerSummary[]>;
  /** What is looked for. */
  term: string;
  /** The customer who is being put on the bill. */
  pickedId: string | null;
  /**
   * Gets the id alone, so the caller has to look up anything more it needs.
   */
  onPick: (id: string) => void;
  /** Only for users who may add customers. */
  onAdd?: () => void;
}

/** What a search for customers has found, and the way to a new one. */
export function FoundCustomers({ search, term, pickedId, onPick, onAdd }: FoundCustomersProps) {
  const t = useT();
  const { found, searching, error, searchAgain } = search;

  // Tested first, because a retry is more use here than older results. Other errors are not shown
  // by this component.
  if (isOffline(error)) {
    return (
      <ErrorState
        compact
        offline
        title={t('billing.customerPicker.offline')}
        retryLabel={t('billing.customerPicker.retry')}
        retryVariant="text"
        onRetry={searchAgain}
      />
    );
  }
  // A missing found means no answer yet, which differs from an empty list, the answer that nobody
  // matches.
  if (!found) return searching ? <SkeletonList rows={3} leading="avatar" /> : null;

  const isEmpty = found.length === 0;
  if (isEmpty && searching) return null;
  // While pickedId is set, its row shows a spinner and the other rows and the add button are
  // disabled, so no second choice can be made there. The add button is more prominent when nobody
  // matched, as it is then the likely next step.
  return (
    <>
      {isEmpty && (
        <Text variant="bodyLarge" style={styles.noMatch}>
          {term ? t('billing.customerPicker.noMatchTerm', { term }) : t('billing.customerPicker.noMatches')}
        </Text>
      )}
      <CardList divided={false}>
        {found.map(({ id, name, mobile, gstin }) => (
          <ListRow
            dense
            wordy={false}
            key={id}
            leading={{ avatar: name }}
            title={name}
            description={[formatMobile(mobile), gstin].filter(Boolean).join(' · ')}
            trailing={id === pickedId ? <Spinner /> : gstin && <StatusChip tone="info" label="GST" />}
            disabled={pickedId !== null && id !== pickedId}
            onPress={() => onPick(id)}
            testID={`customer-pick-${id}`}
          />
        ))}
      </CardList>
      {onAdd && (
        <AppButton
          variant={isEmpty ? 'tonal' : 'text'}
          icon="account-plus-outline"
          title={term ? t('billing.customerPicker.addTerm', { term }) : t('billing.customerPicker.addNew')}
          disabled={pickedId !== null}
          onPress={onAdd}
          testID="customer-add"
        />
      )}
    </>
  );
}

const styles = StyleSheet.create({
  noMatch: { textAlign: 'center' },
});
