/*
 * Offers other readings of what was said as buttons, beside one that closes the row. It keeps no
 * state: a press hands the transcript to `onPick`, and hiding the row is up to the owner.
 */
import { StyleSheet, View } from 'react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { AppIconButton } from '@/components/buttons/AppIconButton';
import { ButtonsRow } from '@/components/buttons/ButtonsRow';
import { Text } from '@/components/display/Text';
import { useT } from '@/i18n/useLanguage';
import { maxFontScale, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import type { VoiceAlternative } from './createVoiceSession';

interface OtherWordingsProps {
  /** Everything that was understood, the one in use first. */
  results: readonly VoiceAlternative[];
  /**
   * Without it the wordings are still shown, but pressing one does nothing.
   */
  onPick?: (transcript: string) => void;
  onClose: () => void;
  testID: string;
}

const MOST_OFFERED = 3;

/** Offers what else may have been said. */
export function OtherWordings({ results, onPick, onClose, testID }: OtherWordingsProps) {
  const t = useT();
  const { colors } = useAppTheme();
  // Skips the wording in use and takes the next three at most: of five results, those at 1, 2 and
  // 3 are offered. With one result or none, nothing is drawn.
  const others = results.slice(1, 1 + MOST_OFFERED);
  if (others.length === 0) return null;

  // The transcript is the key of its button, so the offered wordings must differ from each other.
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

const styles = StyleSheet.create({
  wordings: { gap: spacing.xs },
});
