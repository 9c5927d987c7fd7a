/*
 * Lists a branch's storage places as an indented tree, with the retired ones in a section that
 * folds out below. A single query supplies the tree, the retired section and the choices in the
 * edit dialog. Users who may manage places can open a row, its menu or the add button; these lead
 * to the edit dialog, to a confirmation before retiring, or straight to a request. After a
 * successful change a message is shown and the list is loaded again, so the rows come from the
 * server's answer and aren't patched locally.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppIconButton } from '@/components/buttons/AppIconButton';
import { ACTION_ICONS } from '@/components/display/icons';
import { StatusChip } from '@/components/display/StatusChip';
import { Text } from '@/components/display/Text';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { Fab } from '@/components/layout/Fab';
import { useResponsive } from '@/components/layout/useResponsive';
import { DisclosureSection } from '@/components/lists/DisclosureSection';
import { ListGroup } from '@/components/lists/ListGroup';
import { ListRow } from '@/components/lists/ListRow';
import { RecordList } from '@/components/lists/RecordList';
import { ROW_INSET } from '@/components/lists/RowDivider';
import { RowWithButtons } from '@/components/lists/RowWithButtons';
import { HIDDEN } from '@/components/motion/hidden';
import { ActionSheet, type SheetAction } from '@/components/overlays/ActionSheet';
import { ConfirmDialog } from '@/components/overlays/ConfirmDialog';
import { useDialogAbout } from '@/components/overlays/useDialogAbout';
import { EmptyState } from '@/components/states/EmptyState';
import { doneAfterAll, outcomeOf } from '@/data/outcomeOf';
import { useRecordAction } from '@/data/useRecordAction';
import { useScreenData } from '@/data/useScreenData';
import { useT } from '@/i18n/useLanguage';
import { newId } from '@/platform/newId';
import { useAuth } from '@/session/useAuth';
import { useAppTheme } from '@/theme/useAppTheme';

import { actOnLocation, fetchLocations, locationTree, type Location, kindIcon } from './location';
import { LocationDialog, type LocationTarget } from './LocationDialog';
import { kindLabel } from './locationTexts';

/** Where the branch keeps its stock: rooms, racks and shelves, each inside the next. */
export function LocationsScreen() {
  const t = useT();
  const { colors } = useAppTheme();
  const { api, branch, can } = useAuth();
  const { show } = useSnackbar();
  const { sizeClass } = useResponsive();
  // The retired section starts folded, as the places in use matter more.
  const [showsRetired, setShowsRetired] = useState(false);
  // Holds the location whose action sheet is open.
  const menu = useDialogAbout<Location>();
  // Inactive places are asked for too: the retired section and its reactivation need them, and so
  // does the check whether a retirement took effect.
  const locations = useScreenData(() =>
    fetchLocations(api, branch?.branchId ?? '', { includeInactive: true }),
  );
  // One dialog serves both editing and adding; the target it is opened with tells them apart.
  const editor = useDialogAbout<LocationTarget>(locations.reload);

  // Empty until the first answer, so the lines below need no case of their own for loading.
  const all = locations.data ?? [];
  // Leaves out retired places and puts what was inside them at the top level, so an active shelf
  // in a retired room remains visible.
  const tree = locationTree(all);
  const retired = all.filter(({ isActive }) => !isActive);
  // Decides about the add button, the row handlers and the wording of the empty state.
  const canManage = can('inventory.locations.manage');

  // The result's name is also the last part of its text key: 'retired' shows
  // stock.locations.retired. The reload isn't awaited, so the message appears at once.
  const showDone = (done: 'saved' | 'receivingChanged' | 'retired' | 'restored') => {
    show(t(`stock.locations.${done}`), { tone: 'success' });
    void locations.reload();
  };
  // Retiring is the one action here that asks first: ask opens the confirmation dialog below, and
  // the request goes out from there.
  const retire = useRecordAction({
    // The key comes from the record action, not from newId as in act.
    send: (location: Location, { idempotencyKey }) =>
      actOnLocation(api, location, 'deactivate', idempotencyKey),
    onDone: () => showDone('retired'),
    onRefused: locations.reload,
    // Judges success by the loaded list: the place counts as retired when its id is among the
    // inactive ones.
    outcome: ({ id }) => retired.some((location) => location.id === id),
    byWhomever: true,
  });
  // Runs the two actions that need no confirmation, as either can be undone by another choice in
  // the menu.
  const act = async (location: Location, action: 'default-receiving' | 'activate') => {
    // Describes what the list must show if the action worked. For 'activate' on Room that is a row
    // with Room's id that is active; for 'default-receiving' it is one that is marked as
    // receiving.
    const isDone = ({ id, isActive, isDefaultReceiving }: Location) =>
      id === location.id && (action === 'activate' ? isActive : isDefaultReceiving);
    // The check uses the list that reload returns, because all still holds the places of the
    // render in which act was created. If the reload brings no data, the check yields undefined
    // and not true.
    const { failure } = await outcomeOf(() =>
      doneAfterAll(
        () => actOnLocation(api, location, action, newId()),
        async () => (await locations.reload())?.some(isDone),
      ),
    );
    // A refusal shows its own message, so the user reads why, and the list isn't loaded once more.
    if (failure) show(failure.message, { tone: 'error' });
    else showDone(action === 'activate' ? 'restored' : 'receivingChanged');
  };

  const edit = (location: Location) => editor.open({ location });
  // Null stands for the top level; the main add button passes it.
  const addInside = (inside: Location | null) => editor.open({ inside });

  // Builds the menu for one place from its state. It runs just for users who may manage, since the
  // others get no way to open the menu.
  function actionsFor(location: Location): SheetAction[] {
    // A retired place can do nothing but come back; it has to be in use again before the other
    // actions are offered.
    if (!location.isActive) {
      return [
        {
          key: 'use-again',
          label: t('stock.locations.useAgain'),
          description: t('stock.locations.useAgainDescription'),
          icon: 'undo-variant',
          tone: 'teal',
          onPress: () => void act(location, 'activate'),
        },
      ];
    }
    const editing: SheetAction = {
      key: 'edit',
      label: t('stock.locations.edit'),
      description: t('stock.locations.editDescription'),
      icon: 'pencil-outline',
      tone: 'slate',
      onPress: () => edit(location),
    };
    // A wider row has a button for it.
    const adding: SheetAction = {
      key: 'add',
      label: t('stock.locations.addInside'),
      description: t('stock.locations.addInsideDescription', { name: location.name }),
      icon: 'plus',
      tone: 'teal',
      onPress: () => addInside(location),
    };
    // Offered just for places that aren't receiving yet.
    const receiving: SheetAction = {
      key: 'receiving',
      label: t('stock.locations.setReceiving'),
      description: t('stock.locations.setReceivingDescription'),
      icon: 'truck-delivery-outline',
      tone: 'green',
      onPress: () => void act(location, 'default-receiving'),
    };
    // Left out for the receiving place, so another has to take over that role before it can be
    // retired.
    const retiring: SheetAction = {
      key: 'retire',
      label: t('stock.locations.retire'),
      description: t('stock.locations.retireDescription'),
      icon: 'archive-arrow-down-outline',
      tone: 'rose',
      // Opens the confirmation; nothing is sent yet.
      onPress: () => retire.ask(location),
    };
    // An ordinary place on a phone gets all four: edit, add inside, set as receiving, retire. On a
    // wider screen it gets three, and the receiving place there is left with edit alone.
    return [
      editing,
      ...(sizeClass === 'compact' ? [adding] : []),
      ...(location.isDefaultReceiving ? [] : [receiving, retiring]),
    ];
  }

  // Without the permission no handlers are passed, and a row without handlers can't be pressed and
  // has no menu or add button. One object serves the tree and the retired rows, so both follow the
  // same rule.
  const changes = canManage ? { onEdit: edit, onMore: menu.open, onAddInside: addInside } : {};
  // The divider's inset grows with the depth to match the row's indentation: at depth 2 it is
  // ROW_INSET + 48. The empty state is held back when there are retired places, as the section in
  // the footer then still has something to show.
  return (
    <>
      <RecordList
        testID="locations-screen"
        query={locations}
        fab={
          canManage && (
            <Fab
              icon="plus"
              label={t('stock.locations.add')}
              onPress={() => addInside(null)}
              testID="location-add"
            />
          )
        }
        sections={[{ key: 'tree', items: tree }]}
        keyOf={({ location }) => location.id}
        inset={({ depth }) => ROW_INSET + depth * LEVEL_WIDTH}
        renderRow={(row) => <LocationRow {...row} {...changes} />}
        header={
          tree.length > 0 && (
            <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
              {branch?.name
                ? t('stock.locations.intro', { name: branch.name })
                : t('stock.locations.introThisBranch')}
            </Text>
          )
        }
        empty={
          retired.length === 0 ? (
            <EmptyState
              icon="map-marker-radius-outline"
              title={t('stock.locations.emptyTitle')}
              body={t(canManage ? 'stock.locations.emptyManage' : 'stock.locations.emptyAsk')}
            />
          ) : undefined
        }
        footer={
          retired.length > 0 ? (
            <DisclosureSection
              title={t('stock.locations.retiredCount', { count: retired.length })}
              expanded={showsRetired}
              onToggle={setShowsRetired}
            >
              <ListGroup>
                {retired.map((location) => (
                  <LocationRow key={location.id} location={location} {...changes} />
                ))}
              </ListGroup>
            </DisclosureSection>
          ) : undefined
        }
      />
      <ActionSheet
        {...menu.dialog}
        title={menu.item?.name ?? ''}
        actions={menu.item ? actionsFor(menu.item) : []}
      />
      <LocationDialog
        {...editor.dialog}
        target={editor.item}
        locations={all}
        reload={locations.reload}
        onSaved={(done) => {
          // The dialog reports success but doesn't close itself, so it is closed here before the
          // message and the reload.
          editor.close();
          showDone(done);
        }}
        onRetire={(location) => {
          // The edit dialog goes first, so that the confirmation doesn't open on top of it.
          editor.close();
          retire.ask(location);
        }}
      />
      <ConfirmDialog
        {...retire.dialog}
        destructive
        title={t('stock.locations.retireTitle', { name: retire.asked?.name })}
        message={t('stock.locations.retireMessage')}
        confirmLabel={t('stock.locations.retire')}
      />
    </>
  );
}

/** What each level of the tree moves its rows in by. */
const LEVEL_WIDTH = 24;

/**
 * The handlers are optional because the row also serves users who may just look.
 */
interface LocationRowProps {
  location: Location;
  /**
   * The retired rows leave it out and stand flush, as they form a flat list without parents.
   */
  depth?: number;
  /** Only for who may change places. */
  onEdit?: (location: Location) => void;
  /**
   * The screen passes the menu's open function here directly, so it is called with the location
   * itself.
   */
  onMore?: (location: Location) => void;
  /**
   * Reaches the user as a button on wider screens; on a phone the same action is in the menu.
   */
  onAddInside?: (location: Location) => void;
}

/** One place, moved in under the one that it is in. */
function LocationRow({ location, depth = 0, onEdit, onMore, onAddInside }: LocationRowProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const isPhone = useResponsive().sizeClass === 'compact';
  const { name, code, kind, path, isActive, isDefaultReceiving } = location;
  // Built from the path and not the name, so that two shelves called the same in different racks
  // sound different.
  const spoken = [
    path,
    kindLabel(kind),
    isDefaultReceiving && t('stock.locations.receivesGoods'),
    !isActive && t('stock.locations.retiredWord'),
  ];

  // Made once and placed by size class further down: below the text on a phone, at the end of the
  // row elsewhere.
  const receiving = isDefaultReceiving && (
    <StatusChip
      size="sm"
      tone="success"
      icon="truck-delivery-outline"
      label={t('stock.locations.receiving')}
    />
  );

  // The strips of the indentation come first and the row takes the width that is left. A top-level
  // place has a depth of 0, so it gets no strip at all. A retired place keeps the icon of its kind
  // but in a neutral status, and it loses its add button.
  return (
    <View style={styles.line}>
      {Array.from({ length: depth }, (_, level) => (
        <View {...HIDDEN} key={level} style={styles.level}>
          <View style={[styles.guide, { backgroundColor: colors.outlineVariant }]} />
        </View>
      ))}
      <View style={styles.row}>
        <RowWithButtons
          menu={onMore && { label: t('stock.locations.moreFor', { name }), onPress: () => onMore(location) }}
          buttons={
            onAddInside &&
            isActive &&
            !isPhone && (
              <AppIconButton
                icon={ACTION_ICONS.add}
                accessibilityLabel={t('stock.locations.addInsideName', { name })}
                onPress={() => onAddInside(location)}
              />
            )
          }
        >
          <ListRow
            title={name}
            description={[kindLabel(kind), code].filter(Boolean).join(' · ')}
            leading={
              isActive ? { icon: kindIcon(kind), tone: 'teal' } : { icon: kindIcon(kind), status: 'neutral' }
            }
            {...(isPhone ? { below: receiving } : { trailing: receiving })}
            onPress={onEdit && (() => onEdit(location))}
            accessibilityLabel={spoken.filter(Boolean).join(', ')}
            accessibilityHint={onEdit && t('stock.locations.editHint')}
            testID={`location-${name}`}
          />
        </RowWithButtons>
      </View>
    </View>
  );
}

/**
 * The width of a level is the same constant that the list's divider inset uses; with different
 * values the dividers would drift away from the rows, further with each level.
 */
const styles = StyleSheet.create({
  line: { flexDirection: 'row' },
  level: { width: LEVEL_WIDTH, alignItems: 'flex-end' },
  guide: { flex: 1, width: 1 },
  row: { flex: 1 },
});
