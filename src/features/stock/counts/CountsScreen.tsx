/*
 * Lists the stock counts of a branch, starts new ones, and shows the selected count beside the
 * list or on its own page. Counts and locations load as one query, which is loaded again after
 * each attempt to start a count and after a change in the detail. The draft store and the
 * selection live at the top, so typed quantities survive a switch between counts and the leave
 * guard can see them all. Starting runs through the dialog: it settles the location, sends the
 * request, and opens the new count once there is one.
 */
import { useState } from 'react';

import { ProgressRing } from '@/charts/ProgressRing';
import { TableChip } from '@/components/display/TableChip';
import { Text } from '@/components/display/Text';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { SelectField } from '@/components/fields/SelectField';
import { LeaveGuard } from '@/components/fields/useLeaveGuard';
import { Fab } from '@/components/layout/Fab';
import { MasterDetail } from '@/components/layout/MasterDetail';
import { useMasterDetail } from '@/components/layout/useMasterDetail';
import { useResponsive } from '@/components/layout/useResponsive';
import { ListRow } from '@/components/lists/ListRow';
import { RecordList } from '@/components/lists/RecordList';
import { ConfirmDialog } from '@/components/overlays/ConfirmDialog';
import { EmptyState } from '@/components/states/EmptyState';
import { useAction } from '@/data/useAction';
import { useScreenData, type ScreenQuery } from '@/data/useScreenData';
import { useStore } from '@/data/useStore';
import { formatRelative } from '@/format/dates';
import { useNow } from '@/format/useNow';
import { useT } from '@/i18n/useLanguage';
import type { ScreenProps } from '@/navigation/routes';
import { newId } from '@/platform/newId';
import { useAuth } from '@/session/useAuth';
import { useAppTheme } from '@/theme/useAppTheme';

import { COUNT_STATUS, fetchCounts, mayChange, startCount, type StockCountSummary } from './count';
import { CountDetail } from './CountDetail';
import { hasUnsaved, useCountDrafts } from './countDrafts';
import { fetchLocations, onlyLocation, type Location } from '../locations/location';
import { locationOption } from '../locations/locationTexts';

/**
 * Loaded together, because the start dialog needs the locations as soon as the list is there.
 */
interface Listed {
  counts: StockCountSummary[];
  locations: Location[];
}

/** The branch's stock counts, the unfinished ones first. */
export function CountsScreen({ navigation }: ScreenProps<'Counts'>) {
  const t = useT();
  const { api, branch } = useAuth();
  const branchId = branch?.branchId ?? '';
  const { show } = useSnackbar();
  const { run, busy, error, setError } = useAction();
  const [isStarting, setIsStarting] = useState(false);
  const [chosenId, setChosenId] = useState<string>();
  const drafts = useCountDrafts();
  const isUnsaved = useStore(drafts, hasUnsaved);
  const listed = useScreenData(async (): Promise<Listed> => {
    // If either request fails, the whole query does, so the list never stands there without its
    // locations.
    const [{ items: counts }, locations] = await Promise.all([
      fetchCounts(api, branchId),
      fetchLocations(api, branchId),
    ]);
    return { counts, locations };
  });
  // Opening a count alone goes to the detail page, which has a draft store of its own. Beside the
  // list, the detail uses the store from above.
  const { isAlone, selectedId, open } = useMasterDetail({
    openAlone: (id) => navigation.navigate('CountDetail', { id }),
    isUnsaved,
  });

  const { locations = [] } = listed.data ?? {};
  // A sole location needs no choosing and wins over an earlier choice. Otherwise the chosen id is
  // looked up in the list as loaded now: an id that is no longer in it gives undefined, which
  // disables the confirm button.
  const location = onlyLocation(locations) ?? locations.find(({ id }) => id === chosenId);

  const start = async () => {
    if (!location) return;
    // Each press has its own key: the next count of the place must not get the answer to an earlier one.
    const started = await run(() => startCount(api, branchId, location, newId()));
    // Comes before the check for success, so the list is refreshed after a failed start as well.
    // Nothing waits for it, and the new count opens without delay.
    void listed.reload();
    // Leaves the dialog open, where the error is shown and the same location can be tried again.
    if (!started) return;
    setIsStarting(false);
    // News that comes with the started count takes the place of the usual toast, so only one
    // message appears.
    if (started.news) show(started.news);
    else show(t('stock.counts.startedToast'), { tone: 'success' });
    open(started.id);
  };

  // The selected id is the key of the detail, so its filter and open picker start afresh with each
  // count. The typed quantities don't, as they are kept in the store of this screen.
  return (
    <>
      <MasterDetail
        testID="counts-split"
        isAlone={isAlone}
        list={
          <CountList
            query={listed}
            openId={selectedId}
            onOpen={open}
            onStart={() => {
              // The error of a failed attempt outlasts the closing of the dialog and would greet
              // the user when it opens again.
              setError(null);
              setIsStarting(true);
            }}
          />
        }
        detail={
          selectedId ? (
            <CountDetail
              key={selectedId}
              id={selectedId}
              navigation={navigation}
              drafts={drafts}
              onChange={listed.reload}
            />
          ) : null
        }
        emptyDetail={{
          icon: 'clipboard-list-outline',
          title: t('stock.counts.selectTitle'),
          body: t('stock.counts.selectBody'),
        }}
      />
      <ConfirmDialog
        visible={isStarting}
        busy={busy}
        error={error}
        title={t('stock.counts.whichTitle')}
        message={t('stock.counts.whichMessage')}
        confirmLabel={t('stock.counts.startConfirm')}
        confirmDisabled={!location}
        onConfirm={() => void start()}
        onDismiss={() => setIsStarting(false)}
        confirmTestID="count-start-confirm"
      >
        <SelectField
          label={t('stock.counts.location')}
          value={location?.id}
          options={locations.map(locationOption)}
          onChange={setChosenId}
          testID="count-location"
        />
      </ConfirmDialog>
      <LeaveGuard navigation={navigation} dirty={isUnsaved} />
    </>
  );
}

/**
 * The open id marks the row whose count is shown in the detail; null marks none.
 */
interface CountListProps {
  query: ScreenQuery<Listed>;
  openId: string | null;
  onOpen: (id: string) => void;
  onStart: () => void;
}

function CountList({ query, openId, onOpen, onStart }: CountListProps) {
  const t = useT();
  const { can } = useAuth();
  const { colors } = useAppTheme();
  // Read once for the whole list, so that all rows measure their start from the same moment.
  const now = useNow();
  const canCount = can('inventory.count');
  const { counts = [] } = query.data ?? {};
  // This and the next line split by the same test, so each count lands in exactly one section and
  // keeps its order there: of 1 open, 2 done and 3 open, the first gets 1 and 3, the second 2.
  const open = counts.filter(mayChange);
  const done = counts.filter((count) => !mayChange(count));

  // The finished counts get a heading only when unfinished ones stand above them; alone they need
  // nothing to set them apart.
  return (
    <RecordList
      testID="counts-screen"
      query={query}
      fab={
        canCount && <Fab icon="plus" label={t('stock.counts.start')} onPress={onStart} testID="count-start" />
      }
      sections={[
        { key: 'open', title: t('stock.counts.continue'), items: open },
        { key: 'done', title: open.length > 0 ? t('stock.counts.earlier') : undefined, items: done },
      ]}
      keyOf={({ id }) => id}
      renderRow={(count) => (
        <CountSummaryRow count={count} isOpen={count.id === openId} onOpen={onOpen} now={now} />
      )}
      header={
        <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
          {t('stock.counts.intro')}
        </Text>
      }
      empty={
        <EmptyState
          icon="clipboard-list-outline"
          title={t('stock.counts.emptyTitle')}
          body={t(canCount ? 'stock.counts.emptyStart' : 'stock.counts.emptyView')}
        />
      }
    />
  );
}

interface CountSummaryRowProps {
  count: StockCountSummary;
  /**
   * Whether the detail shows this count, not whether the count can still be changed.
   */
  isOpen: boolean;
  onOpen: (id: string) => void;
  now: Date;
}

function CountSummaryRow({ count, isOpen, onOpen, now }: CountSummaryRowProps) {
  const t = useT();
  const { id, status, locationName, startedAt } = count;
  const isPhone = useResponsive().sizeClass === 'compact';
  const chip = <TableChip size="sm" table={COUNT_STATUS} value={status} />;
  // A value that is absent or no number becomes NaN and then 0, so neither the texts nor the ring
  // have to deal with it.
  const [counted, lines] = [Number(count.counted) || 0, Number(count.lines) || 0];
  // With 12 of 48 lines counted the ring stands at 0.25. Its tone follows the status and not the
  // progress: a count with every line counted keeps the primary tone until it is no longer open.
  return (
    <ListRow
      title={locationName}
      description={t('stock.counts.progressShort', { counted, lines })}
      meta={t('stock.counts.started', { when: formatRelative(startedAt, { now }) })}
      leading={
        <ProgressRing
          size={40}
          thickness={5}
          value={lines > 0 ? counted / lines : 0}
          tone={status === 'Open' ? 'primary' : 'success'}
          accessibilityLabel={t('stock.counts.progressSpoken', { counted, lines })}
        />
      }
      below={isPhone && chip}
      trailing={!isPhone && chip}
      selected={isOpen}
      onPress={() => onOpen(id)}
      testID={`count-${id}`}
    />
  );
}
