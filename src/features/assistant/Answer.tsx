/*
 * Renders one reply of the assistant: the answer text, a warning if its citations are flagged, a
 * chip for each citation, the sources, and the date with a share button. Pressing a chip hands the
 * citation to the caller through onCite, which decides how to show it. Sharing turns the question
 * and the reply into plain text and passes that to other apps. The chips and the shared text both
 * take their citations from orderedCitations, so they agree in content and order.
 */
import { StyleSheet, View } from 'react-native';

import { AppIconButton } from '@/components/buttons/AppIconButton';
import { ACTION_ICONS } from '@/components/display/icons';
import { SilentIcon } from '@/components/display/SilentIcon';
import { Text } from '@/components/display/Text';
import { InfoNote } from '@/components/feedback/InfoNote';
import { PressableScale } from '@/components/motion/PressableScale';
import { shareWithApps } from '@/devices/sharing/shareWithApps';
import {
  citationFlagged,
  citationLabel,
  orderedCitations,
  type Citation,
} from '@/features/documents/citations';
import { formatBusinessDate } from '@/format/dates';
import type { Translate } from '@/i18n/translate';
import { useT } from '@/i18n/useLanguage';
import { radius, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import type { AssistantReply } from './conversation';

interface AnswerProps {
  /**
   * Needed for the shared message; the question isn't drawn here.
   */
  question: string;
  reply: AssistantReply;
  /**
   * Goes into the test ids, to tell the answers of one conversation apart.
   */
  index: number;
  onCite: (citation: Citation) => void;
}

/** What the assistant has found, with where it comes from. */
export function Answer({ question, reply, index, onCite }: AnswerProps) {
  const t = useT();
  const { colors } = useAppTheme();
  // A reply may come without sources or asOf. Without asOf the date text stays in its row as an
  // empty string, because its flex: 1 is what keeps the share button at the far end.
  const { answer, sources = [], asOf, citationWarning } = reply;
  // Each citation's ref serves as React key and as part of the test id, so it has to be unique
  // within a reply.
  const citations = orderedCitations(answer, reply.citations);
  const quiet = { color: colors.onSurfaceVariant };
  // The message is put together on the press, not on each render.
  const share = () => shareWithApps(sharedAnswer(t, question, reply));

  return (
    <>
      <Text selectable variant="bodyLarge" testID={`assistant-answer-${index}`}>
        {answer}
      </Text>
      {citationFlagged(reply) && (
        <InfoNote
          compact
          tone="warning"
          testID={`assistant-citation-warning-${index}`}
          textTestID={`assistant-citation-warning-${index}-text`}
        >
          {citationWarning ?? ''}
        </InfoNote>
      )}
      {citations.length > 0 && (
        <View style={styles.citations} testID={`assistant-citations-${index}`}>
          {citations.map((citation) => (
            <CitationChip
              key={citation.ref}
              citation={citation}
              onPress={() => onCite(citation)}
              testID={`assistant-citation-${index}-${citation.ref}`}
            />
          ))}
        </View>
      )}
      {sources.length > 0 && (
        <Text variant="bodySmall" style={quiet}>
          {t('ai.assistant.answer.from', { sources: sources.join(' · ') })}
        </Text>
      )}
      <View style={styles.end}>
        <Text variant="bodySmall" style={[styles.date, quiet]}>
          {asOf ? t('ai.assistant.answer.asOf', { date: formatBusinessDate(asOf) }) : ''}
        </Text>
        <AppIconButton
          size="sm"
          icon={ACTION_ICONS.share}
          accessibilityLabel={t('ai.assistant.answer.share')}
          onPress={share}
        />
      </View>
    </>
  );
}

/** A question and its answer as a message for somebody else, with the sources in full. */
function sharedAnswer(t: Translate, question: string, reply: AssistantReply): string {
  // Left unnamed here, missing sources would break the length check below, hence the empty
  // default.
  const { answer, sources = [], citations } = reply;
  // The filter drops the false that stands for missing sources, so no blank gap is left in the
  // message. Question "Q", answer "A" and one citation with ref 1, title "Leave" and heading "Sick
  // days" give three paragraphs: "Q", "A" and "[1] Leave › Sick days". Without a heading the last
  // one is "[1] Leave", as the inner filter drops the separator too.
  return [
    question,
    answer,
    sources.length > 0 && t('ai.assistant.answer.from', { sources: sources.join(' · ') }),
    ...orderedCitations(answer, citations).map(
      ({ ref, documentTitle, headingPath }) =>
        `[${ref}] ${[documentTitle, headingPath].filter(Boolean).join(' › ')}`,
    ),
  ]
    .filter(Boolean)
    .join('\n\n');
}

interface CitationChipProps {
  citation: Citation;
  onPress: () => void;
  testID: string;
}

/**
 * The visible label is cut after two lines, so the aria-label carries the reference, title and
 * heading separately and in full.
 */
function CitationChip({ citation, onPress, testID }: CitationChipProps) {
  const t = useT();
  const { colors } = useAppTheme();
  // Renamed to match the placeholders of the translations. A missing heading selects the text that
  // has no place for one.
  const { ref, documentTitle: title, headingPath: heading } = citation;
  return (
    <PressableScale
      onPress={onPress}
      aria-label={t(heading ? 'ai.assistant.citation.labelWithHeading' : 'ai.assistant.citation.label', {
        ref,
        title,
        heading,
      })}
      accessibilityHint={t('ai.assistant.citation.hint')}
      testID={testID}
      style={[styles.citation, { borderColor: colors.outline }]}
    >
      <SilentIcon icon="file-document-outline" size={18} color={colors.primary} />
      <Text variant="labelLarge" numberOfLines={2} style={[styles.citationText, { color: colors.primary }]}>
        {citationLabel(citation)}
      </Text>
    </PressableScale>
  );
}

/**
 * A chip can be as wide as the row but no wider, and its text shrinks beside the icon, so a long
 * title wraps instead of running over the edge.
 */
const styles = StyleSheet.create({
  citations: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
  citation: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.sm,
    minHeight: 48,
    maxWidth: '100%',
    paddingHorizontal: spacing.md,
    borderWidth: 1,
    borderRadius: radius.sheet,
  },
  citationText: { flexShrink: 1 },
  end: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  date: { flex: 1 },
});
