/*
 * Lists the bills of one day, with the choice of the day, a filter and a search. The query, the
 * wanted day and the open bill come from the parent; only the filter and the search text are kept
 * here. The loaded items are narrowed by both to give the rows, while the day's figures are taken
 * from all loaded items. The way to the credit notes is a button in DayHeader when there is room
 * and a tile in the list's header otherwise, never both.
 */
import { memo, useEffect, useEffectEvent, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { QuickActionTile } from '@/components/cards/QuickActionTile';
import { MoneyText } from '@/components/display/MoneyText';
import { Text } from '@/components/display/Text';
import { useFocused } from '@/components/fields/OutlinedInput';
import type { SearchInputProps } from '@/components/fields/SearchInput';
import { useRoomyRows } from '@/components/layout/useCrowded';
import { useKeyboardVisible } from '@/components/layout/useKeyboard';
import { REVEAL_DELAY_MS, useReveal } from '@/components/layout/useReveal';
import { FilterChips } from '@/components/lists/FilterChips';
import { ListFootnote } from '@/components/lists/ListFootnote';
import { ListRow } from '@/components/lists/ListRow';
import { RecordList } from '@/components/lists/RecordList';
import { SectionHeader } from '@/components/lists/SectionHeader';
import { EmptyState } from '@/components/states/EmptyState';
import type { ScreenQuery } from '@/data/useScreenData';
import { AppSearch } from '@/devices/search/AppSearch';
import { formatTime, nearDate } from '@/format/dates';
import { breakable } from '@/format/lineBreaks';
import { formatInr, formatQuantity } from '@/format/money';
import { useT } from '@/i18n/useLanguage';
import { openScreen } from '@/navigation/openScreen';
import { useAuth } from '@/session/useAuth';
import { useAppTheme } from '@/theme/useAppTheme';

import { DayHeader, useRoomyHeader } from './DayHeader';
import {
  figuresOf,
  INVOICE_FILTERS,
  matching,
  USUAL_FILTER,
  type DayChoice,
  type DayInvoices,
} from './dayInvoices';
import { DaySummary } from './DaySummary';
import { InvoiceStatusChip } from '../invoices/InvoiceStatusChip';
import type { InvoiceSummary } from '../invoices/salesInvoice';

interface InvoiceListProps {
  /**
   * The data carries its own date, which can differ from the wanted one while another day is
   * loading.
   */
  day: ScreenQuery<DayInvoices>;
  /** The day that is wanted; another one may still be shown. */
  date: string;
  today: string;
  onChoose: (choice: DayChoice) => void;
  /** The bill whose page stands beside the list. */
  openId: string | null;
  onOpen: (id: string) => void;
  /** The credit notes stand beside the list. */
  showsNotes: boolean;
  onOpenNotes?: () => void;
  /** The day's figures have no place of their own beside the list. */
  withSummary: boolean;
}

export function InvoiceList({
  day,
  date,
  today,
  onChoose,
  openId,
  onOpen,
  showsNotes,
  onOpenNotes,
  withSummary,
}: InvoiceListProps) {
  const t = useT();
  const isRoomy = useRoomyHeader();
  // The filter and the search live outside RecordList, so both outlast a change of its listKey and
  // go on applying to the next day's bills.
  const [filter, setFilter] = useState(USUAL_FILTER);
  const [search, setSearch] = useState('');
  const { items = [], totalCount = 0 } = day.data ?? {};
  const shown = matching(items, filter, search);
  // Looks at the loaded bills, not at those that match. The filter and the search thus stay on
  // screen when nothing is found, and the empty state can tell a day without bills from a search
  // without hits.
  const hasBills = items.length > 0;
  // A search of blanks alone doesn't count as narrowing.
  const isNarrowed = filter !== USUAL_FILTER || search.trim() !== '';

  // With 4 matches among 37 loaded bills this tells 4 of 37; without narrowing, just 37. The total
  // is what was loaded, and the footnote below the list appears when the day has more.
  const bills = isNarrowed
    ? t('invoices.list.shownOf', { shown: shown.length, total: items.length })
    : t('invoices.list.bills', { count: items.length });

  // listKey is the day of the loaded data, not the wanted one, so it changes together with the
  // bills and not already when a chip is pressed. The name in NoBills follows the same day, and
  // falls back on the wanted one only when there is no data.
  return (
    <RecordList
      testID="invoice-list"
      query={day}
      filters={
        <DayHeader
          date={date}
          today={today}
          onChoose={onChoose}
          showsNotes={showsNotes}
          onOpenNotes={isRoomy ? onOpenNotes : undefined}
        />
      }
      listKey={day.data?.date}
      sections={[{ key: 'bills', items: shown }]}
      keyOf={({ id }) => id}
      renderRow={(invoice) => <InvoiceRow invoice={invoice} isOpen={invoice.id === openId} onOpen={onOpen} />}
      header={
        <>
          {!isRoomy && onOpenNotes && (
            <QuickActionTile
              layout="row"
              icon="keyboard-return"
              tone="green"
              label={t('invoices.list.creditNotes')}
              description={t('invoices.list.creditNotesBody')}
              selected={showsNotes}
              onPress={onOpenNotes}
              testID="invoices-credit-notes"
            />
          )}
          {withSummary && day.data && hasBills && <DaySummary day={day.data} today={today} />}
          {hasBills && (
            <>
              <SectionHeader
                title={t('invoices.list.bills')}
                subtitle={
                  // The figures have made room for what is open beside the list.
                  openId
                    ? t('invoices.list.paidSubtitle', { bills, amount: formatInr(figuresOf(items).paid) })
                    : bills
                }
              />
              <FilterChips
                accessibilityLabel={t('invoices.list.show')}
                options={INVOICE_FILTERS.map(({ value, label }) => ({ value, label: t(label) }))}
                value={filter}
                onChange={setFilter}
                testID="invoices-filter"
              />
              <BillSearch value={search} onChangeText={setSearch} />
            </>
          )}
        </>
      }
      empty={
        hasBills ? (
          <EmptyState
            compact
            icon="magnify-close"
            title={t('invoices.list.noMatchTitle')}
            body={t('invoices.list.noMatchBody')}
            actionLabel={t('invoices.list.showAll')}
            onAction={() => {
              // Both are reset, since either one left in place could still hide all the bills.
              setFilter(USUAL_FILTER);
              setSearch('');
            }}
          />
        ) : (
          <NoBills date={day.data?.date ?? date} today={today} />
        )
      }
      footer={
        totalCount > items.length ? (
          <ListFootnote>
            {t('invoices.list.showing', { shown: items.length, total: formatQuantity(totalCount) })}
          </ListFootnote>
        ) : undefined
      }
    />
  );
}

type BillSearchProps = Pick<SearchInputProps, 'value' | 'onChangeText'>;

/**
 * Searches the day's bills. The field stands below the day's figures, so it scrolls up when the keyboard would hide
 * what is found.
 */
function BillSearch(search: BillSearchProps) {
  const t = useT();
  const reveal = useReveal();
  // The wrapper, not the input, is what gets scrolled to.
  const place = useRef<View>(null);
  const [isFocused, focusHandlers] = useFocused({});
  // Needs both: the keyboard may be up for another field, and a focused field may have no
  // on-screen keyboard.
  const isTyping = useKeyboardVisible().visible && isFocused;
  // As an effect event it uses the latest reveal without being a dependency, so a new reveal
  // function on a render doesn't restart the timer below.
  const showMatches = useEffectEvent(() => reveal(place.current, { atTop: true }));

  useEffect(() => {
    if (!isTyping) return;
    // Scrolls only after the delay. If the focus or the keyboard goes before that, or the field
    // unmounts, the cleanup cancels the timer and the list stays where it is.
    const timer = setTimeout(() => showMatches(), REVEAL_DELAY_MS);
    return () => clearTimeout(timer);
  }, [isTyping]);

  // On Android a View that merely wraps others can be dropped from the native tree;
  // collapsable={false} keeps it, so the ref has a view to point to.
  return (
    <View ref={place} collapsable={false}>
      <AppSearch
        {...search}
        {...focusHandlers}
        placeholder={t('invoices.list.search')}
        testID="invoices-search"
      />
    </View>
  );
}

function NoBills({ date, today }: { date: string; today: string }) {
  const t = useT();
  const { can } = useAuth();
  // Without the right sales.create the label is left undefined, while onAction is passed either
  // way.
  return (
    <EmptyState
      icon="receipt-text-outline"
      title={
        date === today
          ? t('invoices.list.emptyToday')
          : t('invoices.list.emptyDay', { date: nearDate(date, today) })
      }
      body={t('invoices.list.emptyBody')}
      actionLabel={can('sales.create') ? t('invoices.list.startBill') : undefined}
      onAction={() => openScreen('Sections', { screen: 'Billing' }, { pop: true })}
    />
  );
}

interface InvoiceRowProps {
  invoice: InvoiceSummary;
  /** Whether the page of this record stands beside the list. */
  isOpen: boolean;
  onOpen: (id: string) => void;
}

/**
 * Hands its own id to onOpen, so the list needs no closure of its own for each row, which would
 * defeat memo.
 */
export const InvoiceRow = memo(function InvoiceRow({ invoice, isOpen, onOpen }: InvoiceRowProps) {
  const t = useT();
  const isRoomy = useRoomyRows();
  // A customerName of null or undefined becomes the walk-in label; an empty string would be shown
  // as it is, because ?? doesn't replace it.
  const { id, number, status, createdAt, customerName, payable, creditAmount } = invoice;
  // A cancelled bill keeps its amount in the row, struck through.
  const isCancelled = status === 'Cancelled';
  return (
    <ListRow
      leading={<Clock moment={createdAt} />}
      title={breakable(number)}
      description={customerName ?? t('invoices.list.walkIn')}
      trailing={
        <>
          <MoneyText size="title" amount={payable} strike={isCancelled} />
          <InvoiceStatusChip size="sm" short={!isRoomy} status={status} creditAmount={creditAmount} />
        </>
      }
      selected={isOpen}
      onPress={() => onOpen(id)}
      testID={`invoice-${id}`}
    />
  );
});

function Clock({ moment }: { moment: string }) {
  const { colors } = useAppTheme();
  // Counts on a plain space between the time and the half of the day: "9:05 am" gives "9:05" and
  // "am". Without such a space half is undefined and the second line stays empty.
  const [time, half] = formatTime(moment).split(' ');
  return (
    <View style={styles.clock}>
      <Text variant="labelLarge" style={styles.time}>
        {time}
      </Text>
      <Text variant="labelMedium" style={{ color: colors.onSurfaceVariant }}>
        {half}
      </Text>
    </View>
  );
}

/**
 * With tabular-nums all digits are equally wide, so the times line up from row to row.
 */
const styles = StyleSheet.create({
  /** At least as wide as the badges that other rows begin with. */
  clock: { minWidth: 40, alignItems: 'center' },
  time: { fontVariant: ['tabular-nums'] },
});
