/*
 * Lists the legal holds and lets the user place a new one or release an existing one. Placing goes
 * through a dialog of free fields whose visibility is kept in local state; releasing goes through
 * a record action that remembers the hold in question and collects a reason. Both dialogs sit
 * outside the data screen, next to the list instead of inside it. The list is never edited
 * locally: after either change it is loaded again, so the cards show what the server returned.
 */
import { useState } from 'react';

import { AppButton } from '@/components/buttons/AppButton';
import { ButtonsRow } from '@/components/buttons/ButtonsRow';
import { AppCard } from '@/components/cards/AppCard';
import { StatusChip } from '@/components/display/StatusChip';
import { Text } from '@/components/display/Text';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { ConfirmDialog } from '@/components/overlays/ConfirmDialog';
import { FieldsDialog } from '@/components/overlays/FieldsDialog';
import { DataScreen } from '@/components/states/DataScreen';
import { useRecordAction } from '@/data/useRecordAction';
import { useScreenData } from '@/data/useScreenData';
import type { TextKey } from '@/i18n/translate';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';
import { useAppTheme } from '@/theme/useAppTheme';

import { fetchHolds, mayRelease, placeHold, releaseHold, type LegalHold } from './legalHold';

/** The legal holds: records that nobody may delete, and why. */
export function PlatformRetentionHoldsScreen() {
  const t = useT();
  const { api } = useAuth();
  const { show } = useSnackbar();
  const holds = useScreenData(() => fetchHolds(api));
  // Opens the dialog for placing a hold. It goes back to false on dismissal or after the server
  // has accepted the hold, not at the moment of confirming.
  const [isPlacing, setIsPlacing] = useState(false);
  // `release.ask` on a card starts this with the whole hold. The second argument of `send` comes
  // from the hook and is passed on to `releaseHold` as it is.
  const release = useRecordAction({
    send: ({ id }: LegalHold, question) => releaseHold(api, id, question),
    // `void` drops the reload's promise, so this callback returns nothing to wait for.
    onDone: () => void holds.reload(),
    onRefused: holds.reload,
    // Tells whether the loaded list already shows this very hold as inactive. It is undefined
    // while there is no data, and false when the hold is still active or is not in the list.
    outcome: ({ id }) => holds.data?.some((hold) => hold.id === id && !hold.isActive),
  });

  return (
    <>
      <DataScreen testID="platform-retention-holds-screen" query={holds} refreshable maxWidth="content">
        {(loaded) => (
          <>
            <ButtonsRow>
              <AppButton
                icon="lock-outline"
                title={t('platform.retention.holds.place')}
                onPress={() => setIsPlacing(true)}
                testID="retention-hold-place"
              />
            </ButtonsRow>
            {loaded.map((hold) => (
              <HoldCard key={hold.id} hold={hold} onRelease={release.ask} />
            ))}
          </>
        )}
      </DataScreen>
      <FieldsDialog
        visible={isPlacing}
        title={t('platform.retention.holds.place')}
        message={t('platform.retention.holds.placeBody')}
        fields={[
          {
            key: 'tableName',
            label: t('platform.retention.holds.table'),
            autoCapitalize: 'none',
            required: true,
          },
          {
            key: 'organizationId',
            label: t('platform.retention.holds.organization'),
            helper: t('platform.retention.holds.organizationHelp'),
            autoCapitalize: 'none',
          },
          { key: 'financialYear', label: t('platform.retention.holds.fy'), keyboardType: 'number-pad' },
          { key: 'reason', label: t('platform.retention.holds.reason'), required: true },
        ]}
        confirmLabel={t('platform.retention.holds.place')}
        onDismiss={() => setIsPlacing(false)}
        onConfirm={async (typed) => {
          // A refusal throws here and skips the lines below, so the dialog stays open and no
          // success message appears. Moving the closing line above this one would hide the dialog
          // before the outcome is known.
          await placeHold(api, typed);
          setIsPlacing(false);
          show(t('platform.retention.holds.placed'), { tone: 'success' });
          // Not awaited: the confirmation ends without waiting for the list to load again.
          void holds.reload();
        }}
        testID="retention-hold-dialog"
      />
      <ConfirmDialog
        {...release.dialog}
        title={t('platform.retention.holds.release')}
        confirmLabel={t('platform.retention.holds.release')}
        reason={{
          label: t('platform.retention.holds.reason'),
          testID: 'retention-release-dialog-reason',
          ...release.reason,
        }}
        confirmTestID="retention-release-dialog-confirm"
        testID="retention-release-dialog"
      />
    </>
  );
}

interface HoldCardProps {
  hold: LegalHold;
  /**
   * Receives the whole hold and not just its id, since that is what the release action takes.
   */
  onRelease: (hold: LegalHold) => void;
}

/**
 * The title is the table's name. When that is null or undefined, the translated retention class
 * takes its place, and a class without a translation is shown by its raw name. The release button
 * appears only where `mayRelease` agrees.
 */
function HoldCard({ hold, onRelease }: HoldCardProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const { id, tableName, retentionClass, organizationId, financialYear, isActive, isSystem } = hold;
  // The scope always has two parts, pharmacy and year, and a missing value means "all" of them: a
  // hold with neither set reads as all pharmacies and all years. `== null` catches undefined as
  // well as null, while a year of 0 would still count as a given year.
  const scope = [
    t(organizationId ? 'platform.retention.holds.onePharmacy' : 'platform.retention.holds.allPharmacies'),
    financialYear == null
      ? t('platform.retention.holds.allYears')
      : t('platform.retention.holds.year', { year: financialYear }),
  ];
  // Being a system hold matters only while the hold is active; an inactive one reads "released"
  // either way. The word becomes the last part of a translation key, so a further status needs a
  // text of its own.
  const status = isActive ? (isSystem ? 'system' : 'active') : 'released';
  return (
    <AppCard
      title={
        tableName ??
        t(`platform.retention.class.${retentionClass}` as TextKey, { defaultValue: retentionClass ?? '' })
      }
      subtitle={scope.join(' · ')}
      right={
        <StatusChip
          size="sm"
          tone={isActive ? 'warning' : 'neutral'}
          variant={isActive ? 'soft' : 'outline'}
          label={t(`platform.retention.holds.${status}`)}
        />
      }
      actions={
        mayRelease(hold) && (
          <AppButton
            variant="secondary"
            title={t('platform.retention.holds.release')}
            onPress={() => onRelease(hold)}
            testID={`retention-hold-release-${id}`}
          />
        )
      }
      testID={`retention-hold-${id}`}
    >
      <Text variant="bodyMedium">{hold.reason}</Text>
      {hold.releaseReason && (
        <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
          {t('platform.retention.holds.releasedBecause', { reason: hold.releaseReason })}
        </Text>
      )}
    </AppCard>
  );
}
