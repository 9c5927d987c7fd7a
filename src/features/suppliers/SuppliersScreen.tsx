/*
 * Shows the suppliers as a list that can be searched and filtered and, with two panes, the page of
 * the chosen one beside it. useSupplierList supplies the rows and the reload after a change, while
 * useMasterDetail holds the selection. Pressing a row, or adding with two panes, goes through
 * openSupplier, which compares the selection with unsavedId. If the open page has unsaved input,
 * the wanted id waits in heldId until the dialog is answered.
 */
import { memo, useState } from 'react';

import { AppIconButton } from '@/components/buttons/AppIconButton';
import { StatusChip } from '@/components/display/StatusChip';
import { Fab } from '@/components/layout/Fab';
import { MasterDetail } from '@/components/layout/MasterDetail';
import { useRoomyRows } from '@/components/layout/useCrowded';
import { useMasterDetail } from '@/components/layout/useMasterDetail';
import { ListRow } from '@/components/lists/ListRow';
import { RowWithButtons } from '@/components/lists/RowWithButtons';
import { AppDialog } from '@/components/overlays/AppDialog';
import { EmptyState } from '@/components/states/EmptyState';
import { FilteredList, useFilteredList } from '@/devices/search/FilteredList';
import { callNumber } from '@/features/customers/callNumber';
import { localizeWord } from '@/i18n/serverWords';
import { useT } from '@/i18n/useLanguage';
import type { ScreenProps } from '@/navigation/routes';
import { newId } from '@/platform/newId';
import { useAuth } from '@/session/useAuth';

import {
  isShownUnder,
  termsLabel,
  USUAL_FILTER,
  type SupplierFilter,
  type SupplierSummary,
} from './supplier';
import { SupplierDetail } from './SupplierDetail';

/** Each new supplier's form is one of its own, so that a late answer never closes the next one. */
const NEW = 'new ';

/** The distributors that the pharmacy buys from; on a tablet with the page of the chosen one beside the list. */
export function SuppliersScreen({ navigation }: ScreenProps<'Suppliers'>) {
  const t = useT();
  // Shared by both panes: the list draws its rows from it, and a change on the page beside it
  // reloads its query, so that the rows follow.
  const suppliers = useSupplierList();
  /** Whose page holds what isn't saved yet. */
  const [unsavedId, setUnsavedId] = useState<string | null>(null);
  const { twoPane, isAlone, selectedId, open, replace } = useMasterDetail({
    openAlone: (id) => navigation.navigate('SupplierForm', { id }),
    isUnsaved: unsavedId !== null,
  });
  // An id that begins with NEW stands for an empty form, so SupplierDetail then gets no id and the
  // list no onAdd. A saved supplier's id must not begin with this prefix.
  const isAdding = selectedId?.startsWith(NEW) ?? false;

  /** Waits for the answer whether that may be lost. */
  const [heldId, setHeldId] = useState<string | null>(null);

  // With 'a' open and unsaved, pressing 'b' puts 'b' in heldId, which shows the dialog, and 'a'
  // stays open meanwhile.
  const openSupplier = (id: string) => {
    // Without this, pressing the open row would ask to discard its input just to open the same
    // page.
    if (id === selectedId) return;
    // Compared with the selection and not merely with null, so that a mark belonging to another
    // page holds nothing up.
    if (selectedId && selectedId === unsavedId) setHeldId(id);
    else open(id);
  };
  // heldId is still the value of this render after setHeldId(null), so the dialog can be closed
  // first and the waiting supplier opened next.
  const discard = () => {
    setHeldId(null);
    if (heldId) open(heldId);
  };
  // With two panes a new form is a selection like any other, so unsaved input is asked about
  // first. Otherwise the form's own screen opens without parameters.
  const add = () => (twoPane ? openSupplier(NEW + newId()) : navigation.navigate('SupplierForm'));

  // The key makes React build SupplierDetail anew for another selection, so input typed for one
  // supplier can't turn up under the next. A page takes back only its own unsaved mark: if
  // unsavedId is 'b' by now, a late false from 'a' leaves it alone. On closing, the form makes way
  // for the supplier it added, or for none.
  return (
    <>
      <MasterDetail
        testID="suppliers-split"
        isAlone={isAlone}
        list={
          <SupplierList
            suppliers={suppliers}
            openId={selectedId}
            onOpen={openSupplier}
            onAdd={isAdding ? undefined : add}
          />
        }
        detail={
          selectedId ? (
            <SupplierDetail
              key={selectedId}
              id={isAdding ? undefined : selectedId}
              navigation={navigation}
              embedded
              onChange={() => void suppliers.query.reload()}
              onClose={(added) => replace(selectedId, added?.id ?? null)}
              onUnsavedChange={(isUnsaved) =>
                setUnsavedId((now) => (isUnsaved ? selectedId : now === selectedId ? null : now))
              }
            />
          ) : null
        }
        emptyDetail={{
          icon: 'truck-outline',
          title: t('suppliers.list.chooseTitle'),
          body: t('suppliers.list.chooseBody'),
        }}
      />
      <AppDialog
        destructive
        visible={heldId !== null}
        title={t('common.form.discardTitle')}
        message={t('suppliers.list.unsaved')}
        confirmLabel={t('common.actions.discard')}
        cancelLabel={t('common.actions.keepEditing')}
        onConfirm={discard}
        onDismiss={() => setHeldId(null)}
      />
    </>
  );
}

const FILTERS = ['active', 'inactive'] as const;

/** All suppliers, as the user has narrowed them down. */
function useSupplierList() {
  // Inactive suppliers are asked for under every filter, and isShown then picks the rows from what
  // was loaded. Under 'all' there is no such test.
  const suppliers = useFilteredList<SupplierSummary, SupplierFilter>(
    '/api/v1/suppliers',
    USUAL_FILTER,
    (filter) => ({
      query: { includeInactive: true },
      isShown: filter === 'all' ? undefined : (supplier) => isShownUnder(filter, supplier),
    }),
  );
  // The own setFilter must come after the spread, or the one from useFilteredList would win.
  // Pressing 'active' twice thus ends at 'all'.
  return {
    ...suppliers,
    /** The chosen filter, pressed again, is taken back. */
    setFilter: (pressed: SupplierFilter) =>
      suppliers.setFilter(pressed === suppliers.filter ? USUAL_FILTER : pressed),
  };
}

interface SupplierListProps {
  suppliers: ReturnType<typeof useSupplierList>;
  /** The supplier whose page stands beside the list. */
  openId: string | null;
  onOpen: (id: string) => void;
  /** Missing while a new supplier is being added. */
  onAdd?: () => void;
}

function SupplierList({ suppliers, openId, onOpen, onAdd }: SupplierListProps) {
  const t = useT();
  const { can } = useAuth();
  // The chips get counts only once everything is loaded, as counting a part would give too few.
  // With 5 loaded, 2 of them inactive, they are 3 and 2.
  const { loaded, isWhole } = suppliers;

  return (
    <FilteredList
      list={suppliers}
      searchLabel={t('suppliers.list.search')}
      filterLabel={t('suppliers.list.show')}
      filters={FILTERS.map((value) => ({
        value,
        label: t(`suppliers.list.${value}`),
        count: isWhole ? loaded.filter((supplier) => isShownUnder(value, supplier)).length : undefined,
      }))}
      renderRow={(supplier) => (
        <SupplierRow supplier={supplier} isOpen={supplier.id === openId} onOpen={onOpen} />
      )}
      empty={<NoSuppliers suppliers={suppliers} />}
      noun={t('suppliers.list.noun')}
      fab={
        can('suppliers.manage') &&
        onAdd && <Fab icon="plus" label={t('suppliers.list.add')} onPress={onAdd} testID="supplier-add" />
      }
      testID="suppliers"
    />
  );
}

interface SupplierRowProps {
  supplier: SupplierSummary;
  isOpen: boolean;
  onOpen: (id: string) => void;
}

const SupplierRow = memo(function SupplierRow({ supplier, isOpen, onOpen }: SupplierRowProps) {
  const t = useT();
  const isRoomy = useRoomyRows();
  const { id, name, gstin, stateName, phone, paymentTermsDays: days, isActive } = supplier;
  // A missing state stays null, which joined leaves out; localizeWord is called only when there is
  // one.
  const state = stateName && localizeWord('stateName', stateName);
  // The terms in full: a narrow row shows them in meta, and a roomy one gives them to the chip as
  // its accessibility label, since the chip itself shows a shorter text.
  const terms = termsLabel(t, days);

  // For 30 days the chip has the tone 'info' and counts the days; for 0 it is neutral and tells of
  // payment on delivery. Without a phone number there is no call button.
  return (
    <RowWithButtons
      selected={isOpen}
      buttons={
        phone && (
          <AppIconButton
            icon="phone-outline"
            accessibilityLabel={t('suppliers.list.call', { name })}
            onPress={() => callNumber(phone)}
          />
        )
      }
    >
      <ListRow
        title={isActive ? name : t('suppliers.list.inactiveName', { name })}
        description={joined([gstin ?? t('suppliers.list.unregistered'), isRoomy && state])}
        // Beside the call button a line holds a GSTIN and no more.
        meta={isRoomy ? null : joined([state, terms])}
        leading={{ avatar: name }}
        trailing={
          isRoomy && (
            <StatusChip
              size="sm"
              tone={days > 0 ? 'info' : 'neutral'}
              label={days > 0 ? t('suppliers.list.days', { count: days }) : t('suppliers.list.onDelivery')}
              accessibilityLabel={terms}
            />
          )
        }
        selected={isOpen}
        onPress={() => onOpen(id)}
        testID={`supplier-${id}`}
      />
    </RowWithButtons>
  );
});

/**
 * Takes conditions such as isRoomy && state as they are, since false is dropped like null and ''.
 */
function joined(facts: (string | null | false)[]): string {
  return facts.filter(Boolean).join(' · ');
}

function NoSuppliers({ suppliers }: Pick<SupplierListProps, 'suppliers'>) {
  const t = useT();
  const { can } = useAuth();
  const { loaded, isWhole, shown, setFilter, setSearch } = suppliers;
  // Comes first because loaded is empty in the next case too; here clearing the search may bring
  // suppliers back.
  if (loaded.length === 0 && shown.term) {
    return (
      <EmptyState
        icon="magnify-close"
        title={t('suppliers.list.noMatchTitle')}
        body={t('suppliers.list.noMatchBody')}
        actionLabel={t('suppliers.list.clearSearch')}
        onAction={() => setSearch('')}
      />
    );
  }
  if (loaded.length === 0) {
    return (
      <EmptyState
        icon="truck-outline"
        title={t('suppliers.list.emptyTitle')}
        body={t(can('suppliers.manage') ? 'suppliers.list.emptyBody' : 'suppliers.list.emptyViewer')}
      />
    );
  }
  // Suppliers are loaded at this point, so it is the filter that hides them, and the button offers
  // 'all'. Until isWhole holds, the text for 'active' says only that none was found so far.
  const isActive = shown.filter === 'active';
  return (
    <EmptyState
      icon="truck-outline"
      title={t(isActive ? 'suppliers.list.noActive' : 'suppliers.list.noInactive')}
      body={
        isActive
          ? t(isWhole ? 'suppliers.list.allInactive' : 'suppliers.list.noneSoFar')
          : t('suppliers.list.inactiveHint')
      }
      actionLabel={t('suppliers.list.showAll')}
      onAction={() => setFilter('all')}
    />
  );
}
