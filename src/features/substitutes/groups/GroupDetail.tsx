/*
 * Shows a substitution group and lets those who manage substitutes edit it, approve it, or take it
 * out of use and back. The loaded group is the one source for the page: both actions put the
 * server's answer back into it through `showChanged`, which also tells the list beside the page.
 * Approval runs in two steps, a question and then the request, and works on the group that was
 * asked about. When it ends without an approved group, the page loads again and says that it was
 * out of date.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { formMessage } from '@/api/formErrors';
import { AppButton } from '@/components/buttons/AppButton';
import { ActivationZone } from '@/components/cards/ActivationZone';
import { AppCard } from '@/components/cards/AppCard';
import { RecordName } from '@/components/display/Heading';
import { StatusChip, type StatusMeta } from '@/components/display/StatusChip';
import type { StatusTone } from '@/components/display/statusTone';
import { Text } from '@/components/display/Text';
import { FormError } from '@/components/feedback/FormError';
import { InfoNote } from '@/components/feedback/InfoNote';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { StickyActionBar } from '@/components/layout/StickyActionBar';
import { ListGroup } from '@/components/lists/ListGroup';
import { ListRow } from '@/components/lists/ListRow';
import { ConfirmDialog } from '@/components/overlays/ConfirmDialog';
import { DataScreen } from '@/components/states/DataScreen';
import { useRecordAction } from '@/data/useRecordAction';
import { useScreenData } from '@/data/useScreenData';
import { SCHEDULES, type Schedule } from '@/features/catalog/products/schedules';
import { formatBusinessDate } from '@/format/dates';
import { metaLine } from '@/format/words';
import { useT } from '@/i18n/useLanguage';
import type { RecordNavigation } from '@/navigation/routes';
import { useHeaderTitle } from '@/navigation/useHeaderTitle';
import { useAuth } from '@/session/useAuth';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import {
  approveGroup,
  fetchGroup,
  groupStatusChip,
  mayApprove,
  saveGroup,
  warningLines,
  type GroupMember,
  type SubstitutionGroup,
} from './substitutionGroup';
import { canManageSubstitutes } from '../access';
import { dosageFormLabel, releaseLabel } from '../compositions/compositionTexts';

interface GroupDetailProps {
  id: string;
  navigation: RecordNavigation;
  /** Whether the page stands beside its list. */
  embedded?: boolean;
  /** Called after a change, for the list beside the page. */
  onChange?: () => void;
}

/** One group: what speaks against it, its members, and a pharmacist's approval. */
export function GroupDetail({ id, navigation, embedded = false, onChange }: GroupDetailProps) {
  const t = useT();
  const auth = useAuth();
  const { api } = auth;
  const { show } = useSnackbar();
  const group = useScreenData(() => fetchGroup(api, id), [id]);
  // Set when an approval ends without an approved group. It stays on through the reload, so that
  // the note stands above the fresh data, and goes off with the next approval that succeeds.
  const [isStale, setIsStale] = useState(false);
  const { data } = group;
  const isManager = canManageSubstitutes(auth);
  // Needs the right to manage, a loaded group and a group that may be approved. While the group is
  // loading this is undefined, which hides the button just as false does.
  const canApprove = isManager && data && mayApprove(data);
  // Beside its list the page leaves the header alone, since that belongs to the whole screen
  // there.
  useHeaderTitle(navigation, data?.name, !embedded);

  // The common end of approving and of switching the group on or off. The changed group replaces
  // the loaded one directly, including its new version, so the next save doesn't start from an old
  // one.
  const showChanged = (changed: SubstitutionGroup, said: string) => {
    group.setData(changed);
    show(said, { tone: 'success' });
    onChange?.();
  };

  // What is approved is the group as it stood when the question opened, whatever has been loaded since.
  const approval = useRecordAction({
    send: (asked: SubstitutionGroup) => approveGroup(api, asked),
    onDone: (approved) => {
      // A falsy result means that the group wasn't approved as it was asked about. The reload then
      // brings its present state, so that the pharmacist can read it again before asking anew.
      setIsStale(!approved);
      if (approved) showChanged(approved, t('substitutes.groups.approvedSnack'));
      else void group.reload();
    },
    onRefused: group.reload,
    // Gives the loaded group once its status is "Approved", and a falsy value for another status
    // or before anything is loaded.
    outcome: () => data?.status === 'Approved' && data,
  });
  // `asked` is the group that the question is about. The dialog counts the warnings of that group,
  // not of the one on the page, so the number fits what is being approved. With 0 warnings the
  // sentence about them is filtered out of the message.
  const { asked, dialog } = approval;

  // The footer is built outside the function that receives the loaded group, so it has to check
  // `data` itself. The edit button steps back to "secondary" when the approve button stands next
  // to it. An error of the approval appears on the page only while the dialog is closed, because
  // the open dialog gets it among its own props.
  return (
    <DataScreen
      testID="group-detail"
      query={group}
      skeleton="detail"
      refreshable
      maxWidth="list"
      footer={
        data &&
        isManager && (
          <StickyActionBar>
            <AppButton
              variant={canApprove ? 'secondary' : 'tonal'}
              icon="pencil-outline"
              title={t('substitutes.groups.edit')}
              onPress={() => navigation.navigate('SubstitutionGroupForm', { id })}
              testID="group-edit"
            />
            {canApprove && (
              <AppButton
                icon="check-decagram-outline"
                title={t('substitutes.groups.approve')}
                onPress={() => approval.ask(data)}
                testID="group-approve"
              />
            )}
          </StickyActionBar>
        )
      }
    >
      {(loaded) => (
        <>
          <GroupHead group={loaded} />
          {isStale && (
            <InfoNote tone="warning" accessibilityLiveRegion="polite" testID="group-stale">
              {t('substitutes.groups.stale')}
            </InfoNote>
          )}
          <Findings group={loaded} />
          <ListGroup
            title={t('substitutes.groups.members')}
            subtitle={t('substitutes.groups.membersSubtitle')}
          >
            {loaded.members.map((member) => (
              <MemberRow
                key={member.productId}
                member={member}
                onPress={() => navigation.navigate('ProductDetail', { id: member.productId })}
              />
            ))}
          </ListGroup>
          <FormError message={dialog.visible ? null : formMessage(dialog.error)} />
          {isManager && (
            <ActivationZone
              record={loaded}
              stop={{
                hint: t('substitutes.groups.deactivateHint'),
                button: t('substitutes.groups.deactivate'),
                icon: 'archive-outline',
                title: t('substitutes.groups.deactivateTitle'),
                message: t('substitutes.groups.deactivateMessage'),
                confirm: t('substitutes.groups.deactivateConfirm'),
              }}
              resume={{
                hint: t('substitutes.groups.reuseHint'),
                button: t('substitutes.groups.useAgain'),
                title: t('substitutes.groups.useAgainTitle'),
                message: t('substitutes.groups.useAgainMessage'),
                confirm: t('substitutes.groups.useAgainConfirm'),
              }}
              send={({ members, ...rest }, isActive) => {
                // Switching a group on or off is an ordinary save of the whole group, so its name,
                // notes and members must go along unchanged. The version is that of the record
                // handed in here.
                const { name, notes, version } = rest;
                // The save takes product ids instead of members: a group of products "a" and "b"
                // is sent as ["a", "b"], with `isActive` as the only new value.
                const productIds = members.map(({ productId }) => productId);
                return saveGroup(api, { id, version }, { name, notes, productIds, isActive });
              }}
              onDone={(changed) =>
                showChanged(
                  changed,
                  t(
                    changed.isActive
                      ? 'substitutes.groups.reactivatedSnack'
                      : 'substitutes.groups.deactivatedSnack',
                  ),
                )
              }
              testID="group-toggle"
            />
          )}
          <ConfirmDialog
            {...dialog}
            title={t('substitutes.groups.approveTitle')}
            message={[
              t('substitutes.groups.approveMessage'),
              asked?.warnings.length &&
                t('substitutes.groups.approveWarnings', { count: asked.warnings.length }),
            ]
              .filter(Boolean)
              .join('\n\n')}
            confirmLabel={t('substitutes.groups.approve')}
            confirmTestID="group-approve-confirm"
          />
        </>
      )}
    </DataScreen>
  );
}

/** What the group is called, and who stands behind it. */
function GroupHead({ group }: { group: SubstitutionGroup }) {
  const t = useT();
  const { colors } = useAppTheme();
  const { name, notes, status, members, approvedByName } = group;
  // Only the date part of the timestamp is used. A group without an approval time is expected to
  // give an empty text here, which hides the line below even if the status is "Approved". Without
  // a name, the line speaks of a pharmacist in general.
  const date = formatBusinessDate(group.approvedAt?.slice(0, 'YYYY-MM-DD'.length));
  return (
    <AppCard>
      <RecordName>{name}</RecordName>
      <View style={styles.chips}>
        <StatusChip {...groupStatusChip(t, group)} />
        <StatusChip label={t('substitutes.groups.products', { count: members.length })} />
      </View>
      {status === 'Approved' && date !== '' && (
        <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }} testID="group-approved-by">
          {approvedByName
            ? t('substitutes.groups.approvedBy', { name: approvedByName, date })
            : t('substitutes.groups.approvedByPharmacist', { date })}
        </Text>
      )}
      {notes && <Text variant="bodyMedium">{notes}</Text>}
    </AppCard>
  );
}

/** What the server found about the members. */
function Findings({ group }: { group: SubstitutionGroup }) {
  const t = useT();
  // Warnings are shown whatever the status is; the status only changes their title, from something
  // to check first to something known about an approved group. The note about a pending approval
  // depends on the group alone, so people who can't approve see it too.
  const { warnings, status } = group;
  return (
    <>
      {warnings.length > 0 ? (
        <InfoNote
          tone="warning"
          title={t(
            status === 'Approved' ? 'substitutes.groups.warningsTitle' : 'substitutes.groups.checkFirst',
          )}
          testID="group-warnings"
        >
          {warningLines(t, warnings)
            .map(({ text }) => `• ${text}`)
            .join('\n')}
        </InfoNote>
      ) : (
        <InfoNote compact tone="neutral" testID="group-no-warnings">
          {t('substitutes.groups.noWarnings')}
        </InfoNote>
      )}
      {mayApprove(group) && <InfoNote compact>{t('substitutes.groups.pendingNote')}</InfoNote>}
    </>
  );
}

/** Schedules whose sales go into a register. */
const STRICT: Partial<Record<Schedule, StatusTone>> = { ScheduleX: 'error', ScheduleH1: 'warning' };

interface MemberRowProps {
  member: GroupMember;
  onPress: () => void;
}

/** A product of a group, with all that matters when it replaces another. */
function MemberRow({ member, onPress }: MemberRowProps) {
  const t = useT();
  const { productId, name, composition, structuredComposition, dosageForm, releaseType, schedule } = member;
  // The order here is the order of the chips. A prescription product in Schedule X that is active
  // and has a structured composition gets two: its schedule in "error" and the prescription in
  // "info". A schedule that `STRICT` doesn't list is neutral. The labels also serve as React keys,
  // so two marks of one product must not share a label.
  const marks: (StatusMeta | false)[] = [
    schedule !== 'NotScheduled' && { label: SCHEDULES[schedule], tone: STRICT[schedule] ?? 'neutral' },
    member.requiresPrescription && { label: t('substitutes.groups.prescription'), tone: 'info' },
    !structuredComposition && { label: t('substitutes.groups.noComposition'), tone: 'warning' },
    !member.isActive && { label: t('substitutes.groups.deactivated'), tone: 'neutral' },
  ];
  // Comparing with false, instead of filtering by `Boolean`, lets TypeScript see that only real
  // marks are left.
  const chips = marks.filter((mark) => mark !== false);

  // Without a structured composition the plain text stands in, and the chip from above warns about
  // it. The dosage form is checked before it is labelled, because `dosageFormLabel` would turn a
  // missing one into "Not set". Without chips, `below` is false instead of an empty list.
  return (
    <ListRow
      chevron
      leading={{ icon: 'pill', tone: 'teal' }}
      title={name}
      titleLines={4}
      description={structuredComposition || composition}
      descriptionLines={3}
      meta={metaLine(dosageForm && dosageFormLabel(dosageForm), releaseLabel(releaseType))}
      below={chips.length > 0 && chips.map((chip) => <StatusChip key={chip.label} size="sm" {...chip} />)}
      onPress={onPress}
      testID={`group-member-${productId}`}
    />
  );
}

const styles = StyleSheet.create({
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
});
