/*
 * Runs the assistant's screen for the selected branch. It first asks the server whether the
 * assistant is enabled; if so, the user sees a welcome with suggestions or the exchanges so far,
 * with the composer as footer, and otherwise a notice with a document search. One conversation
 * object feeds the suggestions, the exchanges, the follow-ups and the composer, so a question
 * takes the same path wherever it starts. Citations and search results open in one shared passage
 * sheet, from which the user can go on to the document.
 */
import { StyleSheet, View } from 'react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { AppCard } from '@/components/cards/AppCard';
import { QuickActionTile } from '@/components/cards/QuickActionTile';
import { IconBadge } from '@/components/display/IconBadge';
import { Text } from '@/components/display/Text';
import { InlineBanner } from '@/components/feedback/InlineBanner';
import { ResponsiveGrid } from '@/components/layout/ResponsiveGrid';
import { ListHeaderFrame } from '@/components/lists/ListHeaderFrame';
import { SectionHeader } from '@/components/lists/SectionHeader';
import { FadeInView } from '@/components/motion/FadeInView';
import { useDialogAbout } from '@/components/overlays/useDialogAbout';
import { NoBranchScreen } from '@/components/session/NoBranchScreen';
import { DataScreen } from '@/components/states/DataScreen';
import { EmptyState } from '@/components/states/EmptyState';
import { SkeletonBlock, SkeletonGroup, SkeletonTiles } from '@/components/states/Skeleton';
import { useScreenData } from '@/data/useScreenData';
import type { Citation } from '@/features/documents/citations';
import { canSearchDocuments } from '@/features/documents/document';
import { PassageSheet } from '@/features/documents/PassageSheet';
import { useT } from '@/i18n/useLanguage';
import type { ScreenProps } from '@/navigation/routes';
import { useAuth } from '@/session/useAuth';
import { layout, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { Composer } from './Composer';
import { fetchIsEnabled, followUpsFor, SUGGESTIONS, type Exchange } from './conversation';
import { DocumentSearch, type DocumentSearchProps } from './DocumentSearch';
import { QuestionAndAnswer } from './QuestionAndAnswer';
import { useConversation } from './useConversation';

/** Answers questions about the selected branch in plain words, with their sources. */
export function AssistantScreen({ navigation }: ScreenProps<'Assistant'>) {
  const t = useT();
  const { api, branch } = useAuth();
  // Three outcomes count below: no data yet, true, and false. DataScreen gets the whole query, so
  // it can deal with loading and failure before its children are called with the value.
  const availability = useScreenData(() => fetchIsEnabled(api));
  // Held here rather than in the composer, because the exchanges and the footer are separate parts
  // of DataScreen and have to see the same draft and busy state.
  const conversation = useConversation();
  const { exchanges, isBusy } = conversation;
  // The passage being read. Both a citation in an answer and a result of the document search are
  // opened through this, and Partial allows for items that lack some of a citation's fields.
  const reading = useDialogAbout<Partial<Citation>>();

  // This return has to stay below the hooks: a branch can be chosen or lost while the screen is
  // mounted, and React needs the same hooks in the same order on each render. Past this point
  // branch is set, so branch.name can be read without a check.
  if (!branch) {
    return (
      <NoBranchScreen
        title={t('ai.assistant.noBranch.title')}
        body={t('ai.assistant.noBranch.bodyChoose')}
        noAccess={t('ai.assistant.noBranch.bodyNone')}
        actionLabel={t('ai.assistant.noBranch.choose')}
        testID="assistant-screen"
        actionTestID="assistant-empty-action"
      />
    );
  }

  const openDocument = () => {
    // Without an item, or with one that has no documentId, id becomes '' so that the route still
    // gets a string. A missing chunkId is passed on as undefined.
    const { documentId: id = '', chunkId } = reading.item ?? {};
    // The sheet belongs to this screen, which can stay mounted beneath the document. Unless it's
    // dismissed here, it would still be open when the user comes back.
    reading.dialog.onDismiss();
    navigation.navigate('DocumentDetail', { id, chunkId });
  };
  // While the query is loading data is undefined, and the comparison gives false. The disclaimer
  // and the composer therefore appear once the server has said yes, not before.
  const isEnabled = availability.data === true;

  // The button for a new conversation is disabled while a question is under way. Follow-ups hang
  // under the last exchange alone: with three exchanges that is index 2. PassageSheet stands
  // beside DataScreen, because the enabled and the disabled content both open it.
  return (
    <>
      <DataScreen
        testID="assistant-screen"
        query={availability}
        maxWidth="reading"
        skeleton={<AssistantSkeleton />}
        header={isEnabled && <Disclaimer />}
        footer={isEnabled && <Composer conversation={conversation} />}
      >
        {(enabled) =>
          enabled ? (
            <>
              {exchanges.length === 0 ? (
                <Welcome branch={branch.name} onAsk={conversation.ask} />
              ) : (
                <>
                  <AppButton
                    variant="text"
                    icon="refresh"
                    title={t('ai.assistant.conversation.new')}
                    disabled={isBusy}
                    onPress={conversation.clear}
                    style={styles.clear}
                    testID="assistant-reset"
                  />
                  {exchanges.map((exchange, index) => (
                    <QuestionAndAnswer
                      key={exchange.id}
                      exchange={exchange}
                      index={index}
                      isBusy={isBusy}
                      onAskAgain={conversation.askAgain}
                      onCite={reading.open}
                    >
                      {index === exchanges.length - 1 && (
                        <FollowUps exchanges={exchanges} onAsk={conversation.ask} />
                      )}
                    </QuestionAndAnswer>
                  ))}
                </>
              )}
              <Footnote branch={branch.name} />
            </>
          ) : (
            <NotSetUp navigation={navigation} onRead={reading.open} />
          )
        }
      </DataScreen>
      <PassageSheet {...reading.dialog} passage={reading.item} onOpenDocument={openDocument} />
    </>
  );
}

/**
 * Sets its own reading width, since it goes in as the header and not among the exchanges.
 */
function Disclaimer() {
  const t = useT();
  return (
    <ListHeaderFrame maxWidth={layout.readingMaxWidth}>
      <InlineBanner
        message={t('ai.assistant.disclaimer.message')}
        details={t('ai.assistant.disclaimer.details')}
        detailsHint={t('ai.assistant.disclaimer.detailsHint')}
      />
    </ListHeaderFrame>
  );
}

/**
 * Offers further questions as buttons; a press asks the question at once instead of placing it in
 * the draft. The question is also the React key, so the suggestions for one conversation must
 * differ from each other.
 */
function FollowUps({
  exchanges,
  onAsk,
}: {
  /**
   * The whole conversation, not just the last exchange, is there for followUpsFor to choose from.
   */
  exchanges: readonly Exchange[];
  onAsk: (question: string) => void;
}) {
  const t = useT();
  const suggestions = followUpsFor(exchanges);
  // Returning null leaves no empty animated row behind, which would still take up a gap.
  if (suggestions.length === 0) return null;
  return (
    <FadeInView style={styles.followUps}>
      {suggestions.map(({ question, icon }, index) => (
        <AppButton
          key={question}
          size="sm"
          variant="secondary"
          icon={icon}
          title={question}
          accessibilityLabel={t('ai.assistant.suggestions.ask', { text: question })}
          onPress={() => onAsk(question)}
          style={styles.followUp}
          testID={`assistant-followup-${index}`}
        />
      ))}
    </FadeInView>
  );
}

/**
 * Closes the enabled screen in both its states, under the welcome as well as under the exchanges,
 * and names the branch.
 */
function Footnote({ branch }: { branch: string }) {
  const t = useT();
  const { colors } = useAppTheme();
  return (
    <Text variant="bodySmall" style={[styles.footnote, { color: colors.onSurfaceVariant }]}>
      {t('ai.assistant.footnote', { branch })}
    </Text>
  );
}

/** What stands in for the assistant on a server without an AI provider. */
function NotSetUp(search: DocumentSearchProps) {
  // useAuth is called as the argument of canSearchDocuments, to the left of the &&, so it runs on
  // each render and the hook order stays fixed. A user who may not search documents sees the
  // notice alone.
  const t = useT();
  return (
    <>
      <EmptyState
        icon="robot-off-outline"
        title={t('ai.assistant.notSetUp.title')}
        body={t('ai.assistant.notSetUp.body')}
      />
      {canSearchDocuments(useAuth()) && <DocumentSearch {...search} />}
    </>
  );
}

/**
 * Follows the outline of Welcome, a hero card, a heading and tiles, so that little moves when the
 * enabled screen replaces it. Change the two together.
 */
function AssistantSkeleton() {
  return (
    <SkeletonGroup>
      <SkeletonBlock height={104} radius="hero" />
      <SkeletonBlock height={20} width="40%" />
      <SkeletonTiles tiles={4} />
    </SkeletonGroup>
  );
}

interface WelcomeProps {
  /** The name of the branch that the answers are about. */
  branch: string;
  /**
   * Receives the suggestion's text exactly as the tile shows it.
   */
  onAsk: (question: string) => void;
}

const BADGE_SIZE = 56;
/**
 * Two cards side by side need at least 300 plus the gap between them.
 */
const NARROWEST_CARD = 150;

/** What can be asked, before anything has been. */
function Welcome({ branch, onAsk }: WelcomeProps) {
  // The suggestions are used as SUGGESTIONS holds them, for the tile, the key and the question
  // alike; t supplies the spoken label around them. Two equal questions would clash as keys.
  const t = useT();
  return (
    <>
      <AppCard variant="hero">
        <View style={styles.hero}>
          <IconBadge icon="robot-happy-outline" shape="circle" size={BADGE_SIZE} />
          <View style={styles.texts}>
            <Text role="heading" variant="titleLarge">
              {t('ai.assistant.welcome.title')}
            </Text>
            <Text variant="bodyMedium">{t('ai.assistant.welcome.body', { branch })}</Text>
          </View>
        </View>
      </AppCard>
      <SectionHeader title={t('ai.assistant.welcome.tryAsking')} />
      <ResponsiveGrid minItemWidth={NARROWEST_CARD} maxColumns={2}>
        {SUGGESTIONS.map(({ question, icon, tone }, index) => (
          <QuickActionTile
            key={question}
            icon={icon}
            tone={tone}
            label={question}
            labelLines={0}
            accessibilityLabel={t('ai.assistant.suggestions.ask', { text: question })}
            onPress={() => onAsk(question)}
            testID={`assistant-suggestion-${index}`}
          />
        ))}
      </ResponsiveGrid>
    </>
  );
}

/**
 * Long questions are why followUp is capped at the full row width, and flex: 1 on texts makes the
 * welcome wrap beside the badge.
 */
const styles = StyleSheet.create({
  clear: { alignSelf: 'flex-end' },
  followUps: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
  followUp: { maxWidth: '100%' },
  footnote: { textAlign: 'center' },
  hero: { flexDirection: 'row', alignItems: 'center', gap: spacing.lg },
  texts: { flex: 1, gap: spacing.xs },
});
