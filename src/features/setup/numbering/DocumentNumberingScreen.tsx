/*
 * Shows the number series of each branch, and lets a user with the org-wide `settings.manage`
 * permission add a series, retire one or give a branch its standard ones. One load fetches series
 * and branches together, and `groupByBranch` joins them into one entry for each `BranchNumbers`.
 * Retiring and standard numbering start from a group through `ask` and have a confirm dialog each,
 * while adding has a dialog of its own. Each of the three ends in `finish`, which shows a message
 * and reloads, so the list comes from the server and isn't patched here.
 */
import { useState } from 'react';

import { InfoNote } from '@/components/feedback/InfoNote';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { ComesIntoSight } from '@/components/layout/ComesIntoSight';
import { Fab } from '@/components/layout/Fab';
import { ConfirmDialog } from '@/components/overlays/ConfirmDialog';
import { DataScreen } from '@/components/states/DataScreen';
import { EmptyState } from '@/components/states/EmptyState';
import { useRecordAction } from '@/data/useRecordAction';
import { useScreenData } from '@/data/useScreenData';
import { useT } from '@/i18n/useLanguage';
import type { ScreenProps } from '@/navigation/routes';
import { useAuth } from '@/session/useAuth';

import { AddNumberingDialog } from './AddNumberingDialog';
import { BranchNumbers } from './BranchNumbers';
import {
  addStandardNumbering,
  DOCUMENT_TYPES,
  fetchNumbering,
  firstInvoiceNumber,
  groupByBranch,
  retireNumbering,
  type BranchNumbering,
  type NumberingSeries,
} from './numberingSeries';
import { fetchBranches } from '../branches/branch';

/** The numbering of all branches. A document without one can't be issued. */
export function DocumentNumberingScreen({ route }: ScreenProps<'DocumentNumbering'>) {
  const t = useT();
  const { api, canOrgWide } = useAuth();
  const { show } = useSnackbar();
  // Both requests run side by side, and the load fails if either does. The groups can't be built
  // from one half: without the branches, every series would count as belonging to an unlisted
  // branch.
  const numbering = useScreenData(async () => {
    const [series, branches] = await Promise.all([fetchNumbering(api), fetchBranches(api)]);
    return { series, branches };
  });
  const [isAdding, setIsAdding] = useState(false);
  // Decides about the add button, the two callbacks of each group and the wording of the empty
  // state. `AddNumberingDialog` is rendered regardless, but only the add button opens it.
  const canManage = canOrgWide('settings.manage');

  // The reload isn't awaited, so the message can appear while the old list still stands.
  const finish = (message: string, tone: 'success' | 'neutral' = 'success') => {
    show(message, { tone });
    void numbering.reload();
  };
  const retire = useRecordAction({
    send: (series: NumberingSeries, { idempotencyKey }) => retireNumbering(api, series, idempotencyKey),
    onDone: () => finish(t('setup.numbering.retiredSnack'), 'neutral'),
    onRefused: numbering.reload,
    // Looks the series up by id in the loaded list, where a retired one stays with `isActive`
    // false. Gives true only for that case, false if the series is still active or not in the
    // list, and undefined as long as nothing is loaded.
    outcome: ({ id }) => numbering.data?.series.some((series) => series.id === id && !series.isActive),
    byWhomever: true,
  });
  const numberAll = useRecordAction({
    // Only the branch id is sent, not the `missing` list that the dialog shows.
    send: ({ branchId }: BranchNumbering, { idempotencyKey }) =>
      addStandardNumbering(api, branchId, idempotencyKey),
    // The count is the length of the answer, so three added series are reported as 3 even if the
    // list on the screen showed more as missing.
    onDone: ({ length: count }, { code }) => finish(t('setup.numbering.standardAdded', { count, code })),
    onRefused: numbering.reload,
  });
  // Before a branch has been asked about, `asked` is empty, yet the dialog's texts are already
  // worked out on each render. The fallbacks keep that from failing, and `missing` can also be
  // null, for an inactive or unlisted branch.
  const { code = '', missing } = numberAll.asked ?? {};

  // A route that names a branch gives that branch's group a `times` of 1 and the others 0; without
  // the parameter each gets 0.
  return (
    <DataScreen
      testID="numbering-screen"
      query={numbering}
      refreshable
      maxWidth="list"
      fab={
        canManage && (
          <Fab
            icon="plus"
            label={t('setup.numbering.add')}
            onPress={() => setIsAdding(true)}
            testID="numbering-add"
          />
        )
      }
    >
      {({ series, branches }) => {
        // Branches without series get a group too, and so do series whose branch isn't listed: two
        // listed branches and one series of a third make three groups. The empty state therefore
        // needs both lists to be empty.
        const groups = groupByBranch(branches, series);
        return (
          <>
            {groups.length === 0 && (
              <EmptyState
                icon="numeric"
                title={t('setup.numbering.emptyTitle')}
                body={t(canManage ? 'setup.numbering.emptyBodyAdmin' : 'setup.numbering.emptyBody')}
              />
            )}
            {groups.map((group) => (
              <ComesIntoSight
                atTop
                key={group.branchId}
                times={group.branchId === route.params?.branchId ? 1 : 0}
              >
                <BranchNumbers
                  group={group}
                  onNumberAll={canManage ? numberAll.ask : undefined}
                  onRetire={canManage ? retire.ask : undefined}
                />
              </ComesIntoSight>
            ))}
            <AddNumberingDialog
              visible={isAdding}
              branches={branches}
              series={series}
              onAdded={() => {
                // The dialog's visibility hangs on `isAdding` alone, so it has to be cleared here
                // as well as on dismissal.
                setIsAdding(false);
                finish(t('setup.numbering.added'));
              }}
              onDismiss={() => setIsAdding(false)}
            />
            <ConfirmDialog
              {...retire.dialog}
              destructive
              title={t('setup.numbering.retireTitle')}
              message={t('setup.numbering.retireBody')}
              confirmLabel={t('setup.numbering.retire')}
            />
            <ConfirmDialog
              {...numberAll.dialog}
              title={t('setup.numbering.standardTitle', { code })}
              message={t('setup.numbering.addsFor', {
                types: missing?.map((type) => DOCUMENT_TYPES[type]).join(', '),
              })}
              confirmLabel={t('setup.numbering.confirmAdd')}
            >
              <InfoNote>{t('setup.numbering.standardNote', { example: firstInvoiceNumber(code) })}</InfoNote>
            </ConfirmDialog>
          </>
        );
      }}
    </DataScreen>
  );
}
