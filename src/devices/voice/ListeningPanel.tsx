/*
 * Draws a voice input that is under way: a status line with level bars, the words understood so
 * far, and buttons to finish or cancel. All of this is read from `voice` and the panel keeps no
 * state, so its buttons only call `voice.stop` and `voice.cancel`, and the look changes when the
 * phase does. The language button is made by the caller and only placed here.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { ButtonsRow } from '@/components/buttons/ButtonsRow';
import { SilentIcon } from '@/components/display/SilentIcon';
import { Text } from '@/components/display/Text';
import { HIDDEN } from '@/components/motion/hidden';
import type { TextKey } from '@/i18n/translate';
import { useT } from '@/i18n/useLanguage';
import { radius, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import type { VoicePhase } from './createVoiceSession';
import type { VoiceInput } from './useVoiceInput';
import { languageName } from './voiceLanguages';

interface ListeningPanelProps {
  voice: VoiceInput;
  languageButton: ReactNode;
  testID: string;
}

/**
 * A phase without an entry here is shown with the listening text, so a new phase reads as
 * listening until it gets its own line.
 */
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
  // In these two phases there is nothing left to stop, so Done is disabled, while Cancel can still
  // be pressed.
  const hasEnded = phase === 'processing' || phase === 'transcribing';
  // Serves twice: spread into the icon as its `color` prop, and used as a style for the texts.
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

/**
 * The heights are also the keys of the bars, so they must differ; their count sets how many steps
 * the level has.
 */
const HEIGHTS = [6, 9, 12, 15, 18];

/** How loud it is; one bar stays lit, so that silence doesn't look like a dead microphone. */
function LevelBars({ level }: { level: number }) {
  const { colors } = useAppTheme();
  // Takes `level` as a share from 0 to 1: 0.5 gives 2.5, rounded to 3 lit bars, and 0.05 rounds to
  // 0 and is raised to 1. A level above 1 lights all five.
  const lit = Math.max(1, Math.round(level * HEIGHTS.length));
  return (
    <View {...HIDDEN} style={styles.bars}>
      {HEIGHTS.map((height, index) => (
        <View
          key={height}
          style={[
            styles.bar,
            { height, backgroundColor: index < lit ? colors.primary : colors.outlineVariant },
          ]}
        />
      ))}
    </View>
  );
}

/**
 * The row of bars is as high as its tallest bar and aligned at the bottom, so the bars rise from
 * one line.
 */
const styles = StyleSheet.create({
  panel: { gap: spacing.sm, padding: spacing.md, borderRadius: radius.control },
  /** On a phone the language stands below the status. */
  status: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: spacing.sm },
  words: { flexGrow: 1, flexShrink: 1 },
  partial: { fontStyle: 'italic' },
  bars: { flexDirection: 'row', alignItems: 'flex-end', gap: 3, height: Math.max(...HEIGHTS) },
  bar: { width: 4, borderRadius: 2 },
});
