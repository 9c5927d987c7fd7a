/*
 * Shows one transfer and lets the user receive it or call it back. The transfer and the locations
 * of its target branch are loaded together, and the user's permission and branch decide which of
 * the two actions appear. Each action opens a dialog first; its answer then replaces the loaded
 * transfer, so the page shows the new status without another load. A refused action loads the page
 * again instead. The dialog for receiving also asks for the location that takes the stock.
 */
import { useState } from 'react';

import { AppButton } from '@/components/buttons/AppButton';
import { AppCard } from '@/components/cards/AppCard';
import { DangerZone } from '@/components/cards/DangerZone';
import { Timeline } from '@/components/cards/Timeline';
import { TableChip } from '@/components/display/TableChip';
import { Text } from '@/components/display/Text';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { SelectField } from '@/components/fields/SelectField';
import { StickyActionBar } from '@/components/layout/StickyActionBar';
import { ListGroup } from '@/components/lists/ListGroup';
import { ListRow } from '@/components/lists/ListRow';
import { ConfirmDialog } from '@/components/overlays/ConfirmDialog';
import { DataScreen } from '@/components/states/DataScreen';
import { useRecordAction } from '@/data/useRecordAction';
import { useScreenData } from '@/data/useScreenData';
import { formatBusinessDate } from '@/format/dates';
import { formatExpiry } from '@/format/expiry';
import { breakable } from '@/format/lineBreaks';
import { formatQuantity } from '@/format/money';
import type { TextKey } from '@/i18n/translate';
import { useT } from '@/i18n/useLanguage';
import type { RecordNavigation, ScreenProps } from '@/navigation/routes';
import { useAuth } from '@/session/useAuth';

import { RouteHeader } from './RouteHeader';
import {
  callBackTransfer,
  fetchTransfer,
  mayCallBack,
  mayReceive,
  receiveTransfer,
  TRANSFER_STATUS,
  type StockTransfer,
  type StockTransferLine,
} from './transfer';
import { transferTimeline } from './transferTexts';
import { fetchLocations, receivingLocation } from '../locations/location';
import { countOf } from '../stockTexts';

interface TransferDetailProps {
  id: string;
  navigation: RecordNavigation;
  /** Called after a change, for the list beside the page. */
  onChange?: () => void;
}

export function TransferDetailScreen({ navigation, route }: ScreenProps<'TransferDetail'>) {
  return <TransferDetail id={route.params.id} navigation={navigation} />;
}

/** One transfer: where it goes, what it carries, and whether it has arrived. */
export function TransferDetail({ id, onChange }: TransferDetailProps) {
  const t = useT();
  const { api, branch, can } = useAuth();
  const { show } = useSnackbar();
  // Stays undefined until the user picks a location, so the suggested one applies until then.
  // TransfersScreen keys this component by the transfer's id, which keeps a pick from carrying
  // over to the next transfer.
  const [chosenId, setChosenId] = useState<string>();
  // The two requests run one after the other, because the locations asked for are those of the
  // transfer's target branch. Only a failure of the first one fails the page.
  const detail = useScreenData(async () => {
    const transfer = await fetchTransfer(api, id);
    // Without them the transfer can still be read.
    const locations = await fetchLocations(api, transfer.toBranchId).catch(() => []);
    return { transfer, locations };
  }, [id]);

  const { transfer, locations = [] } = detail.data ?? {};
  // The user's pick wins over the location that receivingLocation suggests. If neither gives an
  // id, the confirm button of the dialog stays disabled.
  const toLocationId = chosenId ?? receivingLocation(locations)?.id ?? '';
  // The check for undefined also narrows the type: TypeScript follows it through these constants,
  // so the footer can pass transfer to receive.ask without a check of its own. Turning them into
  // let variables would lose that.
  const canMove = transfer !== undefined && can('inventory.transfer');
  // Three things must hold: the transfer is loaded, the user has the permission, and mayReceive
  // agrees for the user's current branch.
  const canReceive = canMove && mayReceive(transfer, branch?.branchId);
  const canCallBack = canMove && mayCallBack(transfer, branch?.branchId);

  // Takes the text of the message and returns the handler for the server's answer, so both actions
  // share one ending.
  const showDone = (done: TextKey) => (answer: StockTransfer) => {
    // Swaps only the transfer and keeps the loaded locations. If no data is there, it stays that
    // way, since an answer alone doesn't make a full page.
    detail.setData((now) => now && { ...now, transfer: answer });
    show(t(done), { tone: 'success' });
    onChange?.();
  };
  // Pressing the button only calls ask, which gets the transfer; the request itself is made in
  // send.
  const receive = useRecordAction({
    // The id comes from the transfer given to ask, but the location comes from the state, because
    // the user can still change it in the open dialog. The idempotency key lets the server tell a
    // repeated request from a second one.
    send: (asked: StockTransfer, { idempotencyKey }) =>
      receiveTransfer(api, asked.id, toLocationId, idempotencyKey),
    onDone: showDone('stock.transfers.received'),
    onRefused: detail.reload,
    // Gives the loaded transfer if its status is 'Received', and false otherwise, also while
    // nothing is loaded.
    outcome: () => transfer?.status === 'Received' && transfer,
  });
  const callBack = useRecordAction({
    send: (asked: StockTransfer, { idempotencyKey }) => callBackTransfer(api, asked.id, idempotencyKey),
    onDone: showDone('stock.transfers.calledBack'),
    onRefused: detail.reload,
    // A transfer that was called back has the status 'Cancelled', so that is the sign that this
    // action has taken effect.
    outcome: () => transfer?.status === 'Cancelled' && transfer,
  });

  // The dialogs stand beside DataScreen and not in its content, so they stay mounted whatever it
  // shows, such as during a reload. The button for receiving is in the sticky footer, while
  // calling back sits at the end of the page in the danger zone.
  return (
    <>
      <DataScreen
        testID="transfer-detail-screen"
        query={detail}
        skeleton="detail"
        refreshable
        maxWidth="list"
        footer={
          canReceive && (
            <StickyActionBar>
              <AppButton
                icon="package-down"
                title={t('stock.transfers.receive')}
                onPress={() => receive.ask(transfer)}
                testID="transfer-receive"
              />
            </StickyActionBar>
          )
        }
      >
        {(loaded) => (
          <>
            <Route transfer={loaded.transfer} />
            <AppCard icon="history" iconTone="slate" title={t('stock.transfers.historyTitle')}>
              <Timeline items={transferTimeline(loaded.transfer)} />
            </AppCard>
            <ListGroup
              title={t('stock.transfers.lines')}
              subtitle={countOf(loaded.transfer.lines.length, 'line')}
            >
              {loaded.transfer.lines.map((line) => (
                <LineRow key={line.lineNumber} line={line} />
              ))}
            </ListGroup>
            {canCallBack && (
              <DangerZone>
                <Text variant="bodyMedium">{t('stock.transfers.mistake')}</Text>
                <AppButton
                  variant="destructive"
                  title={t('stock.transfers.callBackButton')}
                  onPress={() => callBack.ask(loaded.transfer)}
                  testID="transfer-cancel"
                />
              </DangerZone>
            )}
          </>
        )}
      </DataScreen>
      <ConfirmDialog
        {...receive.dialog}
        title={t('stock.transfers.receiveInto')}
        message={t('stock.transfers.receiveMessage')}
        confirmLabel={t('stock.transfers.receive')}
        confirmDisabled={!toLocationId}
        canBeCorrected={canReceive}
        confirmTestID="transfer-receive-confirm"
      >
        <SelectField
          label={t('stock.counts.location')}
          value={toLocationId}
          options={locations.map(({ id: value, path: label, isDefaultReceiving }) => ({
            value,
            label,
            description: isDefaultReceiving ? t('stock.transfers.usualReceiving') : undefined,
          }))}
          onChange={setChosenId}
          testID="transfer-receive-location"
        />
      </ConfirmDialog>
      <ConfirmDialog
        {...callBack.dialog}
        destructive
        title={t('stock.transfers.callBackTitle')}
        message={t('stock.transfers.callBackMessage')}
        confirmLabel={t('stock.transfers.callBack')}
        cancelLabel={t('common.actions.close')}
        confirmTestID="transfer-cancel-confirm"
      />
    </>
  );
}

/**
 * The card at the top. Every status other than 'InTransit' and 'Received' leaves both flags of
 * RouteHeader false, which draws a route with the dot at its start.
 */
function Route({ transfer }: { transfer: StockTransfer }) {
  const t = useT();
  const { number, status, fromBranchId, fromBranchCode, toBranchId, toBranchCode, dispatchedOn, notes } =
    transfer;
  // The same branch at both ends means that the stock only changed its place there. The route
  // would then show one code twice, so it is left out and the subtitle names the branch instead of
  // the line count and the date.
  const isShelfMove = fromBranchId === toBranchId;
  return (
    <AppCard
      title={breakable(number)}
      subtitle={
        isShelfMove
          ? t('stock.transfers.shelfMoveAt', { code: fromBranchCode })
          : t('stock.transfers.meta', {
              lines: countOf(transfer.lines.length, 'line'),
              sent: t('stock.transfers.sentOn', { date: formatBusinessDate(dispatchedOn) }),
            })
      }
      right={<TableChip size="md" table={TRANSFER_STATUS} value={status} />}
    >
      {!isShelfMove && (
        <RouteHeader
          from={fromBranchCode}
          to={toBranchCode}
          inTransit={status === 'InTransit'}
          arrived={status === 'Received'}
        />
      )}
      {notes && <Text variant="bodyLarge">{notes}</Text>}
    </AppCard>
  );
}

/**
 * One batch with its places and quantity. A missing place name is dropped before the join, so a
 * line with only a source "A" reads "A" and not "A → ".
 */
function LineRow({ line }: { line: StockTransferLine }) {
  const t = useT();
  const { productName, batchNumber: batch, expiryDate, fromLocationName, toLocationName, quantity } = line;
  return (
    <ListRow
      title={productName}
      description={t('stock.counts.batchLine', { batch, date: formatExpiry(expiryDate) })}
      meta={[fromLocationName, toLocationName].filter(Boolean).join(' → ')}
      trailing={
        <Text variant="titleMedium" style={{ fontVariant: ['tabular-nums'] }}>
          {formatQuantity(quantity)}
        </Text>
      }
    />
  );
}
