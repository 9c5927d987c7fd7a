/*
 * Shows a note with an icon, a title and a message, and below it a row of small buttons: agree,
 * whatever the caller passes as children, and decline. It keeps no state and starts no recording
 * itself; a press goes straight to the caller's handler, which decides what happens next.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { ButtonsRow } from '@/components/buttons/ButtonsRow';
import { InfoNote } from '@/components/feedback/InfoNote';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';

interface VoiceQuestionProps {
  icon: string;
  title: string;
  message: string;
  /**
   * Shown as given, so the caller translates it; the label for declining is looked up here and is
   * the same for every question.
   */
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
export function VoiceQuestion({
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

const styles = StyleSheet.create({
  question: { gap: spacing.sm },
});
