import { useState } from 'react';

import { ApiError } from '@/api/ApiError';
import { formMessage } from '@/api/formErrors';
import { AppButton } from '@/components/buttons/AppButton';
import { ActivationZone } from '@/components/cards/ActivationZone';
import { FormError } from '@/components/feedback/FormError';
import { InfoNote } from '@/components/feedback/InfoNote';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { StickyActionBar } from '@/components/layout/StickyActionBar';
import { ListGroup } from '@/components/lists/ListGroup';
import { ConfirmDialog } from '@/components/overlays/ConfirmDialog';
import { DataScreen } from '@/components/states/DataScreen';
import { useRecordAction } from '@/data/useRecordAction';
import { useScreenData } from '@/data/useScreenData';
import { useT } from '@/i18n/useLanguage';
import type { RecordNavigation } from '@/navigation/routes';
import { useHeaderTitle } from '@/navigation/useHeaderTitle';
import { useAuth } from '@/session/useAuth';

import { Findings, GroupHead } from './GroupHead';
import { MemberRow } from './MemberRow';
import { approveGroup, fetchGroup, mayApprove, saveGroup, type SubstitutionGroup } from './substitutionGroup';
import { canManageSubstitutes } from '../access';

interface GroupDetailProps {
  id: string;
  navigation: RecordNavigation;
  /** It stands beside the list. */
  embedded?: boolean;
  /** Tells the list beside it. */
  onChange?: () => void;
}

/** One group: what speaks against it, its members, and a pharmacist's approval. */
export function GroupDetail({ id, navigation, embedded = false, onChange }: GroupDetailProps) {
  const t = useT();
  const auth = useAuth();
  const { api } = auth;
  const { show } = useSnackbar();
  const group = useScreenData(() => fetchGroup(api, id), [id]);
  const [isStale, setIsStale] = useState(false);
  const { data } = group;
  const isManager = canManageSubstitutes(auth);
  const canApprove = isManager && data && mayApprove(data);
  useHeaderTitle(navigation, data?.name, !embedded);

  const showChanged = (changed: SubstitutionGroup, said: string) => {
    group.setData(changed);
    show(said, { tone: 'success' });
    onChange?.();
  };

  // What is approved is the group as it stood when the question opened, whatever has been loaded since.
  const approval = useRecordAction({
    send: (asked: SubstitutionGroup) => approveGroup(api, asked).catch(staleAsNull),
    onDone: (approved) => {
      setIsStale(!approved);
      if (approved) showChanged(approved, t('substitutes.groups.approvedSnack'));
      else void group.reload();
    },
    onRefused: () => void group.reload(),
  });
  const { asked, dialog } = approval;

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
                const { name, notes, version } = rest;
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

/** Null when somebody else has changed the group since: then it has to be looked at again. */
function staleAsNull(error: unknown): null {
  if (error instanceof ApiError && error.code === 'concurrency_conflict') return null;
  throw error;
}
