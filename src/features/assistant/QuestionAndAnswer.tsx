/*
 * Renders one exchange of the conversation: the question in a bubble at the end side, and beside
 * an avatar either typing dots, a failure with a retry button, or the answer. The exchange's
 * `state` drives all of it: it picks the bubble's content, serves as the key that remounts the
 * reply row so that it can fade in anew, and restarts the timer that scrolls the exchange into
 * sight. The component keeps no copy of the exchange; asking again and opening a citation go up
 * through callbacks.
 */
import { useEffect, useEffectEvent, useRef, useState, type ReactNode } from 'react';
import { Animated, Easing, StyleSheet, View } from 'react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { Avatar } from '@/components/display/Avatar';
import { STATUS_ICONS } from '@/components/display/icons';
import { SilentIcon } from '@/components/display/SilentIcon';
import { Text } from '@/components/display/Text';
import { useReveal } from '@/components/layout/useReveal';
import { FadeInView } from '@/components/motion/FadeInView';
import { useFocusLoop } from '@/components/motion/LoopRegistry';
import { useReducedMotion } from '@/components/motion/useMotion';
import type { Citation } from '@/features/documents/citations';
import { useT } from '@/i18n/useLanguage';
import { timing } from '@/theme/motion';
import { radius, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { Answer } from './Answer';
import type { Exchange } from './conversation';

/**
 * `index` goes into the test ids and to `Answer`. `isBusy` has one effect here, which is to
 * disable the retry button of a failed exchange.
 */
interface QuestionAndAnswerProps {
  exchange: Exchange;
  index: number;
  isBusy: boolean;
  onAskAgain: (failed: Exchange) => void;
  onCite: (citation: Citation) => void;
  /** Stands under the answer. */
  children?: ReactNode;
}

/** A question, and under it what the assistant says. */
export function QuestionAndAnswer({
  exchange,
  index,
  isBusy,
  onAskAgain,
  onCite,
  children,
}: QuestionAndAnswerProps) {
  const { colors } = useAppTheme();
  // The branches below test `exchange.state` and not this `state`, because that check is what lets
  // TypeScript see `message` or `reply` on the exchange. `restored` is either true or absent, so
  // `!restored` turns the fade on for new exchanges and off for those brought back.
  const { question, state, restored } = exchange;
  const view = useNewsInSight(state);
  // `collapsable={false}` keeps React Native from flattening this view away on Android, where the
  // ref would then have no native view to scroll to.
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
  // An effect event reads the current `reveal` without being a dependency, so a new `reveal`
  // function does not by itself cause another scroll.
  const show = useEffectEvent(() => reveal(view.current));
  // Runs on mount and after each change of state, thus once when the question appears and again
  // when its answer or failure replaces the dots.
  useEffect(() => {
    const timer = setTimeout(show, SCROLL_DELAY_MS);
    // Cancels a scroll that is still due when the state changes or the view goes away. If an
    // answer comes 50 ms after the question, the first timer is dropped and the one scroll happens
    // at about 130 ms.
    return () => clearTimeout(timer);
  }, [state]);
  return view;
}

/**
 * Later styles win in the array, so the failure colour has to stand after the card surface to
 * replace its background. For other bubbles the entry is `false`, which React Native skips.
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

/** How a dot's opacity goes up and down, a quarter of a round after the other. Each dot is a quarter behind. */
const WAVE = [0.35, 0.675, 1, 0.675];
/**
 * With four steps in `WAVE`, a dot spends 160 ms on each step.
 */
const ROUND_MS = 640;
/**
 * Each number is both the React key and the count of quarters by which that dot lags.
 */
const DOTS = [0, 1, 2];

/** The assistant is writing. */
function TypingDots() {
  const t = useT();
  const { colors } = useAppTheme();
  const reduced = useReducedMotion();
  // The initializer function makes the animated value once, so renders in between don't send the
  // wave back to its start.
  const [round] = useState(() => new Animated.Value(0));
  // Drives `round` from 0 to 1 over and over. The easing has to be linear, since any other curve
  // would make the quarters unequal and show a hitch at every restart.
  const isRunning = useFocusLoop(
    () => Animated.loop(timing(round, 1, { duration: ROUND_MS, easing: Easing.linear })),
    [],
    { priority: 'activity' },
  );

  // Reads `WAVE` shifted by the dot's lag. For dot 1 the steps 0 to 4 give the indexes 3, 0, 1, 2,
  // 3 and so the opacities 0.675, 0.35, 0.675, 1, 0.675. Step 4 equals step 0, which closes the
  // loop without a jump. Adding the length first keeps the index from going negative, as `%` in
  // JavaScript keeps the sign.
  const opacityOf = (dot: number) =>
    round.interpolate({
      inputRange: [0, 0.25, 0.5, 0.75, 1],
      outputRange: [0, 1, 2, 3, 4].map((step) => WAVE[(step + WAVE.length - dot) % WAVE.length] as number),
    });

  // The label sits on the container, so it is the same whether words or dots are shown. While the
  // loop isn't running the dots keep the fixed opacity of `styles.dot`.
  return (
    <View accessible aria-live="polite" aria-label={t('ai.assistant.writing')} style={styles.dots}>
      {reduced ? (
        <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
          {t('ai.assistant.thinking')}
        </Text>
      ) : (
        DOTS.map((dot) => (
          <Animated.View
            key={dot}
            style={[
              styles.dot,
              { backgroundColor: colors.onSurfaceVariant },
              isRunning && { opacity: opacityOf(dot) },
            ]}
          />
        ))
      )}
    </View>
  );
}

interface FailureProps {
  message: string;
  isBusy: boolean;
  onAskAgain: () => void;
}

/**
 * Only the message is inside the alert; the button stands outside it. `onAskAgain` takes no
 * argument because the caller has already bound the failed exchange to it.
 */
function Failure({ message, isBusy, onAskAgain }: FailureProps) {
  const t = useT();
  const { colors } = useAppTheme();
  // Shared by icon and text, and the counterpart of the `errorContainer` background that `Bubble`
  // sets for a failure.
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
 * `flexShrink` on the answer lets long text wrap beside the avatar instead of pushing out of the
 * row. The corners are given as start and end, so they follow the reading direction. `minHeight`
 * of the dots keeps the bubble from being as low as the 8-point dots.
 */
const styles = StyleSheet.create({
  exchange: { gap: spacing.md },
  bubble: { borderRadius: radius.card, paddingHorizontal: spacing.lg, paddingVertical: spacing.md },
  question: { alignSelf: 'flex-end', maxWidth: '85%', borderBottomEndRadius: radius.xs },
  side: { flexDirection: 'row', alignItems: 'flex-start', gap: spacing.sm },
  answer: { flexShrink: 1, gap: spacing.md, borderTopStartRadius: radius.xs },
  failure: { flexDirection: 'row', gap: spacing.sm },
  message: { flexShrink: 1 },
  dots: { flexDirection: 'row', alignItems: 'center', gap: spacing.xs, minHeight: 24 },
  dot: { width: 8, height: 8, borderRadius: radius.pill, opacity: 0.6 },
});
