import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { ButtonsRow } from '@/components/buttons/ButtonsRow';
import { SilentIcon } from '@/components/display/SilentIcon';
import { Text } from '@/components/display/Text';
import type { TextKey } from '@/i18n/translate';
import { useT } from '@/i18n/useLanguage';
import { radius, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import type { VoicePhase } from './createVoiceSession';
import { LevelBars } from './LevelBars';
import type { VoiceInput } from './useVoiceInput';
import { languageName } from './voiceLanguages';

interface ListeningPanelProps {
  voice: VoiceInput;
  languageButton: ReactNode;
  testID: string;
}

const STATUS: Partial<Record<VoicePhase, TextKey>> = {
  starting: 'common.voice.starting',
  processing: 'common.voice.working',
  transcribing: 'common.voice.transcribing',
};

/** Shows that somebody is being heard, and what has been understood so far. */
export function ListeningPanel({ voice, languageButton, testID }: ListeningPanelProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const { phase, level, partial, language } = voice;
  const hasEnded = phase === 'processing' || phase === 'transcribing';
  const color = { color: colors.onPrimaryContainer };

  return (
    <View style={[styles.panel, { backgroundColor: colors.primaryContainer }]} testID={`${testID}-listening`}>
      <View style={styles.status}>
        <SilentIcon icon="microphone" size={20} {...color} />
        <LevelBars level={level} />
        <Text
          variant="labelLarge"
          aria-live="polite"
          style={[styles.words, color]}
          testID={`${testID}-status`}
        >
          {t(STATUS[phase] ?? 'common.voice.listening', { name: languageName(language, t) })}
        </Text>
        {languageButton}
      </View>
      {partial !== '' && (
        <Text variant="bodyLarge" style={[styles.partial, color]} testID={`${testID}-partial`}>
          {partial}
        </Text>
      )}
      <ButtonsRow>
        <AppButton
          size="sm"
          icon="check"
          title={t('common.actions.done')}
          disabled={hasEnded}
          onPress={voice.stop}
          testID={`${testID}-done`}
        />
        <AppButton
          size="sm"
          variant="text"
          title={t('common.actions.cancel')}
          onPress={voice.cancel}
          testID={`${testID}-cancel`}
        />
      </ButtonsRow>
    </View>
  );
}

const styles = StyleSheet.create({
  panel: { gap: spacing.sm, padding: spacing.md, borderRadius: radius.control },
  /** On a phone the language stands below the status. */
  status: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: spacing.sm },
  words: { flexGrow: 1, flexShrink: 1 },
  partial: { fontStyle: 'italic' },
});
