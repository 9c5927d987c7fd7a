/*
 * Takes a prescription from photo to bill lines as a small state machine: start, capturing,
 * reading, then review, with an error stage reachable from both capturing and reading. One hook
 * owns the stage and the rows; the component below draws the view for the current stage and gives
 * the buttons the hook's `read`, together with the reader to use, the server's or the AI
 * provider's. Results leave the sheet separately: the header details as soon as the user takes
 * them, the lines only on confirming.
 */
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Spinner } from '@/components/display/Spinner';
import { Text } from '@/components/display/Text';
import { AppDialog } from '@/components/overlays/AppDialog';
import { useOpening } from '@/components/overlays/useDialogAbout';
import { outcomeOf } from '@/data/outcomeOf';
import { useOptionalQuery } from '@/data/useOptionalQuery';
import { useOcr } from '@/devices/photos/useOcr';
import { fetchPrescriptionSettings } from '@/features/setup/ai/prescriptionSettings';
import { useT } from '@/i18n/useLanguage';
import type { FocusTarget } from '@/platform/accessibility';
import { useAuth } from '@/session/useAuth';
import { spacing } from '@/theme/tokens';

import { prefillFrom, type CardPrefill } from './prescriptionDetails';
import { mayReadByAi, readByAi, readOnServer, type ReadPrescription } from './prescriptionReading';
import { PrescriptionReview } from './PrescriptionReview';
import { PRESCRIPTION_RULES, readyLines, reviewRows } from './prescriptionRow';
import { captureFailure, readFailure } from './prescriptionTexts';
import { NotRead, StartView } from './StartView';
import type { AddedLine } from '../lineReview/orderedQuantity';
import { useReviewRows } from '../lineReview/useReviewRows';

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
  // `opening` is the key of the reader, so a new value remounts it and drops stage, rows, consent
  // and `used` together. The provider query runs outside that key and is not remounted with it.
  const opening = useOpening(sheet.visible);
  return <PrescriptionReader key={opening} aiProvider={useAiProvider(sheet.visible)} {...sheet} />;
}

/** Who may read the photo itself; null unless the branch allows it. */
function useAiProvider(enabled: boolean): string | null {
  const t = useT();
  const { api, branch } = useAuth();
  // Runs only while the sheet is visible and a branch is known; the branch id is the dependency,
  // since the settings belong to one branch.
  const { status, data } = useOptionalQuery(
    async () => branch && fetchPrescriptionSettings(api, branch.branchId),
    [branch?.branchId],
    { enabled: enabled && branch !== null },
  );
  // Settings that are still loading, failed or empty count as not allowed, so the AI way shows up
  // only once a permission has actually arrived.
  if (status !== 'ready' || !data || !mayReadByAi(data)) return null;
  // `||` instead of `??` also replaces an empty provider name, which StartView would otherwise
  // take for "not allowed" and hide the AI section.
  return data.provider || t('prescriptions.read.defaultProvider');
}

/**
 * Draws the current stage inside one dialog. Consent is kept here and not in StartView, because
 * that view is unmounted during capturing and reading: after an error and a new start the tick is
 * still set.
 */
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
  // Derived from the rows on every render, so the count on the confirm button, its disabled state
  // and the lines given to `onAdd` cannot drift apart.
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
          <NotRead {...stage} onPick={() => void read('pick', readOnServer)} onStartAgain={startAgain} />
        );
      case 'review':
        return (
          <PrescriptionReview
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
      // Covers 'capturing' and 'reading', which differ only in their text.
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

  // `onConfirm` is passed in the review stage only, and even there the button stays disabled until
  // at least one row is ready.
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

/** How far a prescription has come on its way from paper to lines. */
type Stage =
  | { phase: 'start' | 'capturing' | 'reading' }
  /** With the code with which the device refused to take a photo for the server. */
  | { phase: 'error'; message: string; captureCode?: string }
  | ({ phase: 'review' } & ReadPrescription);

/** Takes the photo of a prescription, has it read and opens the products that were found. */
function usePrescriptionReading(visible: boolean) {
  const { api, branch } = useAuth();
  const { ocr } = useOcr();
  const [stage, setStage] = useState<Stage>({ phase: 'start' });
  const { rows, setRows, change, choose } = useReviewRows(PRESCRIPTION_RULES);

  // A ref, because `read` keeps the values of the render it was started in: after a long capture
  // its own `visible` would still be true, while the ref tells whether the sheet is open now.
  const isOpen = useRef(false);
  useEffect(() => {
    isOpen.current = visible;
    // Needed for unmounting, when no further effect run would set the ref to false.
    return () => {
      isOpen.current = false;
    };
  }, [visible]);

  const fail = (message: string, captureCode?: string) => setStage({ phase: 'error', message, captureCode });

  // Takes one photo and carries it through to the review. `source` is the name of the `ocr` method
  // to call, and `reader` decides who gets the image; a reader must have the signature of
  // `readOnServer`.
  const read = async (source: 'scan' | 'pick', reader: typeof readOnServer) => {
    if (!ocr || !branch) return;
    setStage({ phase: 'capturing' });
    // A failure comes back as a value next to the result, so it has to be checked before `capture`
    // is used.
    const { result: capture, failure } = await outcomeOf(() => ocr[source]());
    if (failure) {
      const { code } = failure as { code?: string };
      // The code is what lets NotRead offer a chosen photo instead, and that photo goes to the
      // server. After an attempt with the AI reader it is left out, so the offer doesn't appear
      // there.
      fail(captureFailure(code), reader === readOnServer ? code : undefined);
      return;
    }
    // The photo of a sheet that was closed meanwhile must not be sent.
    if (!isOpen.current) return;
    // No failure and no capture means that nothing was taken: back to the start without an error
    // message.
    if (!capture) {
      setStage({ phase: 'start' });
      return;
    }
    const { image } = capture;
    if (!image?.base64) {
      fail(captureFailure('no_image'));
      return;
    }

    setStage({ phase: 'reading' });
    // The rows are built inside the same outcome, so an answer that can't be turned into rows ends
    // in the error stage like a failed request.
    const read = await outcomeOf(async () => {
      const answer = await reader(api, branch.branchId, image);
      return { answer, lines: reviewRows(answer.reading) };
    });
    if (read.failure) {
      fail(readFailure(read.failure));
      return;
    }
    const { answer, lines } = read.result;
    // The rows go in before `choose` below refers to them by key.
    setRows(lines);
    setStage({ phase: 'review', ...answer });
    // Rows that arrive with a product already chosen are opened at once and not awaited. With
    // three lines of which two have a choice, two calls run side by side while the review is
    // already on screen.
    for (const { key, chosen } of lines) if (chosen) void choose(key, chosen);
  };

  // Resetting the stage is enough: this is called from the error view, and rows are set only by a
  // reading that goes on to the review, which has no way back.
  return { stage, rows, read, change, choose, startAgain: () => setStage({ phase: 'start' }) };
}

const styles = StyleSheet.create({
  busy: { alignItems: 'center', gap: spacing.md, paddingVertical: spacing.xxl },
});
