/*
 * Fills the conversation's place before a first question: a greeting card that names the branch,
 * and under it a grid of tiles made from `SUGGESTIONS`. Pressing a tile passes its question to
 * `onAsk`; nothing is sent or remembered here.
 */
import { StyleSheet, View } from 'react-native';

import { AppCard } from '@/components/cards/AppCard';
import { QuickActionTile } from '@/components/cards/QuickActionTile';
import { IconBadge } from '@/components/display/IconBadge';
import { Text } from '@/components/display/Text';
import { ResponsiveGrid } from '@/components/layout/ResponsiveGrid';
import { SectionHeader } from '@/components/lists/SectionHeader';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';

import { SUGGESTIONS } from './conversation';

interface WelcomeProps {
  /** The name of the branch that the answers are about. */
  branch: string;
  /**
   * Gets the suggestion's text exactly as listed, not a translation of it. Only the spoken label
   * around it is translated.
   */
  onAsk: (question: string) => void;
}

const BADGE_SIZE = 56;
/**
 * The least width given to the grid for a tile. The grid is also limited to two columns, so a wide
 * screen does not put more tiles side by side.
 */
const NARROWEST_CARD = 150;

/** What can be asked, before anything has been. */
export function Welcome({ branch, onAsk }: WelcomeProps) {
  // The question is also the key of its tile, so two suggestions must not have the same text.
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
 * `flex: 1` gives the texts the width that the badge leaves over, so that a long title or branch
 * name wraps within the card.
 */
const styles = StyleSheet.create({
  hero: { flexDirection: 'row', alignItems: 'center', gap: spacing.lg },
  texts: { flex: 1, gap: spacing.xs },
});
