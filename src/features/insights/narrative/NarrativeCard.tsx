/*
 * Fetches the week's text for the current branch and shows it in a card, with a choice of
 * language, a button to listen and a table of the figures behind it. The language belongs to the
 * card and not to the app; choosing another fetches the text again and silences the voice. Reading
 * aloud has its own state in a hook that numbers its readings, so that one which ends late can't
 * change what the card says about a newer one. While the text loads or after it failed, a skeleton
 * or an error takes its place, but the choice of language stays.
 */
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { ChartDataTable } from '@/charts/ChartDataTable';
import { AppCard } from '@/components/cards/AppCard';
import { DisclosureButton } from '@/components/cards/DisclosureButton';
import { SilentIcon } from '@/components/display/SilentIcon';
import { Text } from '@/components/display/Text';
import { SegmentedField } from '@/components/fields/SegmentedField';
import { ErrorState } from '@/components/states/ErrorState';
import { SkeletonBlock, SkeletonGroup } from '@/components/states/Skeleton';
import { outcomeOf } from '@/data/outcomeOf';
import { useOptionalQuery } from '@/data/useOptionalQuery';
import { canSpeak, speak, stopSpeaking } from '@/devices/readAloud/readAloud';
import { LANGUAGES, type Language } from '@/i18n/languages';
import type { TextKey } from '@/i18n/translate';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { fetchNarrative, USUAL_LANGUAGE, type BusinessNarrative } from './narrative';
import { fallbackNote, figureValue, narrativeLabel, periodText } from './narrativeTexts';

export interface NarrativeCardProps {
  /** How often the user has pulled to refresh: each time the text is asked for again. */
  pulls: number;
  enterIndex?: number;
  testID: string;
}

const LANGUAGE_CHOICES = LANGUAGES.map(({ code: value, label }) => ({ value, label }));

/** The branch's last seven complete days in words, to read or to listen to. */
export function NarrativeCard({ pulls, enterIndex, testID }: NarrativeCardProps) {
  const t = useT();
  const { api, branch } = useAuth();
  // Begins with the usual language even if the app is set to another; the choice lasts as long as
  // the card is mounted.
  const [language, setLanguage] = useState(USUAL_LANGUAGE);
  const { isReading, problem, read, stop, reset } = useReading();
  // The answer keeps the language it was asked in. Listening uses that one and not the current
  // choice, so a text isn't read with the voice of another language. A change of `language` or
  // `pulls` asks again.
  const query = useOptionalQuery(async () => {
    const narrative = await fetchNarrative(api, branch?.branchId ?? '', language);
    return { narrative, language };
  }, [language, pulls]);
  const { status, data, error, reload } = query;
  // The card disappears altogether in these states. Hooks have to stay above this line, since
  // React needs the same ones on each render.
  if (status === 'unavailable' || status === 'idle') return null;

  // Undefined while loading and after an error, which also takes away the listen button: there is
  // nothing to read yet.
  const shown = status === 'ready' ? data : undefined;
  const listen = shown && {
    label: t('insights.narrative.listen'),
    icon: 'volume-high',
    onPress: () => void read(spokenNarrative(shown.narrative), shown.language),
  };
  // Takes the place of the listen button during a reading, so the header holds one action at a
  // time.
  const fallSilent = {
    label: t('insights.narrative.stop'),
    icon: 'stop-circle-outline',
    onPress: () => void stop(),
  };

  return (
    <AppCard
      icon="text-box-outline"
      iconTone="plum"
      title={t('insights.narrative.title')}
      subtitle={shown ? periodText(shown.narrative.facts) : t('insights.narrative.subtitle')}
      headerAction={listen && canSpeak() ? (isReading ? fallSilent : listen) : undefined}
      enterIndex={enterIndex}
      testID={testID}
    >
      <SegmentedField
        hideLabel
        size="sm"
        label={t('insights.narrative.language')}
        options={LANGUAGE_CHOICES}
        value={language}
        onChange={(chosen) => {
          setLanguage(chosen);
          // The voice is still reading the text of the former language, and a problem with that
          // language's voice says nothing about the new one.
          void reset();
        }}
        testID={`${testID}-language`}
      />
      {shown ? (
        <Narrative narrative={shown.narrative} problem={problem && t(problem)} testID={testID} />
      ) : status === 'error' ? (
        <ErrorState
          compact
          title={t('insights.narrative.error')}
          message={error?.message}
          retryVariant="text"
          retryLabel={t('common.actions.retry')}
          onRetry={reload}
        />
      ) : (
        <SkeletonGroup>
          <SkeletonBlock width="40%" height={16} />
          <SkeletonBlock width="80%" height={24} />
          <SkeletonBlock height={72} />
        </SkeletonGroup>
      )}
    </AppCard>
  );
}

/** What is read aloud: the headline, then the text. */
export function spokenNarrative({ headline, paragraphs = [] }: BusinessNarrative): string {
  // Empty parts are dropped before joining, so they leave no stray full stops: "Net sales rose
  // 4%", "A good week." and "" become "Net sales rose 4%. A good week."
  return [headline, ...paragraphs].filter(Boolean).join('. ');
}

/** Reads one text aloud at a time, until it ends, is stopped or its card goes away. */
function useReading() {
  const [isReading, setIsReading] = useState(false);
  const [problem, setProblem] = useState<TextKey | null>(null);
  /** A reading that was stopped ends late; by then the next one may have begun. */
  const latest = useRef(0);

  const stop = async () => {
    // Makes the running reading outdated before the voice is silenced, so that its end isn't taken
    // for a failure and shown as a problem.
    latest.current += 1;
    await outcomeOf(stopSpeaking);
    setIsReading(false);
  };

  const read = async (text: string, language: Language) => {
    // Each reading takes the next number and remembers it. If this one is 1 and the user stops it,
    // `latest` becomes 2; when `speak` then settles, 1 is no longer the latest and the rest is
    // skipped.
    latest.current += 1;
    const number = latest.current;
    setProblem(null);
    setIsReading(true);
    const { failure } = await outcomeOf(() => speak(text, language));
    // From here on the state belongs to a later reading or to none at all, so neither the button
    // nor the message may be touched.
    if (number !== latest.current) return;
    setIsReading(false);
    if (failure) {
      // The missing voice gets a message of its own; every other failure shares the general one.
      const lacksVoice = (failure as { code?: string }).code === 'language_missing';
      setProblem(lacksVoice ? 'insights.narrative.noVoice' : 'insights.narrative.cantSpeak');
    }
  };

  // Runs its cleanup only when the card goes away, as the list of dependencies is empty. The
  // number is raised first, so the reading that is cut off sets no more state.
  useEffect(
    () => () => {
      latest.current += 1;
      void outcomeOf(stopSpeaking);
    },
    [],
  );

  return {
    isReading,
    problem,
    read,
    stop,
    /** Begins anew for another text. */
    reset: () => {
      setProblem(null);
      return stop();
    },
  };
}

interface NarrativeProps {
  narrative: BusinessNarrative;
  /** Why it wasn't read aloud. */
  problem: string | null;
  testID: string;
}

/**
 * Shows the text and, below it, what applies: why no AI wrote it, why it couldn't be read aloud,
 * and the figures, which are folded away at first. Figures may share a key, so their rows add the
 * index to it.
 */
function Narrative({ narrative, problem, testID }: NarrativeProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const [showsFigures, setShowsFigures] = useState(false);
  // The lists may be missing from the answer; the defaults let the code below map them and check
  // their length without asking.
  const { source, headline, paragraphs = [], figures = [] } = narrative;
  const quiet = { color: colors.onSurfaceVariant };
  const note = fallbackNote(narrative);

  return (
    <>
      <View style={styles.label}>
        <SilentIcon icon={source === 'Ai' ? 'robot-outline' : 'text-box-outline'} size={16} {...quiet} />
        <Text variant="labelMedium" style={quiet}>
          {narrativeLabel(narrative)}
        </Text>
      </View>
      <Text role="heading" variant="titleMedium" testID={`${testID}-headline`}>
        {headline}
      </Text>
      {paragraphs.map((paragraph, index) => (
        <Text key={index} variant="bodyMedium">
          {paragraph}
        </Text>
      ))}
      {note && (
        <Text variant="bodyMedium" style={quiet}>
          {note}
        </Text>
      )}
      {problem && (
        <Text variant="bodyMedium" aria-live="polite" style={{ color: colors.error }}>
          {problem}
        </Text>
      )}
      {figures.length > 0 && (
        <View>
          <DisclosureButton
            size="sm"
            title={t(showsFigures ? 'insights.narrative.hideFigures' : 'insights.narrative.showFigures')}
            expanded={showsFigures}
            onPress={() => setShowsFigures(!showsFigures)}
            testID={`${testID}-figures`}
          />
          <ChartDataTable
            visible={showsFigures}
            rows={figures.map((figure, index) => ({
              key: `${figure.key}-${index}`,
              label: figure.label,
              value: figureValue(figure),
            }))}
          />
        </View>
      )}
    </>
  );
}

const styles = StyleSheet.create({
  label: { flexDirection: 'row', alignItems: 'center', gap: spacing.xs },
});
