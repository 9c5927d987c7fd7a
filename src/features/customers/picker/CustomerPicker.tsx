/*
 * Lets the user choose the customer of a bill from search results or create one on the spot, in
 * one dialog with two faces. While newCustomer is null the dialog shows the search and
 * FoundCustomers; once it holds a draft, it shows NewCustomerFields instead. A tapped row and a
 * typed mobile number that already has an owner both go through pick, which loads the full
 * customer, while a draft goes through add. Both paths end in finish, which resets the picker and
 * then calls onPick.
 */
import { useEffect, useRef, useState } from 'react';
import { Keyboard, StyleSheet } from 'react-native';

import { isOffline } from '@/api/ApiError';
import { formMessage } from '@/api/formErrors';
import { AppButton } from '@/components/buttons/AppButton';
import { CardList } from '@/components/display/CardList';
import { Spinner } from '@/components/display/Spinner';
import { StatusChip } from '@/components/display/StatusChip';
import { Text } from '@/components/display/Text';
import { FormError } from '@/components/feedback/FormError';
import { InfoNote } from '@/components/feedback/InfoNote';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { ListRow } from '@/components/lists/ListRow';
import { AppDialog } from '@/components/overlays/AppDialog';
import { ErrorState } from '@/components/states/ErrorState';
import { SkeletonList } from '@/components/states/Skeleton';
import { useAction } from '@/data/useAction';
import { useSavedOnce } from '@/data/useSavedOnce';
import { useSearch, type Search } from '@/data/useSearch';
import { AppSearch } from '@/devices/search/AppSearch';
import { formatMobile } from '@/format/phoneAndEmail';
import { useT } from '@/i18n/useLanguage';
import type { FocusTarget } from '@/platform/accessibility';
import { useAuth } from '@/session/useAuth';

import {
  createCustomer,
  fetchCustomer,
  ownerOfMobile,
  searchCustomers,
  type Customer,
  type CustomerSummary,
} from '../customer';
import {
  canBeAdded,
  fieldsOf,
  inputOf,
  mobileProblem,
  mobileProblemSoFar,
  nameOfNew,
  startedFrom,
  type NewCustomer,
} from '../form/customerFields';

/** How many customers are offered; the others are found with more letters. */
const MOST_OFFERED = 20;

interface CustomerPickerProps {
  /**
   * Neither finish nor close changes this, so hiding the dialog is left to what the parent does in
   * onPick and onDismiss.
   */
  visible: boolean;
  /** Called with the picked customer. However late that arrives, it is the function that was given at the tap. */
  onPick: (customer: Customer) => void;
  onDismiss?: () => void;
  /** What opened the picker. */
  returnFocusRef?: FocusTarget;
}

/** Finds the customer of a bill, or adds a new one. */
export function CustomerPicker({ visible, onPick, onDismiss, returnFocusRef }: CustomerPickerProps) {
  const t = useT();
  const { api, can } = useAuth();
  const { run, busy, error } = useAction();
  const [text, setText] = useState('');
  const [newCustomer, setNewCustomer] = useState<NewCustomer | null>(null);
  const adding = useSavedOnce(
    t('customers.form.maybeSaved'),
    newCustomer ? nameOfNew(newCustomer) : '',
    'mistaken',
  );
  // Not cleared after a pick, so it counts only while busy is true; otherwise the list is given
  // null.
  const [pickedId, setPickedId] = useState<string | null>(null);
  // Goes up by one at each close. It is a ref because a pick that is still waiting must read the
  // newest count; a state value would stay as it was in the render that started the pick.
  const timesClosed = useRef(0);

  // Switched off while the dialog is hidden or the form is open. The text is kept meanwhile, so
  // going back from the form searches for the same term.
  const search = useSearch(text, async (term) => (await searchCustomers(api, term, MOST_OFFERED)).items, {
    enabled: visible && !newCustomer,
    // An owner of the typed mobile number is picked without a tap. A term that is not flagged
    // isTyped just fills the list.
    onFound: (found, { term, isTyped }) => {
      const owner = isTyped && ownerOfMobile(found, term);
      if (owner) void pick(owner.id);
    },
  });

  // The counter's own search field may still hold the keyboard.
  useEffect(() => {
    if (visible) Keyboard.dismiss();
  }, [visible]);

  const finish = (customer: Customer) => {
    setText('');
    setNewCustomer(null);
    Keyboard.dismiss();
    onPick(customer);
  };

  // The list holds only summaries, so the whole customer is fetched before it is handed on.
  const pick = (id: string) =>
    run(async () => {
      setPickedId(id);
      // Taken before the wait and compared after it. If the count is 0 at the tap and the user
      // closes the dialog during the fetch, it is 1 when the customer arrives, so finish is not
      // called and nothing lands on the bill.
      const opening = timesClosed.current;
      const customer = await fetchCustomer(api, id);
      if (opening === timesClosed.current) finish(customer);
    });

  const add = async (customer: NewCustomer) => {
    // The key from useSavedOnce has to travel with the request. Without a result the form stays
    // open with its draft.
    const added = await adding.run((key) => createCustomer(api, inputOf(fieldsOf(null, customer)), key));
    if (added) finish(added);
  };

  // Clears the error of an earlier attempt, which would otherwise show in the fresh form, and
  // turns the searched text into the start of the draft.
  const startAdding = () => {
    adding.setError(null);
    setNewCustomer(startedFrom(text));
  };

  // The draft is dropped but the text stays, unlike in finish, which clears both.
  const close = () => {
    timesClosed.current += 1;
    Keyboard.dismiss();
    setNewCustomer(null);
    onDismiss?.();
  };

  // Shared by both faces. Each returns an AppDialog at the same place in the tree, so React keeps
  // one dialog mounted and swaps its title, buttons and content.
  const dialog = {
    visible,
    picker: true,
    scroll: true,
    fill: true,
    cancelLabel: t('billing.customerPicker.close'),
    onDismiss: close,
    returnFocusRef,
    testID: 'customer-picker',
  };

  if (newCustomer) {
    return (
      <AppDialog
        {...dialog}
        title={t('billing.customerPicker.newTitle')}
        confirmLabel={t('billing.customerPicker.add')}
        confirmDisabled={!canBeAdded(newCustomer)}
        loading={adding.busy}
        onConfirm={() => void add(newCustomer)}
      >
        <NewCustomerFields
          customer={newCustomer}
          onChange={setNewCustomer}
          onBack={() => setNewCustomer(null)}
        />
        <FormError message={formMessage(adding.error)} />
      </AppDialog>
    );
  }
  // The search field shows progress only once there are results to keep on screen; before that the
  // skeleton rows do. An error from picking goes before one from searching, and being offline is
  // left out because FoundCustomers shows it with a retry button.
  return (
    <AppDialog
      {...dialog}
      title={t('billing.customerPicker.title')}
      header={
        <AppSearch
          value={text}
          onChangeText={setText}
          placeholder={t('billing.customerPicker.searchPlaceholder')}
          loading={search.searching && Boolean(search.found)}
          testID="customer-search"
        />
      }
    >
      <FoundCustomers
        search={search}
        term={text.trim()}
        pickedId={busy ? pickedId : null}
        onPick={(id) => void pick(id)}
        onAdd={can('customers.manage') ? startAdding : undefined}
      />
      <FormError message={formMessage(error ?? (isOffline(search.error) ? null : search.error))} />
    </AppDialog>
  );
}

interface NewCustomerFieldsProps {
  customer: NewCustomer;
  /**
   * Gets the whole draft with one field replaced, not just the changed field.
   */
  onChange: (customer: NewCustomer) => void;
  onBack: () => void;
}

/** Name and mobile of a customer who is new to the pharmacy. */
function NewCustomerFields({ customer, onChange, onBack }: NewCustomerFieldsProps) {
  const t = useT();
  const { name, mobile } = customer;

  return (
    <>
      <AppButton
        size="sm"
        variant="text"
        ownLine
        icon="arrow-left"
        title={t('billing.customerPicker.back')}
        onPress={onBack}
      />
      <AppTextInput
        autoFocus
        label={t('billing.customerPicker.name')}
        value={name}
        onChangeText={(text) => onChange({ ...customer, name: text })}
        autoCapitalize="words"
        testID="new-customer-name"
      />
      <AppTextInput
        label={t('billing.customerPicker.mobile')}
        value={mobile}
        onChangeText={(text) => onChange({ ...customer, mobile: text })}
        keyboardType="phone-pad"
        error={mobileProblemSoFar(mobile)}
        helper={mobileProblem(mobile) ? t('billing.customerPicker.mobileHelper') : undefined}
        testID="new-customer-mobile"
      />
      <InfoNote compact>{t('billing.customerPicker.businessNote')}</InfoNote>
    </>
  );
}

interface FoundCustomersProps {
  search: Search<CustomerSummary[]>;
  /** The text that is looked for. */
  term: string;
  /** The customer who is being put on the bill. */
  pickedId: string | null;
  onPick: (id: string) => void;
  /** Only for users who may add customers. */
  onAdd?: () => void;
}

/** What a search for customers has found, and the way to a new one. */
function FoundCustomers({ search, term, pickedId, onPick, onAdd }: FoundCustomersProps) {
  const t = useT();
  const { found, searching, error, searchAgain } = search;

  // Comes before the look at found, so being offline replaces even results that are already there.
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
  if (!found) return searching ? <SkeletonList rows={3} leading="avatar" /> : null;

  const isEmpty = found.length === 0;
  // An empty list says nothing final while a search is running, so the no-match text waits for its
  // end.
  if (isEmpty && searching) return null;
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
