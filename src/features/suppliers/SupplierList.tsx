/*
 * Draws the list of suppliers with its search, filter chips, add button and the text for when
 * there is nothing to list. Search and filter aren't kept here: the suppliers object holds them,
 * typing or pressing a chip calls its setters, and the rows to show come back in through the
 * props. A pressed row reports its id through onOpen, and openId in turn marks the row as
 * selected.
 */
import { memo } from 'react';

import { AppIconButton } from '@/components/buttons/AppIconButton';
import { StatusChip } from '@/components/display/StatusChip';
import { Fab } from '@/components/layout/Fab';
import { FilterChips } from '@/components/lists/FilterChips';
import { ListRow } from '@/components/lists/ListRow';
import { PagedFooter } from '@/components/lists/PagedFooter';
import { RecordList } from '@/components/lists/RecordList';
import { RowWithButtons } from '@/components/lists/RowWithButtons';
import { useRoomyRows } from '@/components/lists/useRoomyRows';
import { EmptyState } from '@/components/states/EmptyState';
import { AppSearch } from '@/devices/search/AppSearch';
import { callNumber } from '@/features/customers/callNumber';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

import type { SupplierSummary } from './supplier';
import { termsLabel } from './termsTexts';
import type { SupplierList as Suppliers } from './useSupplierList';

interface SupplierListProps {
  suppliers: Suppliers;
  /** The supplier whose page stands beside the list. */
  openId: string | null;
  onOpen: (id: string) => void;
  /** Not while a new supplier is being added already. */
  onAdd?: () => void;
}

/**
 * The values are also the ends of text keys, so a further one needs its own text under
 * suppliers.list. No chip stands for all suppliers; that is the filter null.
 */
const FILTERS = ['active', 'inactive'] as const;

export function SupplierList({ suppliers, openId, onOpen, onAdd }: SupplierListProps) {
  const t = useT();
  const { can } = useAuth();
  const { search, setSearch, filter, setFilter, shown, query } = suppliers;

  // The chosen chip, pressed again, is taken back: with 'active' on, 'active' gives null and
  // 'inactive' gives 'inactive'. listKey holds both term and filter, so it changes with either.
  // The add button needs the right to manage suppliers as well as an onAdd.
  return (
    <RecordList
      testID="supplier-list"
      query={query}
      filters={
        <>
          <AppSearch
            value={search}
            onChangeText={setSearch}
            placeholder={t('suppliers.list.search')}
            loading={query.switching}
            testID="supplier-search"
          />
          <FilterChips
            accessibilityLabel={t('suppliers.list.show')}
            options={FILTERS.map((value) => ({
              value,
              label: t(`suppliers.list.${value}`),
              count: suppliers.countOf(value),
            }))}
            value={filter}
            onChange={(pressed) => setFilter(pressed === filter ? null : pressed)}
            testID="supplier-filter"
          />
        </>
      }
      fab={
        can('suppliers.manage') &&
        onAdd && <Fab icon="plus" label={t('suppliers.list.add')} onPress={onAdd} testID="supplier-add" />
      }
      listKey={`${suppliers.term} ${filter}`}
      sections={[{ key: 'suppliers', items: shown }]}
      keyOf={({ id }) => id}
      renderRow={(supplier) => (
        <SupplierRow supplier={supplier} isOpen={supplier.id === openId} onOpen={onOpen} />
      )}
      empty={<NoSuppliers suppliers={suppliers} />}
      footer={
        <PagedFooter
          list={suppliers}
          filtered={filter !== null}
          noun={t('suppliers.list.noun')}
          testID="supplier-more"
        />
      }
    />
  );
}

interface SupplierRowProps {
  supplier: SupplierSummary;
  isOpen: boolean;
  onOpen: (id: string) => void;
}

/**
 * Thanks to memo a row is drawn again on new props only if one of them differs by identity, so
 * this saves work just as long as onOpen stays the same function.
 */
const SupplierRow = memo(function SupplierRow({ supplier, isOpen, onOpen }: SupplierRowProps) {
  const t = useT();
  const isRoomy = useRoomyRows();
  const { id, name, gstin, stateName, phone, paymentTermsDays: days, isActive } = supplier;
  const terms = termsLabel(days);

  // A roomy row has the state in its description and the terms as a chip; a narrow one moves both
  // to meta, so that neither is lost or told twice.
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
        description={joined([gstin ?? t('suppliers.list.unregistered'), isRoomy && stateName])}
        // Beside the call button a line holds a GSTIN and no more.
        meta={isRoomy ? null : joined([stateName, terms])}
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
 * Leaves out null, false and empty texts, so no separator stands alone: ['Kerala', null] gives
 * 'Kerala', and nothing but gaps gives ''.
 */
function joined(facts: (string | null | false)[]): string {
  return facts.filter(Boolean).join(' · ');
}

/**
 * Finds the reason for the empty list. The order counts: a search without a match must be told
 * before the case of no suppliers at all, as loaded is empty in both.
 */
function NoSuppliers({ suppliers }: { suppliers: Suppliers }) {
  const t = useT();
  const { can } = useAuth();
  const { loaded, term, filter, totalCount, setFilter, setSearch } = suppliers;
  if (loaded.length === 0 && term) {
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
  // Nothing is loaded and nothing was searched for. The body depends on whether the user may add
  // suppliers.
  if (loaded.length === 0) {
    return (
      <EmptyState
        icon="truck-outline"
        title={t('suppliers.list.emptyTitle')}
        body={t(can('suppliers.manage') ? 'suppliers.list.emptyBody' : 'suppliers.list.emptyViewer')}
      />
    );
  }
  const isActive = filter === 'active';
  // With 50 of 120 loaded, an active supplier may still follow, so the text says none so far; with
  // 120 of 120 it can say that all are inactive.
  const isWhole = loaded.length >= totalCount;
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
      onAction={() => setFilter(null)}
    />
  );
}
