/*
 * Shows the message of a failed voice input with the buttons that may get past it. `voice.error`
 * decides between opening the settings, trying again and neither, while Close is there in each
 * case. Retrying and the settings go through `voice`, but closing goes through the caller's
 * `onClose`.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { ButtonsRow } from '@/components/buttons/ButtonsRow';
import { InfoNote } from '@/components/feedback/InfoNote';
import { useT } from '@/i18n/useLanguage';
import { openAppSettings } from '@/platform/openLink';
import { spacing } from '@/theme/tokens';

import type { VoiceInput } from './useVoiceInput';

interface VoiceFailureProps {
  voice: VoiceInput;
  languageButton: ReactNode;
  onClose: () => void;
  testID: string;
}

/** Says why nothing was understood, and offers what may help. */
export function VoiceFailure({ voice, languageButton, onClose, testID }: VoiceFailureProps) {
  const t = useT();
  // openAppSettings is tested here, not called. Where the platform has none, 'blocked' gets the
  // retry button instead of one that leads nowhere.
  const needsSettings = voice.error === 'blocked' && openAppSettings;
  // Settings and retry therefore never stand side by side, and 'unavailable' gets neither, which
  // leaves the language button, if there is one, and Close.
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
  failure: { gap: spacing.sm },
});
