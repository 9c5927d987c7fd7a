/*
 * Lists the suppliers from whom the branch should order, with what the suggestions are based on
 * above them. One request brings the suggestions for the branch, and the groups by supplier are
 * worked out from it on each render. Choosing a supplier opens a screen of its own or, when list
 * and detail stand side by side, fills the detail from the same data without another request. The
 * detail gets the list's `reload`, so what changes after an order shows in both.
 */
import { StatusChip } from '@/components/display/StatusChip';
import { Text } from '@/components/display/Text';
import { InfoNote } from '@/components/feedback/InfoNote';
import { MasterDetail } from '@/components/layout/MasterDetail';
import { useMasterDetail } from '@/components/layout/useMasterDetail';
import { ListGroup } from '@/components/lists/ListGroup';
import { ListRow } from '@/components/lists/ListRow';
import { DataScreen } from '@/components/states/DataScreen';
import { EmptyState } from '@/components/states/EmptyState';
import { useScreenData } from '@/data/useScreenData';
import { formatBusinessDate } from '@/format/dates';
import { unbroken } from '@/format/lineBreaks';
import { formatInr } from '@/format/money';
import { metaLine, plural } from '@/format/words';
import { useT } from '@/i18n/useLanguage';
import type { ScreenProps } from '@/navigation/routes';
import { useAuth } from '@/session/useAuth';
import { useAppTheme } from '@/theme/useAppTheme';

import {
  fetchSuggestions,
  groupBySupplier,
  type ReorderSuggestionSet,
  type ReorderSupplierGroup,
} from './reorderSuggestion';
import { ReorderSupplierDetail } from './ReorderSupplierDetail';
import { coverText } from './reorderTexts';
import { staleText } from '../forecasts/forecastTexts';
import { InsightGuard } from '../InsightGuard';

type Props = Pick<ScreenProps<'Reorder'>, 'navigation'>;

/** What the branch should order now, by supplier; on a wide screen with the lines of the chosen one. */
export function ReorderScreen({ navigation }: Props) {
  // The suppliers are a component of their own so that their hooks, and with them the request, run
  // only once the guard renders its children.
  return (
    <InsightGuard area="reorder" testID="reorder-screen">
      <Suppliers navigation={navigation} />
    </InsightGuard>
  );
}

function Suppliers({ navigation }: Props) {
  const t = useT();
  const { api, branch } = useAuth();
  const suggestions = useScreenData(() => fetchSuggestions(api, branch?.branchId ?? ''));
  // `openAlone` is the way for a screen without room for both parts: it passes on only the key,
  // and the screen it opens finds the group again by it.
  const { selectedId, open } = useMasterDetail({
    openAlone: (key) => navigation.navigate('ReorderSupplier', { key }),
  });
  // Worked out from the query's data rather than inside the list, because the detail needs the
  // groups too. Before the first answer there is no data to group.
  const groups = groupBySupplier(suggestions.data?.suggestions);
  // Only the key is remembered, and the group is looked up anew. After a reload the detail thus
  // gets the fresh lines; if the supplier has none left, nothing is found and the empty detail is
  // shown.
  const selected = groups.find(({ key }) => key === selectedId);

  // The key of the detail joins branch and supplier. A change of either mounts it anew, which is
  // needed because it sets its ticks only once, when it is mounted; without the key, the ticks of
  // one supplier would be carried over to the next. The rows compare groups by identity, which
  // works as `selected` comes from the same array.
  return (
    <MasterDetail
      testID="reorder-split"
      list={
        <DataScreen testID="reorder-screen" query={suggestions} refreshable maxWidth="list">
          {(loaded) => (
            <>
              <Notes data={loaded} />
              {groups.length === 0 ? (
                <NothingToReorder knowsNothing={loaded.insufficientHistory === loaded.productsChecked} />
              ) : (
                <ListGroup
                  title={t('insights.reorder.bySupplier')}
                  subtitle={t('insights.reorder.toReorder', { count: loaded.suggestions.length })}
                >
                  {groups.map((group) => (
                    <SupplierRow
                      key={group.key}
                      group={group}
                      selected={group === selected}
                      onOpen={() => open(group.key)}
                    />
                  ))}
                </ListGroup>
              )}
            </>
          )}
        </DataScreen>
      }
      detail={
        selected && (
          <ReorderSupplierDetail
            key={`${branch?.branchId} ${selected.key}`}
            embedded
            group={selected}
            navigation={navigation}
            reload={suggestions.reload}
          />
        )
      }
      emptyDetail={{
        icon: 'truck-outline',
        title: t('insights.reorder.selectTitle'),
        body: t('insights.reorder.selectBody'),
      }}
    />
  );
}

/**
 * Tells "nothing to order" from "too early to say". It is too early when the products without
 * enough history are as many as those checked: 12 of 12 is too early, 11 of 12 is not. If no
 * product was checked, 0 equals 0 and it is too early as well.
 */
function NothingToReorder({ knowsNothing }: { knowsNothing: boolean }) {
  const t = useT();
  return knowsNothing ? (
    <EmptyState
      icon="calendar-clock"
      title={t('insights.reorder.tooEarlyTitle')}
      body={t('insights.reorder.tooEarlyBody')}
    />
  ) : (
    <EmptyState
      icon="check-circle-outline"
      tone="success"
      title={t('insights.reorder.nothingTitle')}
      body={t('insights.reorder.nothingBody')}
    />
  );
}

/** What the suggestions stand on, and what they leave out. */
function Notes({ data }: { data: ReorderSuggestionSet }) {
  const t = useT();
  const { colors } = useAppTheme();
  const { insufficientHistory, noDefaultPack } = data;
  // Each entry is a text, null or false, and only texts become a note. A count of 0 gives false,
  // so no note says that 0 products were left out. The text is also the key of its note, so two
  // notes must not read the same.
  const notes = [
    staleText(data.historyStale, data.historyThrough),
    insufficientHistory > 0 && t('insights.reorder.insufficientHistory', { count: insufficientHistory }),
    noDefaultPack > 0 && t('insights.reorder.noDefaultPack', { count: noDefaultPack }),
  ];
  return (
    <>
      <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
        {t('insights.reorder.basis', {
          date: formatBusinessDate(data.asOf),
          products: plural(data.productsChecked, 'insights.units.product'),
          leadDays: plural(data.defaultLeadTimeDays, 'insights.units.day'),
          reviewDays: plural(data.reviewDays, 'insights.units.day'),
        })}
      </Text>
      {notes.map(
        (note) =>
          note && (
            <InfoNote key={note} compact tone="neutral">
              {note}
            </InfoNote>
          ),
      )}
    </>
  );
}

interface SupplierRowProps {
  group: ReorderSupplierGroup;
  selected: boolean;
  onOpen: () => void;
}

/**
 * One supplier with the number of products, how soon the most urgent runs short and what the order
 * would cost. What doesn't apply is left out: the amount at a value of 0, the chip when no line is
 * for review.
 */
function SupplierRow({ group, selected, onOpen }: SupplierRowProps) {
  const t = useT();
  // The group of products without a supplier comes here too. Its missing `supplierId` changes the
  // icon, and its missing name is replaced by a general title.
  const { key, supplierId, supplierName, lines, urgent, value, reviewCount } = group;
  const cover = coverText(urgent);
  return (
    <ListRow
      leading={
        supplierId
          ? { icon: 'truck-outline', tone: 'indigo' }
          : { icon: 'help-circle-outline', tone: 'slate' }
      }
      title={supplierName ?? t('insights.reorder.noSupplier')}
      description={metaLine([
        plural(lines.length, 'insights.units.product'),
        cover && t('insights.reorder.mostUrgent', { cover: unbroken(cover) }),
      ])}
      meta={value > 0 ? t('insights.reorder.atLastRates', { amount: formatInr(value) }) : null}
      below={
        reviewCount > 0 && (
          <StatusChip
            size="sm"
            tone="warning"
            icon="account-check-outline"
            label={t('insights.reorder.forReview', { count: reviewCount })}
          />
        )
      }
      chevron
      selected={selected}
      onPress={onOpen}
      testID={`reorder-${key}`}
    />
  );
}
