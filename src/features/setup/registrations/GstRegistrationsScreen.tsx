/*
 * Lists the GST registrations of the business, active ones first and cancelled ones under their
 * own heading, and lets permitted users add, edit, cancel or restore them. A button on a card, or
 * the floating one, opens the shared dialog through editor with a task that names the mode and,
 * except for adding, the registration. When the dialog reports success, finish closes it, shows a
 * message and makes the card concerned flash. A single permission decides whether any of these
 * buttons appear.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { AppCard } from '@/components/cards/AppCard';
import { FlashOverlay } from '@/components/display/FlashOverlay';
import { StatusChip } from '@/components/display/StatusChip';
import { Text } from '@/components/display/Text';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { Fab } from '@/components/layout/Fab';
import { useCrowded } from '@/components/layout/useCrowded';
import { SectionHeader } from '@/components/lists/SectionHeader';
import { HIDDEN } from '@/components/motion/hidden';
import { useDialogAbout } from '@/components/overlays/useDialogAbout';
import { DataScreen } from '@/components/states/DataScreen';
import { EmptyState } from '@/components/states/EmptyState';
import { useScreenData } from '@/data/useScreenData';
import { formatBusinessDate } from '@/format/dates';
import { localizeWord } from '@/i18n/serverWords';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';
import { radius, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { fetchGstRegistrations, type GstRegistration } from './gstRegistration';
import { RegistrationDialog, type RegistrationTask } from './RegistrationDialog';

/**
 * One message for each task mode. finish looks it up by mode, so a new mode needs an entry here.
 */
const DONE = {
  add: 'setup.gst.added',
  edit: 'setup.gst.updated',
  cancel: 'setup.gst.cancelRecorded',
  restore: 'setup.gst.restored',
} as const;

/** The GSTINs of the business, one for each state in which it trades. */
export function GstRegistrationsScreen() {
  const t = useT();
  const { api, canOrgWide } = useAuth();
  const { show } = useSnackbar();
  const registrations = useScreenData(() => fetchGstRegistrations(api));
  // Holds which task the dialog is about and whether it is open. It is handed the list's reload,
  // and the dialog below receives the same function.
  const editor = useDialogAbout<RegistrationTask>(registrations.reload);
  // Remembers the last changed registration by its GSTIN, together with a counter that serves as
  // the flash key.
  const [flash, setFlash] = useState({ gstin: '', count: 0 });
  // Without this permission the floating button is gone, the cards get no onTask and so no footer,
  // and the empty state uses its other text.
  const canManage = canOrgWide('settings.manage');

  // The dialog calls this with the GSTIN and the mode it carried out. The GSTIN identifies the
  // card, so this also works for one just added, whose id is not passed here.
  const finish = (gstin: string, mode: RegistrationTask['mode']) => {
    editor.dialog.onDismiss();
    show(t(DONE[mode]), { tone: 'success' });
    // The counter grows with each change, so editing the same registration twice gives 1 and then
    // 2. A plain true would stay the same the second time and could not mark a new flash.
    setFlash(({ count }) => ({ gstin, count: count + 1 }));
  };

  // Draws a card for either list. Only the card whose GSTIN matches the last change gets the
  // counter; the others get null.
  const card = (registration: GstRegistration) => (
    <RegistrationCard
      key={registration.id}
      registration={registration}
      flash={registration.gstin === flash.gstin ? flash.count : null}
      onTask={canManage ? editor.open : undefined}
    />
  );

  // The list and the dialog are drawn inside the loaded content, so both work from the same
  // registrations.
  return (
    <DataScreen
      testID="gst-registrations-screen"
      query={registrations}
      refreshable
      maxWidth="list"
      fab={
        canManage && (
          <Fab
            icon="plus"
            label={t('setup.gst.dialog.add.title')}
            onPress={() => editor.open({ mode: 'add' })}
            testID="gst-add"
          />
        )
      }
    >
      {(loaded) => {
        // Cancelled registrations stay on the screen, because they can be restored. Filtering
        // keeps the loaded order within both groups.
        const cancelled = loaded.filter(({ isActive }) => !isActive);
        // The empty state needs a list with no registrations at all; when all are cancelled, their
        // section is shown instead. While the editor has no item, the dialog is given an 'add'
        // task, so its task is never missing.
        return (
          <>
            {loaded.length === 0 && (
              <EmptyState
                icon="card-account-details-outline"
                title={t('setup.gst.emptyTitle')}
                body={t(canManage ? 'setup.gst.emptyBodyAdmin' : 'setup.gst.emptyBody')}
              />
            )}
            {loaded.filter(({ isActive }) => isActive).map(card)}
            {cancelled.length > 0 && (
              <SectionHeader title={t('setup.gst.cancelled')} subtitle={t('setup.gst.cancelledHint')} />
            )}
            {cancelled.map(card)}
            <RegistrationDialog
              {...editor.dialog}
              task={editor.item ?? { mode: 'add' }}
              registrations={loaded}
              reload={registrations.reload}
              onDone={finish}
            />
          </>
        );
      }}
    </DataScreen>
  );
}

/**
 * The card keeps no state of its own: it draws the registration it is given and reports presses as
 * tasks.
 */
interface RegistrationCardProps {
  registration: GstRegistration;
  /** Raised when the registration has just been changed. */
  flash: number | null;
  /**
   * Left out for users who may not manage registrations; the card then has no footer.
   */
  onTask?: (task: RegistrationTask) => void;
}

/**
 * What the card offers depends on isActive: edit and cancel for an active registration, only
 * restore for a cancelled one. The date chip follows the same split, with effectiveFrom for the
 * one and cancelledFrom for the other.
 */
function RegistrationCard({ registration, flash, onTask }: RegistrationCardProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const isCrowded = useCrowded();
  // The trade name may be missing: empty names are filtered out before joining, so no stray
  // separator is left beside the legal name.
  const { gstin, legalName, tradeName, stateName, isActive, branchCount: count } = registration;
  // The outer View lets FlashOverlay be a sibling of the card, with the card's corner radius, so
  // the flash has the same outline.
  return (
    <View>
      <AppCard
        testID={`gst-${gstin}`}
        footer={
          onTask && (
            <View style={styles.actions}>
              {isActive ? (
                <>
                  <AppButton
                    size="sm"
                    variant="tonal"
                    icon="pencil-outline"
                    title={t('setup.gst.dialog.edit.title')}
                    onPress={() => onTask({ mode: 'edit', registration })}
                    testID={`gst-edit-${gstin}`}
                  />
                  <AppButton
                    size="sm"
                    variant="text"
                    textColor={colors.error}
                    title={t('setup.gst.dialog.cancel.title')}
                    onPress={() => onTask({ mode: 'cancel', registration })}
                    testID={`gst-cancel-${gstin}`}
                  />
                </>
              ) : (
                <AppButton
                  size="sm"
                  variant="text"
                  ownLine
                  title={t('setup.gst.dialog.restore.title')}
                  onPress={() => onTask({ mode: 'restore', registration })}
                  testID={`gst-restore-${gstin}`}
                />
              )}
            </View>
          )
        }
      >
        <View style={styles.card}>
          <StateCode registration={registration} />
          <View style={styles.texts}>
            <Text role="heading" variant={isCrowded ? 'titleSmall' : 'titleMedium'} style={styles.gstin}>
              {gstin}
            </Text>
            <Text variant="bodyMedium">{[legalName, tradeName].filter(Boolean).join(' · ')}</Text>
            <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
              {localizeWord('stateName', stateName)}
            </Text>
            <View style={styles.chips}>
              {isActive ? (
                <StatusChip
                  tone="success"
                  icon="check-circle-outline"
                  label={t('setup.gst.activeSince', { date: formatBusinessDate(registration.effectiveFrom) })}
                />
              ) : (
                <StatusChip
                  variant="outline"
                  icon="cancel"
                  label={t('setup.gst.cancelledFrom', {
                    date: formatBusinessDate(registration.cancelledFrom),
                  })}
                />
              )}
              <StatusChip icon="storefront-outline" label={t('setup.gst.usedBy', { count })} />
            </View>
          </View>
        </View>
      </AppCard>
      <FlashOverlay flashKey={flash} radius={radius.card} />
    </View>
  );
}

/**
 * A round badge with the state code, coloured for an active registration and grey for a cancelled
 * one. The card also names the state in words, so nothing is lost where the badge is left out.
 */
function StateCode({ registration: { stateCode, isActive } }: { registration: GstRegistration }) {
  const { colors, app } = useAppTheme();
  const { container, onContainer } = app.tones.teal;
  // Gives its room to the texts when space is tight. The hooks above and in this test run on each
  // render, so leaving here does not change their order.
  if (useCrowded()) return null;
  return (
    <View
      {...HIDDEN}
      style={[styles.state, { backgroundColor: isActive ? container : colors.surfaceContainerHigh }]}
    >
      <Text
        variant="titleMedium"
        style={[styles.figures, { color: isActive ? onContainer : colors.onSurfaceVariant }]}
      >
        {stateCode}
      </Text>
    </View>
  );
}

/**
 * Tabular figures give all digits the same width, so GSTINs on cards below each other line up.
 * Buttons and chips wrap onto another line when they do not fit.
 */
const styles = StyleSheet.create({
  actions: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
  card: { flexDirection: 'row', gap: spacing.md },
  texts: { flex: 1, gap: spacing.xs },
  gstin: { fontVariant: ['tabular-nums'], letterSpacing: 1 },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm, marginTop: spacing.sm },
  state: { width: 48, height: 48, borderRadius: radius.pill, alignItems: 'center', justifyContent: 'center' },
  figures: { fontVariant: ['tabular-nums'] },
});
