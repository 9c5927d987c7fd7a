/*
 * Shows the screen for a failed start and runs new attempts to reach the server. Attempts come
 * from the button or from two watchers, one on the device's network and one on the server, and all
 * pass through one function that records which kind is running. That record drives the button's
 * spinner and the message, and holds back automatic attempts. An open sign-out dialog holds them
 * back as well.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { Icon } from 'react-native-paper';

import { AppButton } from '@/components/buttons/AppButton';
import { STATUS_ICONS } from '@/components/display/icons';
import { Text } from '@/components/display/Text';
import { useResponsive, useSafeInsets } from '@/components/layout/useResponsive';
import { HIDDEN } from '@/components/motion/hidden';
import { SwingingView } from '@/components/motion/LoopRegistry';
import { SignOutDialog } from '@/features/more/SignOutDialog';
import { useT } from '@/i18n/useLanguage';
import { useIsOffline } from '@/platform/useIsOffline';
import { useAuth } from '@/session/useAuth';
import { useWaitForServer } from '@/session/useWaitForServer';
import { layout, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

/**
 * 'retry' is the user's own press and 'reconnect' an automatic attempt; only the latter changes
 * the message on the screen.
 */
type PendingAction = 'retry' | 'reconnect';

/**
 * Shown when the server could not be reached at the start: the user may try again, or wait for the network.
 */
export function Unreachable() {
  const t = useT();
  const { colors } = useAppTheme();
  const { gutter } = useResponsive();
  const insets = useSafeInsets();
  const { api, notice, retry } = useAuth();
  // Null while no attempt is running.
  const [pending, setPending] = useState<PendingAction | null>(null);
  const [isLeaving, setIsLeaving] = useState(false);

  // The finally clears the mark whether the attempt succeeds or fails; otherwise a failed one
  // would leave the button loading and block every later reconnect.
  const perform = async (action: PendingAction) => {
    setPending(action);
    await retry().finally(() => setPending(null));
  };

  // An automatic attempt is dropped, not queued, while another runs or while the user is deciding
  // whether to sign out. The button calls perform directly and skips this check.
  const reconnect = () => {
    if (!pending && !isLeaving) void perform('reconnect');
  };
  useNetworkReturn(reconnect);
  useWaitForServer(api, true, reconnect);

  // The reconnecting text covers the notice only for the length of an automatic attempt;
  // afterwards the current notice shows again.
  const message = pending === 'reconnect' ? t('navigation.unreachable.reconnecting') : notice;
  const window = {
    backgroundColor: colors.background,
    paddingTop: insets.top,
    paddingRight: insets.right,
    paddingBottom: insets.bottom,
    paddingLeft: insets.left,
  };

  // The buttons stand outside the ScrollView, so they stay in view when a long explanation
  // scrolls. Their maxWidth adds the gutter twice to make up for the padding on both sides, which
  // leaves authCardWidth for the buttons themselves.
  return (
    <View style={[styles.window, window]} testID="session-unreachable">
      <ScrollView contentContainerStyle={[styles.explanation, { padding: gutter }]}>
        <BobbingCloud />
        <Text role="heading" variant="headlineSmall" style={styles.centred}>
          {t('navigation.unreachable.title')}
        </Text>
        <Text variant="bodyLarge" style={styles.reading}>
          {t('navigation.unreachable.body')}
        </Text>
        {message && (
          <Text
            aria-live="polite"
            variant="bodyMedium"
            style={[styles.reading, { color: colors.onSurfaceVariant }]}
          >
            {message}
          </Text>
        )}
      </ScrollView>
      <View
        style={[styles.actions, { maxWidth: layout.authCardWidth + 2 * gutter, paddingHorizontal: gutter }]}
      >
        <AppButton
          title={t('navigation.unreachable.tryAgain')}
          large
          fullWidth
          loading={pending !== null}
          onPress={() => void perform('retry')}
        />
        <AppButton
          title={t('navigation.unreachable.signOut')}
          variant="secondary"
          large
          fullWidth
          onPress={() => setIsLeaving(true)}
        />
        <SignOutDialog visible={isLeaving} onDismiss={() => setIsLeaving(false)} />
      </View>
    </View>
  );
}

/** Calls back when the device gets its network back. */
function useNetworkReturn(onReturn: () => void): void {
  const isOffline = useIsOffline();
  // Starts with the present state, so mounting does not count as a return, whether online or
  // offline.
  const wasOffline = useRef(isOffline);
  // Lets the effect call the newest onReturn, with its current pending and isLeaving, without
  // running again whenever that function changes.
  const reportReturn = useEffectEvent(onReturn);

  useEffect(() => {
    // Compare first, then store: going online, offline, online calls back once, at the last step.
    // Storing first would make the two values equal, and no return would be noticed.
    if (wasOffline.current && !isOffline) reportReturn();
    wasOffline.current = isOffline;
  }, [isOffline]);
}

function BobbingCloud() {
  const { colors } = useAppTheme();
  return (
    <SwingingView
      {...HIDDEN}
      to={{ translateY: -4 }}
      duration={DRIFT_MS}
      style={[styles.cloud, { backgroundColor: colors.warningContainer }]}
    >
      <Icon source={STATUS_ICONS.offline} size={44} color={colors.warning} />
    </SwingingView>
  );
}

const DRIFT_MS = 2000;
const CLOUD_SIZE = 96;

const styles = StyleSheet.create({
  window: { flex: 1 },
  explanation: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', gap: spacing.md },
  cloud: {
    width: CLOUD_SIZE,
    height: CLOUD_SIZE,
    borderRadius: CLOUD_SIZE / 2,
    alignItems: 'center',
    justifyContent: 'center',
    marginBottom: spacing.md,
  },
  centred: { textAlign: 'center' },
  reading: { textAlign: 'center', maxWidth: layout.readingMaxWidth },
  actions: { width: '100%', alignSelf: 'center', gap: spacing.md, paddingBottom: spacing.lg },
});
