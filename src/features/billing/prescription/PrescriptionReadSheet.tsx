import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { Spinner } from '@/components/display/Spinner';
import { Text } from '@/components/display/Text';
import { InfoNote } from '@/components/feedback/InfoNote';
import { AppDialog } from '@/components/overlays/AppDialog';
import { useOpening } from '@/components/overlays/useOpening';
import { useOptionalQuery } from '@/data/useOptionalQuery';
import { useOcr } from '@/devices/photos/useOcr';
import { fetchPrescriptionSettings } from '@/features/setup/ai/prescriptionSettings';
import { useT } from '@/i18n/useLanguage';
import type { FocusTarget } from '@/platform/accessibility';
import { useAuth } from '@/session/useAuth';
import { spacing } from '@/theme/tokens';

import { prefillFrom, type CardPrefill } from './prescriptionDetails';
import { readByAi, readOnServer } from './prescriptionReading';
import { readyLines } from './prescriptionRow';
import { Review } from './Review';
import { StartView } from './StartView';
import { usePrescriptionReading } from './usePrescriptionReading';
import type { AddedLine } from '../lineReview/lineDraft';

interface PrescriptionReadSheetProps {
  visible: boolean;
  onDismiss: () => void;
  /** Takes the doctor, registration number and patient that were read; the sheet stays open. */
  onPrefill: (prefill: CardPrefill) => void;
  onAdd: (lines: AddedLine[]) => void;
  /** The user is a pharmacist and may confirm scheduled medicines. */
  canConfirmScheduled: boolean;
  /** What opened the sheet. */
  returnFocusRef?: FocusTarget;
}

/** Turns the photo of a printed prescription into lines for the bill. Every opening starts afresh. */
export function PrescriptionReadSheet(sheet: PrescriptionReadSheetProps) {
  const opening = useOpening(sheet.visible);
  return <PrescriptionReader key={opening} aiProvider={useAiProvider(sheet.visible)} {...sheet} />;
}

/** Who may read the photo itself; null unless the branch allows it. */
function useAiProvider(enabled: boolean): string | null {
  const t = useT();
  const { api, branch } = useAuth();
  const { status, data } = useOptionalQuery(
    async () => branch && fetchPrescriptionSettings(api, branch.branchId),
    [branch?.branchId],
    { enabled: enabled && branch !== null },
  );
  const isAllowed = data?.imageAiEnabled && data.providerConfigured && data.providerReadsImages;
  return status === 'ready' && isAllowed ? data.provider || t('prescriptions.read.defaultProvider') : null;
}

function PrescriptionReader({
  visible,
  aiProvider,
  onDismiss,
  onPrefill,
  onAdd,
  canConfirmScheduled,
  returnFocusRef,
}: PrescriptionReadSheetProps & { aiProvider: string | null }) {
  const t = useT();
  const { scanner } = useOcr();
  const { stage, rows, read, change, choose, startAgain } = usePrescriptionReading(visible);
  const [used, setUsed] = useState(false);
  const [hasConsent, setHasConsent] = useState(false);
  const lines = readyLines(rows, { canConfirmScheduled });
  const isReview = stage.phase === 'review';

  function content() {
    switch (stage.phase) {
      case 'start':
        return (
          <StartView
            onScan={() => void read('scan', readOnServer)}
            onPick={() => void read('pick', readOnServer)}
            aiProvider={aiProvider}
            hasConsent={hasConsent}
            onConsent={setHasConsent}
            onSendToAi={() => void read(scanner ? 'scan' : 'pick', readByAi)}
          />
        );
      case 'error':
        return (
          <>
            <InfoNote tone="error" accessibilityLiveRegion="polite" testID="rx-read-error">
              {stage.message}
            </InfoNote>
            {stage.offersPhoto && (
              <AppButton
                variant="tonal"
                icon="image-outline"
                title={t('prescriptions.read.choosePhoto')}
                onPress={() => void read('pick', readOnServer)}
                testID="rx-read-pick-instead"
              />
            )}
            <AppButton
              variant="text"
              title={t('prescriptions.read.startAgain')}
              onPress={startAgain}
              testID="rx-read-back"
            />
          </>
        );
      case 'review':
        return (
          <Review
            reading={stage.reading}
            read={stage.read}
            rows={rows}
            used={used}
            canConfirmScheduled={canConfirmScheduled}
            onUse={() => {
              setUsed(true);
              onPrefill(prefillFrom(stage.reading));
            }}
            onChoose={({ key }, candidate) => void choose(key, candidate)}
            onChange={(key, patch) => change(key, (row) => ({ ...row, ...patch }))}
          />
        );
      default:
        return (
          <View aria-live="polite" style={styles.busy} testID="rx-read-busy">
            <Spinner />
            <Text variant="bodyLarge">
              {t(stage.phase === 'reading' ? 'prescriptions.read.finding' : 'prescriptions.read.waiting')}
            </Text>
          </View>
        );
    }
  }

  return (
    <AppDialog
      presentation="sheet"
      visible={visible}
      title={t('prescriptions.read.title')}
      cancelLabel={t(isReview ? 'prescriptions.read.cancel' : 'prescriptions.read.close')}
      onDismiss={onDismiss}
      cancelTestID="rx-read-cancel"
      confirmLabel={
        lines.length > 0
          ? t('prescriptions.read.addLines', { count: lines.length })
          : t('prescriptions.read.addToBill')
      }
      confirmDisabled={lines.length === 0}
      onConfirm={isReview ? () => onAdd(lines) : undefined}
      confirmTestID="rx-read-add"
      returnFocusRef={returnFocusRef}
      testID="rx-read"
    >
      {content()}
    </AppDialog>
  );
}

const styles = StyleSheet.create({
  busy: { alignItems: 'center', gap: spacing.md, paddingVertical: spacing.xxl },
});
