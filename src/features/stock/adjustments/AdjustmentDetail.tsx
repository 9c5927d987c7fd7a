/*
 * Shows one stock adjustment and lets the viewer approve, reject or withdraw it while it waits.
 * AdjustmentDetail loads the record and hands the whole query to useDecisions, which works out
 * what the viewer may do and pairs each decision with its confirm dialog. A button only asks; the
 * decision itself is sent through the dialog's action. The server's answer then replaces the
 * loaded record, from which the header, buttons and notes are all derived. Notifications about
 * adjustments reload that same record.
 */
import { useState } from 'react';

import { AppButton } from '@/components/buttons/AppButton';
import { DangerZone } from '@/components/cards/DangerZone';
import { KpiCard } from '@/components/cards/KpiCard';
import { Text } from '@/components/display/Text';
import { InfoNote } from '@/components/feedback/InfoNote';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { ResponsiveGrid } from '@/components/layout/ResponsiveGrid';
import { StickyActionBar } from '@/components/layout/StickyActionBar';
import { useResponsive } from '@/components/layout/useResponsive';
import { ListGroup } from '@/components/lists/ListGroup';
import { ListRow } from '@/components/lists/ListRow';
import { ConfirmDialog } from '@/components/overlays/ConfirmDialog';
import { DataScreen } from '@/components/states/DataScreen';
import { useOptionalQuery } from '@/data/useOptionalQuery';
import { useRecordAction } from '@/data/useRecordAction';
import { useScreenData, type ScreenQuery } from '@/data/useScreenData';
import { fetchSettings } from '@/features/setup/settings/organizationSettings';
import { formatExpiry } from '@/format/expiry';
import type { TextKey } from '@/i18n/translate';
import { useT } from '@/i18n/useLanguage';
import { useNotificationEffect } from '@/live/useNotificationEffect';
import type { RecordNavigation, ScreenProps } from '@/navigation/routes';
import { useHeaderTitle } from '@/navigation/useHeaderTitle';
import { useAuth } from '@/session/useAuth';

import {
  ADJUSTMENT_EVENTS,
  decideAdjustment,
  fetchAdjustment,
  mayApprove,
  mayDecide,
  mayWithdraw,
  STATUS_AFTER,
  type AdjustmentDecision,
  type AdjustmentLine,
  type StockAdjustment,
} from './adjustment';
import { AdjustmentHistory } from './AdjustmentHistory';
import { AdjustmentRequest } from './AdjustmentRequest';
import { reasonLabel } from './adjustmentTexts';
import { QuantityChange } from './QuantityChange';
import { countOf, signedQuantity } from '../stockTexts';

interface AdjustmentDetailProps {
  id: string;
  navigation: RecordNavigation;
  /** Whether the page stands beside its list, under the list's title. */
  embedded?: boolean;
  /** Called after a change, for the list beside the page. */
  onChange?: () => void;
}

/**
 * As a page of its own it passes neither embedded nor onChange: the page sets its own header
 * title, and there is no list beside it to tell.
 */
export function AdjustmentDetailScreen({ navigation, route }: ScreenProps<'AdjustmentDetail'>) {
  return <AdjustmentDetail id={route.params.id} navigation={navigation} />;
}

/** One correction of stock: what it changes, who asked for it, and what was decided. */
export function AdjustmentDetail({ id, navigation, embedded = false, onChange }: AdjustmentDetailProps) {
  const t = useT();
  const { api, canOrgWide } = useAuth();
  // The id is a dependency because the page beside a list can stay mounted while another
  // adjustment is chosen; without it the old record would stay on show.
  const adjustment = useScreenData(() => fetchAdjustment(api, id), [id]);
  // Somebody else may decide while the page is open. After the reload the buttons follow the new
  // record, since canDecide and canWithdraw are worked out from it.
  useNotificationEffect(ADJUSTMENT_EVENTS, () => void adjustment.reload());
  const { approve, reject, withdraw, canDecide, canWithdraw, isHeldBack, wasApprovedHere } = useDecisions(
    adjustment,
    onChange,
  );

  const { data } = adjustment;
  // Beside a list the header belongs to the list, so the last argument is false there. Until the
  // record has loaded there is no title to give.
  useHeaderTitle(navigation, data && reasonLabel(data.reason), !embedded);

  return (
    <DataScreen
      testID="adjustment-detail-screen"
      query={adjustment}
      skeleton="detail"
      refreshable
      maxWidth="list"
      footer={
        data &&
        canDecide && (
          <StickyActionBar>
            <AppButton
              variant="destructive"
              title={t('stock.adjust.reject')}
              onPress={() => reject.ask(data)}
              testID="adjustment-reject"
            />
            <AppButton
              icon="check"
              title={t('stock.adjust.approve')}
              disabled={isHeldBack}
              onPress={() => approve.ask(data)}
              testID="adjustment-approve"
            />
          </StickyActionBar>
        )
      }
    >
      {(loaded) => (
        <>
          <AdjustmentRequest
            adjustment={loaded}
            wasApprovedHere={wasApprovedHere}
            canChangeRules={canOrgWide('settings.manage')}
          />
          <SummaryTiles lines={loaded.lines} />
          <AdjustmentHistory adjustment={loaded} />
          <ListGroup title={t('stock.transfers.lines')} subtitle={countOf(loaded.lines.length, 'line')}>
            {loaded.lines.map((line) => (
              <LineRow key={line.lineNumber} line={line} />
            ))}
          </ListGroup>
          {canDecide && <InfoNote tone="warning">{t('stock.adjust.approveNote')}</InfoNote>}
          {isHeldBack && (
            <HeldBackNote
              isAlone={loaded.pendingWith?.length === 0}
              onOpenSettings={() => navigation.navigate('BusinessSettings')}
            />
          )}
          {canWithdraw && (
            <DangerZone>
              <Text variant="bodyMedium">{t('stock.adjust.changedMind')}</Text>
              <AppButton
                variant="destructive"
                title={t('stock.adjust.withdraw')}
                onPress={() => withdraw.ask(loaded)}
                testID="adjustment-cancel"
              />
            </DangerZone>
          )}
          <ConfirmDialog
            {...approve.dialog}
            title={t('stock.adjust.approveTitle')}
            message={t('stock.adjust.approveMessage')}
            confirmLabel={t('stock.adjust.approve')}
            confirmTestID="adjustment-approve-confirm"
          />
          <ConfirmDialog
            {...reject.dialog}
            destructive
            title={t('stock.adjust.rejectTitle')}
            message={t('stock.adjust.rejectMessage')}
            confirmLabel={t('stock.adjust.reject')}
            reason={{ label: t('stock.adjust.rejectReason'), testID: 'reject-reason', ...reject.reason }}
            confirmTestID="adjustment-reject-confirm"
          />
          <ConfirmDialog
            {...withdraw.dialog}
            destructive
            title={t('stock.adjust.withdrawTitle')}
            message={t('stock.adjust.withdrawMessage')}
            confirmLabel={t('stock.adjust.withdraw')}
          />
        </>
      )}
    </DataScreen>
  );
}

/** What the viewer may decide about a request that waits: approve or reject it, or withdraw their own. */
function useDecisions({ data, setData, reload }: ScreenQuery<StockAdjustment>, onChange?: () => void) {
  // The query comes from the caller instead of being loaded here, so that setData and reload act
  // on the very record that the page shows.
  const t = useT();
  const { api, can, user } = useAuth();
  const { show } = useSnackbar();
  // Set only by an approval that goes through onDone below; a record that was already approved
  // when it loaded doesn't set it.
  const [wasApprovedHere, setWasApprovedHere] = useState(false);

  // The check for undefined also narrows the type: canWithdraw and canDecide build on isWaiting,
  // so data can be passed on below without being checked again.
  const isWaiting = data !== undefined && mayDecide(data);
  // Withdrawing depends on who the viewer is, deciding on a permission. Both can be true at once,
  // for somebody with the permission who looks at their own request.
  const canWithdraw = isWaiting && mayWithdraw(data, user?.id);
  const canDecide = isWaiting && can('inventory.adjust.approve');
  // The rule about approving one's own request matters only when both hold, so other viewers cause
  // no request for the settings. With staleMs at 0 an earlier copy doesn't count as fresh, as the
  // rule may have been changed meanwhile.
  const settings = useOptionalQuery(() => fetchSettings(api), [], {
    enabled: canDecide && canWithdraw,
    staleMs: 0,
  });

  // Describes one decision for useRecordAction; the three differ only in their kind and in the
  // text shown afterwards. It calls no hooks itself, so it can be used as a plain function.
  const decision = (kind: AdjustmentDecision, done: TextKey) => ({
    // An empty reason is sent as null instead of an empty note. The idempotency key goes along so
    // that a repeated request can be recognised as the same decision.
    send: (asked: StockAdjustment, { reason, idempotencyKey }: { reason: string; idempotencyKey: string }) =>
      decideAdjustment(api, asked.id, kind, { note: reason || null, idempotencyKey }),
    // The server's answer goes into the query first, so the page shows the new status without
    // loading again. The list beside it is told last, once this page is up to date.
    onDone: (decided: StockAdjustment) => {
      setData(decided);
      if (kind === 'approve') setWasApprovedHere(true);
      show(t(done), { tone: 'success' });
      onChange?.();
    },
    onRefused: reload,
    // Gives the record if it already has the status to which this decision leads, otherwise false.
    // For a rejection, a record that is still waiting gives false, and so does one that hasn't
    // loaded, because its status is undefined.
    outcome: () => data?.status === STATUS_AFTER[kind] && data,
  });

  // The three hooks are called unconditionally and in a fixed order, as React requires, even when
  // the viewer may do none of this. Whether a button appears is left to canDecide and canWithdraw.
  return {
    approve: useRecordAction(decision('approve', 'stock.adjust.approved')),
    reject: useRecordAction(decision('reject', 'stock.adjust.rejected')),
    withdraw: useRecordAction(decision('cancel', 'stock.adjust.withdrawn')),
    canDecide,
    canWithdraw,
    /** Whether it is their own request, which the pharmacy's rule leaves to somebody else. */
    isHeldBack: canDecide && !mayApprove(data, user?.id, settings.data),
    wasApprovedHere,
  };
}

/** Why one's own request can't be approved; where nobody else could do it either, with the way to the rule. */
function HeldBackNote({ isAlone, onOpenSettings }: { isAlone: boolean; onOpenSettings: () => void }) {
  const t = useT();
  const { canOrgWide } = useAuth();
  // With an empty pendingWith and the right to manage settings, the text names the rule and a
  // button opens it. If somebody else is listed, or the right is lacking, the plain text stands
  // without a button. A record without pendingWith counts as not alone, since undefined is not
  // equal to 0.
  const leadsToRule = isAlone && canOrgWide('settings.manage');
  return (
    <InfoNote
      tone="info"
      action={leadsToRule ? { label: t('stock.adjust.openSettings'), onPress: onOpenSettings } : undefined}
      testID="adjustment-self-approval-hint"
    >
      {leadsToRule
        ? t('stock.adjust.selfBlockedAlone', { rule: t('setup.settings.adjustments.allow') })
        : t('stock.adjust.selfBlocked')}
    </InfoNote>
  );
}

/** How many lines there are, and what they add and remove together. */
function SummaryTiles({ lines }: { lines: readonly AdjustmentLine[] }) {
  const t = useT();
  const { sizeClass } = useResponsive();
  // Additions and removals are summed apart so that they don't cancel out. Lines of +5, -3 and +2
  // give total(1) = 5 + 0 + 2 = 7 and total(-1) = 0 + 3 + 0 = 3, so the removed total is positive
  // too. Without lines both are 0, which keeps the tiles neutral.
  const total = (sign: 1 | -1) => lines.reduce((sum, { quantity }) => sum + Math.max(0, sign * quantity), 0);
  const [added, removed] = [total(1), total(-1)];
  // Up to three tiles share a row, so on a compact screen the icons give way to the labels and
  // numbers.
  const hasRoom = sizeClass !== 'compact';

  return (
    <ResponsiveGrid minItemWidth={96} maxColumns={3}>
      <KpiCard
        label={t('stock.adjust.tileLines')}
        value={lines.length}
        format="count"
        icon={hasRoom ? 'format-list-bulleted' : undefined}
      />
      <KpiCard
        label={t('stock.adjust.tileAdded')}
        value={added}
        format="count"
        icon={hasRoom ? 'arrow-up' : undefined}
        tone={added > 0 ? 'success' : 'neutral'}
      />
      <KpiCard
        label={t('stock.adjust.tileRemoved')}
        value={removed}
        format="count"
        icon={hasRoom ? 'arrow-down' : undefined}
        tone={removed > 0 ? 'error' : 'neutral'}
      />
    </ResponsiveGrid>
  );
}

function LineRow({ line }: { line: AdjustmentLine }) {
  const t = useT();
  // Renamed to match the placeholders of the translated texts below, so that the values can be
  // passed on in shorthand.
  const {
    productName: product,
    batchNumber: batch,
    expiryDate,
    locationName: location,
    quantity,
    note,
  } = line;
  // A screen reader says the accessibility label in place of the row's own texts, so the signed
  // quantity has to be part of it and not only of the trailing element.
  return (
    <ListRow
      title={product}
      description={t('stock.adjust.lineDescription', { batch, date: formatExpiry(expiryDate), location })}
      meta={note}
      trailing={<QuantityChange size="sm" quantity={quantity} />}
      accessibilityLabel={t('stock.adjust.lineSpoken', {
        product,
        batch,
        location,
        quantity: signedQuantity(quantity),
      })}
    />
  );
}
