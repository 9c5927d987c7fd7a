/*
 * Takes an order by voice in a sheet and lets the user review it line by line before it goes to
 * the bill. The outer component mounts a fresh inner one for each opening, and the inner one
 * starts the microphone when it becomes visible. A voice result goes through take, which parses
 * the first transcript into rows and starts a product search for each row that needs one. Each
 * search then writes its outcome to its own row by key, in whatever order the searches finish.
 * Confirming hands over the ready lines, which are worked out from the rows on every render.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { formMessage } from '@/api/formErrors';
import { AppButton } from '@/components/buttons/AppButton';
import { ButtonsRow } from '@/components/buttons/ButtonsRow';
import { Text } from '@/components/display/Text';
import { InfoNote } from '@/components/feedback/InfoNote';
import { AppDialog } from '@/components/overlays/AppDialog';
import { useOpening } from '@/components/overlays/useDialogAbout';
import { LanguagePicker } from '@/devices/voice/LanguagePicker';
import { MicButton } from '@/devices/voice/MicButton';
import { useVoiceControls, useVoiceInput } from '@/devices/voice/useVoiceInput';
import { VoicePanel } from '@/devices/voice/VoicePanel';
import { confidentPick } from '@/features/catalog/products/confidentPick';
import { useT } from '@/i18n/useLanguage';
import type { FocusTarget } from '@/platform/accessibility';
import { useAuth } from '@/session/useAuth';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { parseOrder } from './parseOrder';
import { ReviewRow } from './ReviewRow';
import { findCandidates, newRow, readyLines, VOICE_ORDER_RULES, type VoiceOrderRow } from './voiceOrderRow';
import type { AddedLine } from '../lineReview/orderedQuantity';
import { useReviewRows } from '../lineReview/useReviewRows';

interface VoiceOrderSheetProps {
  visible: boolean;
  onDismiss: () => void;
  /**
   * Gets what readyLines makes of the rows; the confirm button is disabled while that is empty.
   */
  onAdd: (lines: AddedLine[]) => void;
  /** The user is a pharmacist and may confirm scheduled medicines. */
  canConfirmScheduled: boolean;
  /** What opened the sheet. */
  returnFocusRef?: FocusTarget;
}

/**
 * Counts only the buttons beside the text in use: of five different transcripts, one is in use and
 * the other four are offered.
 */
const MOST_ALTERNATIVES = 4;

/** Takes a whole order by voice. Every opening starts empty and listening. */
export function VoiceOrderSheet(sheet: VoiceOrderSheetProps) {
  const opening = useOpening(sheet.visible);
  // A changed key makes React throw away the old component with its transcripts, rows and heard
  // text, so nothing has to be reset by hand.
  return <VoiceOrder key={opening} {...sheet} />;
}

function VoiceOrder({
  visible,
  onDismiss,
  onAdd,
  canConfirmScheduled,
  returnFocusRef,
}: VoiceOrderSheetProps) {
  const t = useT();
  const { colors } = useAppTheme();
  // Keeps every transcript of the latest result, including the one in use. Choosing another leaves
  // this list alone, so the user can go back to the first, and each button keeps the test ID of
  // its place in the list.
  const [alternatives, setAlternatives] = useState<string[]>([]);
  const { heard, rows, change, choose, take } = useVoiceOrder();
  const voice = useVoiceInput({
    context: 'order',
    onResult: (results) => {
      const transcripts = results.map(({ transcript }) => transcript);
      setAlternatives(transcripts);
      // A result without transcripts is taken as an empty text. That makes heard '' instead of
      // null, so the note that nothing was understood appears.
      take(transcripts[0] ?? '');
    },
  });
  const { isListening, mic, panel, picker } = useVoiceControls(voice);
  // The text in use is removed before the cut; the other way round, it could use up one of the
  // places.
  const others = alternatives.filter((text) => text !== heard).slice(0, MOST_ALTERNATIVES);
  const ready = readyLines(rows);

  // Effect events see the voice object of the latest render without being dependencies. With voice
  // as a dependency, the effect below could cancel and restart listening whenever that object
  // changed.
  const listen = useEffectEvent(() => voice.listen());
  const cancel = useEffectEvent(() => voice.cancel());
  useEffect(() => {
    if (!visible) return;
    listen();
    // Runs when the sheet is hidden and also when it unmounts, so listening doesn't outlive the
    // sheet.
    return () => cancel();
  }, [visible]);

  function hint(): string {
    if (isListening) return t('voice.sheet.hintListening');
    // Null means that nothing has been taken yet in this opening; an empty text already counts as
    // heard.
    return t(heard === null ? 'voice.sheet.hintIdle' : 'voice.sheet.hintHeard');
  }

  return (
    <>
      <AppDialog
        presentation="sheet"
        visible={visible}
        title={t('voice.sheet.title')}
        onDismiss={onDismiss}
        cancelTestID="voice-order-cancel"
        confirmLabel={
          ready.length > 0 ? t('voice.sheet.addLines', { count: ready.length }) : t('voice.sheet.addToBill')
        }
        confirmDisabled={ready.length === 0}
        onConfirm={() => onAdd(ready)}
        confirmTestID="voice-order-add"
        returnFocusRef={returnFocusRef}
        testID="voice-order"
      >
        <View style={styles.listening}>
          <MicButton
            {...mic}
            accessibilityLabel={t(isListening ? 'voice.sheet.stopListening' : 'voice.sheet.speakAgain')}
            testID="voice-order-mic"
          />
          <Text variant="bodyMedium" style={[styles.hint, { color: colors.onSurfaceVariant }]}>
            {hint()}
          </Text>
        </View>
        <VoicePanel {...panel} showAlternatives={false} testID="voice-order-voice" />
        {heard !== null && (
          <View>
            <Text variant="labelLarge" style={{ color: colors.onSurfaceVariant }}>
              {t('voice.sheet.heard')}
            </Text>
            <Text variant="bodyLarge" testID="voice-order-heard">{`“${heard}”`}</Text>
          </View>
        )}
        {others.length > 0 && (
          <ButtonsRow>
            {others.map((text) => (
              <AppButton
                key={text}
                size="sm"
                variant="secondary"
                title={text}
                accessibilityHint={t('voice.sheet.useInstead')}
                onPress={() => take(text)}
                testID={`voice-order-alternative-${alternatives.indexOf(text)}`}
              />
            ))}
          </ButtonsRow>
        )}
        {heard !== null && rows.length === 0 && (
          <InfoNote tone="warning" testID="voice-order-nothing">
            {t('voice.sheet.nothingHeard')}
          </InfoNote>
        )}
        {rows.map((row, index) => (
          <ReviewRow
            key={row.key}
            row={row}
            index={index}
            canConfirmScheduled={canConfirmScheduled}
            onChoose={(candidate) => void choose(row.key, candidate)}
            onChange={(patch) => change(row.key, (latest) => ({ ...latest, ...patch }))}
          />
        ))}
      </AppDialog>
      <LanguagePicker {...picker} />
    </>
  );
}

/** Turns what was said into lines, and finds their products. */
function useVoiceOrder() {
  const t = useT();
  const { api } = useAuth();
  const [heard, setHeard] = useState<string | null>(null);
  const { rows, setRows, change, choose } = useReviewRows(VOICE_ORDER_RULES);

  // Searches for one row and catches its own failure, so an error marks this row while the
  // searches of the others go on.
  const find = async ({ key, line: said }: VoiceOrderRow) => {
    try {
      const { line, candidates } = await findCandidates(api, said);
      if (candidates.length === 0) {
        const reason = t('voice.sheet.noMatch', { term: line.term });
        // Only the status and the reason change here, so the row keeps the line that was parsed,
        // whereas a hit below replaces it with the line that the search returned.
        change(key, (row) => ({ ...row, status: 'unmatched', reason }));
        return;
      }
      const pick = confidentPick(line.term, candidates);
      // The candidates are stored even when one product is picked. Without a clear pick the row
      // becomes ambiguous and waits for the user to choose.
      change(key, (row) => ({ ...row, line, candidates, status: pick ? 'matched' : 'ambiguous' }));
      // Comes after the change above, so the row already holds its line and candidates when the
      // product is chosen.
      if (pick) void choose(key, pick);
    } catch (error) {
      const reason = t('voice.sheet.searchFailed', { error: formMessage(error as Error) });
      change(key, (row) => ({ ...row, status: 'error', reason }));
    }
  };

  /** The new lines take the place of all that were there. */
  const take = (transcript: string) => {
    const order = parseOrder(transcript).map(newRow);
    setHeard(transcript);
    // The rows must be set before the searches start, because find reports back to them by key.
    setRows(order);
    // The searches run side by side and aren't awaited; rows that newRow gave another status are
    // left as they are.
    for (const row of order) if (row.status === 'searching') void find(row);
  };

  return { heard, rows, change, choose, take };
}

const styles = StyleSheet.create({
  listening: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  hint: { flex: 1 },
});
