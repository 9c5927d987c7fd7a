/*
 * Chooses what to draw for a voice input by `voice.phase`: nothing while idle, a question where
 * consent is needed, ListeningPanel while it is under way, and other wordings or a failure at the
 * end. No state is kept here: the buttons call methods of `voice` or callbacks of the caller, and
 * the next view comes with the next phase. The language button is built once, before the choice,
 * and handed to the views that have a place for it.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { AppIconButton } from '@/components/buttons/AppIconButton';
import { ButtonsRow } from '@/components/buttons/ButtonsRow';
import { Text } from '@/components/display/Text';
import { InfoNote } from '@/components/feedback/InfoNote';
import { useT } from '@/i18n/useLanguage';
import { openAppSettings } from '@/platform/openLink';
import { maxFontScale, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import type { VoiceAlternative } from './createVoiceSession';
import { ListeningPanel } from './ListeningPanel';
import type { VoiceInput } from './useVoiceInput';
import { languageName } from './voiceLanguages';

interface VoicePanelProps {
  voice: VoiceInput;
  /**
   * Gets the transcript of the wording that was pressed; it is up to the caller to put it to use.
   */
  onPickAlternative?: (transcript: string) => void;
  /** Adds a button that names the language. */
  onChangeLanguage?: () => void;
  /**
   * Used by the failure and the other wordings only. The questions and ListeningPanel call
   * `voice.cancel`, whatever is given here.
   */
  onClose?: () => void;
  /** Offer what else may have been said. */
  showAlternatives?: boolean;
  /**
   * Stands in front of the test IDs of the views: the default gives voice-permission, voice-error
   * and voice-listening.
   */
  testID?: string;
}

/** What a voice input is doing, and what the user can do next. */
export function VoicePanel({
  voice,
  onPickAlternative,
  onChangeLanguage,
  onClose: ownClose,
  showAlternatives = true,
  testID = 'voice',
}: VoicePanelProps) {
  const t = useT();
  // Without a handler from the caller, closing cancels the voice input.
  const onClose = ownClose ?? voice.cancel;
  const name = languageName(voice.language, t);
  // Stays undefined without `onChangeLanguage`. React draws that as nothing, so the views can
  // place it without a check.
  const languageButton = onChangeLanguage && (
    <AppButton
      size="sm"
      variant="text"
      icon="translate"
      title={name}
      accessibilityLabel={t('common.voice.languageChange', { name })}
      onPress={onChangeLanguage}
      testID={`${testID}-language`}
    />
  );

  // Phases without a case, such as 'starting', 'processing' and 'transcribing', end in the default
  // and share ListeningPanel, which tells them apart by its status text. A new phase would land
  // there as well.
  switch (voice.phase) {
    case 'idle':
      return null;
    // This question gets no language button, as its text doesn't depend on the language.
    case 'permission':
      return (
        <VoiceQuestion
          icon="microphone-outline"
          title={t('voice.mic.title')}
          message={t('voice.mic.message')}
          agreeLabel={t('common.voice.allowMic')}
          onAgree={voice.allow}
          onDecline={voice.cancel}
          agreeTestID={`${testID}-allow`}
          declineTestID={`${testID}-not-now`}
          testID={`${testID}-permission`}
        />
      );
    // The notice names the language, so the button to change it stands between the answers, and
    // the user can switch before agreeing.
    case 'online':
      return (
        <VoiceQuestion
          icon="server-outline"
          title={t('common.voice.onServerTitle')}
          message={t('common.voice.onlineNotice', { name })}
          agreeLabel={t('common.actions.continue')}
          onAgree={voice.acceptOnline}
          onDecline={voice.cancel}
          agreeTestID={`${testID}-online-continue`}
          declineTestID={`${testID}-online-not-now`}
          testID={`${testID}-online-notice`}
        >
          {languageButton}
        </VoiceQuestion>
      );
    case 'error':
      return <VoiceFailure voice={voice} languageButton={languageButton} onClose={onClose} testID={testID} />;
    // Draws nothing if the caller turned the alternatives off, or if there is no result besides
    // the one in use.
    case 'done':
      return showAlternatives ? (
        <OtherWordings results={voice.results} onPick={onPickAlternative} onClose={onClose} testID={testID} />
      ) : null;
    default:
      return <ListeningPanel voice={voice} languageButton={languageButton} testID={testID} />;
  }
}

interface OtherWordingsProps {
  /** Everything that was understood, the one in use first. */
  results: readonly VoiceAlternative[];
  onPick?: (transcript: string) => void;
  onClose: () => void;
  testID: string;
}

const MOST_OFFERED = 3;

/** Offers what else may have been said. */
function OtherWordings({ results, onPick, onClose, testID }: OtherWordingsProps) {
  const t = useT();
  const { colors } = useAppTheme();
  // Index 0 is already in use, so the slice starts at 1 and ends before 4: from a, b, c, d, e it
  // offers b, c and d. From a alone the slice is empty.
  const others = results.slice(1, 1 + MOST_OFFERED);
  if (others.length === 0) return null;

  // The numbers in the test IDs start at 1, so alternative-1 is also the wording at index 1 of
  // `results`.
  return (
    <View style={styles.wordings} testID={`${testID}-alternatives`}>
      <Text
        variant="labelLarge"
        maxFontSizeMultiplier={maxFontScale.chip}
        style={{ color: colors.onSurfaceVariant }}
      >
        {t('common.voice.notWhatYouSaid')}
      </Text>
      <ButtonsRow>
        {others.map(({ transcript }, index) => (
          <AppButton
            key={transcript}
            size="sm"
            variant="secondary"
            title={transcript}
            onPress={() => onPick?.(transcript)}
            testID={`${testID}-alternative-${index + 1}`}
          />
        ))}
        <AppIconButton
          icon="close"
          size="sm"
          accessibilityLabel={t('common.voice.hideSuggestions')}
          onPress={onClose}
        />
      </ButtonsRow>
    </View>
  );
}

/**
 * The caller words the question and the agreeing answer; the declining one always reads "not now".
 * Both answers only call back, so the question stays until the phase changes.
 */
interface VoiceQuestionProps {
  icon: string;
  title: string;
  message: string;
  agreeLabel: string;
  onAgree: () => void;
  onDecline: () => void;
  agreeTestID: string;
  declineTestID: string;
  testID: string;
  /** Stands between the two answers. */
  children?: ReactNode;
}

/** What the user must agree to before anything is recorded. */
function VoiceQuestion({
  icon,
  title,
  message,
  agreeLabel,
  onAgree,
  onDecline,
  agreeTestID,
  declineTestID,
  testID,
  children,
}: VoiceQuestionProps) {
  const t = useT();
  return (
    <View style={styles.question} testID={testID}>
      <InfoNote icon={icon} title={title}>
        {message}
      </InfoNote>
      <ButtonsRow>
        <AppButton size="sm" variant="tonal" title={agreeLabel} onPress={onAgree} testID={agreeTestID} />
        {children}
        <AppButton
          size="sm"
          variant="text"
          title={t('common.actions.notNow')}
          onPress={onDecline}
          testID={declineTestID}
        />
      </ButtonsRow>
    </View>
  );
}

/**
 * `languageButton` may be undefined, and `onClose` is the handler already settled by VoicePanel,
 * so it is always there to call.
 */
interface VoiceFailureProps {
  voice: VoiceInput;
  languageButton: ReactNode;
  onClose: () => void;
  testID: string;
}

/** Says why nothing was understood, and offers what may help. */
function VoiceFailure({ voice, languageButton, onClose, testID }: VoiceFailureProps) {
  const t = useT();
  // Needs both the error and a platform that can open its settings; with 'blocked' alone this is
  // falsy and the user can only try again.
  const needsSettings = voice.error === 'blocked' && openAppSettings;
  // For an error other than 'blocked' and 'unavailable' this is true, and the retry starts
  // listening anew through `voice.listen`.
  const canTryAgain = voice.error !== 'unavailable' && !needsSettings;

  return (
    <View style={styles.failure} testID={`${testID}-error`}>
      <InfoNote
        tone="error"
        icon="microphone-off"
        accessibilityLiveRegion="polite"
        textTestID={`${testID}-message`}
      >
        {voice.message ?? ''}
      </InfoNote>
      <ButtonsRow>
        {needsSettings && (
          <AppButton
            size="sm"
            variant="tonal"
            icon="cog-outline"
            title={t('common.voice.openSettings')}
            onPress={voice.openSettings}
            testID={`${testID}-settings`}
          />
        )}
        {canTryAgain && (
          <AppButton
            size="sm"
            variant="tonal"
            icon="microphone"
            title={t('common.actions.tryAgain')}
            onPress={() => voice.listen()}
            testID={`${testID}-retry`}
          />
        )}
        {languageButton}
        <AppButton
          size="sm"
          variant="text"
          title={t('common.actions.close')}
          onPress={onClose}
          testID={`${testID}-close`}
        />
      </ButtonsRow>
    </View>
  );
}

const styles = StyleSheet.create({
  wordings: { gap: spacing.xs },
  question: { gap: spacing.sm },
  failure: { gap: spacing.sm },
});
