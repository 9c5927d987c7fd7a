/*
 * Shows a question and, in a row with the assistant's avatar, the present stage of its reply. The
 * stage comes entirely from `exchange.state`: pending shows `TypingDots`, failed shows `Failure`,
 * answered shows `Answer`. A change of stage remounts the reply row through its key and sets off a
 * delayed scroll through `useNewsInSight`. Retry and citation presses are passed to the parent,
 * which owns the exchange.
 */
import { useEffect, useEffectEvent, useRef, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { Avatar } from '@/components/display/Avatar';
import { STATUS_ICONS } from '@/components/display/icons';
import { SilentIcon } from '@/components/display/SilentIcon';
import { Text } from '@/components/display/Text';
import { useReveal } from '@/components/layout/useReveal';
import { FadeInView } from '@/components/motion/FadeInView';
import type { Citation } from '@/features/documents/citations';
import { useT } from '@/i18n/useLanguage';
import { radius, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { Answer } from './Answer';
import { TypingDots } from './TypingDots';
import type { Exchange } from '../conversation';

/**
 * The parent supplies the exchange anew when it changes. `onAskAgain` gets the whole failed
 * exchange back, so its id is at hand for putting the answer in the same place.
 */
interface ExchangeViewProps {
  exchange: Exchange;
  index: number;
  isBusy: boolean;
  onAskAgain: (failed: Exchange) => void;
  onCite: (citation: Citation) => void;
  /** Stands under the answer. */
  children?: ReactNode;
}

/** A question, and under it what the assistant says. */
export function ExchangeView({ exchange, index, isBusy, onAskAgain, onCite, children }: ExchangeViewProps) {
  const { colors } = useAppTheme();
  // `restored` marks an exchange that was brought back, and both fades are off for it. The stages
  // below are told apart by `exchange.state`, since testing the separate `state` would not narrow
  // the type of `exchange`.
  const { question, state, restored } = exchange;
  const view = useNewsInSight(state);
  // The ref needs a real native view, and `collapsable={false}` stops Android from optimizing this
  // one away.
  return (
    <View ref={view} collapsable={false} style={styles.exchange} testID={`assistant-exchange-${index}`}>
      <FadeInView
        enabled={!restored}
        style={[styles.bubble, styles.question, { backgroundColor: colors.primaryContainer }]}
      >
        <Text selectable variant="bodyLarge" style={{ color: colors.onPrimaryContainer }}>
          {question}
        </Text>
      </FadeInView>
      <FadeInView key={state} enabled={!restored} style={styles.side}>
        <Avatar icon="robot-outline" tone="green" size={32} />
        {exchange.state === 'pending' && (
          <Bubble>
            <TypingDots />
          </Bubble>
        )}
        {exchange.state === 'failed' && (
          <Bubble isFailure>
            <Failure message={exchange.message} isBusy={isBusy} onAskAgain={() => onAskAgain(exchange)} />
          </Bubble>
        )}
        {exchange.state === 'answered' && (
          <Bubble>
            <Answer question={question} reply={exchange.reply} index={index} onCite={onCite} />
          </Bubble>
        )}
      </FadeInView>
      {children}
    </View>
  );
}

/** What is new has its place on the screen by then. */
const SCROLL_DELAY_MS = 80;

/** Brings an exchange into sight when it has been asked or answered; of a long answer its beginning. */
function useNewsInSight(state: Exchange['state']) {
  const view = useRef<View>(null);
  const reveal = useReveal();
  // Looks up `view.current` when the timer fires, not when it is set, and uses the `reveal` of the
  // latest render without making the effect depend on it.
  const show = useEffectEvent(() => reveal(view.current));
  // `state` is the one dependency, so other renders, such as a change of `isBusy`, don't scroll
  // the user back to this exchange.
  useEffect(() => {
    const timer = setTimeout(show, SCROLL_DELAY_MS);
    // Leaves at most one scroll waiting: a new stage drops the earlier timer and starts its own 80
    // ms, and unmounting drops it altogether.
    return () => clearTimeout(timer);
  }, [state]);
  return view;
}

/**
 * The order of the styles matters: the error background comes last and so overrides the one of the
 * card surface.
 */
function Bubble({ isFailure = false, children }: { isFailure?: boolean; children: ReactNode }) {
  const { colors, app } = useAppTheme();
  return (
    <View
      style={[
        app.surfaces.card,
        styles.bubble,
        styles.answer,
        isFailure && { backgroundColor: colors.errorContainer },
      ]}
    >
      {children}
    </View>
  );
}

interface FailureProps {
  message: string;
  isBusy: boolean;
  onAskAgain: () => void;
}

/**
 * The button is disabled while `isBusy` is set, although the failure itself stays readable. The
 * alert role covers the message alone.
 */
function Failure({ message, isBusy, onAskAgain }: FailureProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const color = colors.onErrorContainer;
  return (
    <>
      <View role="alert" aria-live="polite" style={styles.failure}>
        <SilentIcon icon={STATUS_ICONS.error} size={20} color={color} />
        <Text variant="bodyMedium" style={[styles.message, { color }]}>
          {message}
        </Text>
      </View>
      <AppButton
        size="sm"
        variant="text"
        ownLine
        icon="refresh"
        title={t('ai.assistant.answer.askAgain')}
        disabled={isBusy}
        onPress={onAskAgain}
      />
    </>
  );
}

/**
 * The answer may shrink, which keeps long text inside the row next to the avatar. The question is
 * held to 85% of the width and pushed to the end side.
 */
const styles = StyleSheet.create({
  exchange: { gap: spacing.md },
  bubble: { borderRadius: radius.card, paddingHorizontal: spacing.lg, paddingVertical: spacing.md },
  question: { alignSelf: 'flex-end', maxWidth: '85%', borderBottomEndRadius: radius.xs },
  side: { flexDirection: 'row', alignItems: 'flex-start', gap: spacing.sm },
  answer: { flexShrink: 1, gap: spacing.md, borderTopStartRadius: radius.xs },
  failure: { flexDirection: 'row', gap: spacing.sm },
  message: { flexShrink: 1 },
});
