/*
 * Chooses what fills the window from the status of the session and lays the brand over it until
 * that status is known. Two pieces of state keep what the status alone can't tell: how the last
 * restore ended, and whether the brand is still mounted. The brand outlives the restoring, since
 * it has to fade first; it reports the end of the fade, and then it is taken away.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';

import { HIDDEN } from '@/components/motion/hidden';
import { useReducedMotion } from '@/components/motion/useMotion';
import { AppLoader } from '@/components/states/AppLoader';
import { useT } from '@/i18n/useLanguage';
import { fetchLaterScreens } from '@/navigation/laterScreens';
import { navigationRef } from '@/navigation/openScreen';
import { onBrowserBack } from '@/platform/browserBack';
import { lightStatusBar } from '@/platform/statusBar';
import { useAuth } from '@/session/useAuth';
import { timing } from '@/theme/motion';
import { useAppTheme } from '@/theme/useAppTheme';

import { SessionStack } from './SessionStack';
import { Unreachable } from './Unreachable';

/**
 * Shows what the session allows: the brand while the session is restored, a way to try again, or the app's
 * screens.
 */
export function AppNavigator() {
  const { status } = useAuth();
  const { colors } = useAppTheme();
  const reduced = useReducedMotion();
  // The last status other than 'restoring', or null before the first one. It tells a retry from a
  // first start.
  const [settled, setSettled] = useState<typeof status | null>(null);
  const [hasOverlay, setHasOverlay] = useState(true);

  useEffect(() => onBrowserBack(stepBack), []);

  const isSignedIn = status === 'signedIn';
  useEffect(() => {
    // What this call gives back becomes the effect's cleanup, which runs when the user is signed
    // out or the navigator goes.
    if (isSignedIn) return fetchLaterScreens();
  }, [isSignedIn]);

  const isRestoring = status === 'restoring';
  // State set while rendering makes React render again before it shows anything. The comparison
  // fails once the status is stored, which ends the loop.
  if (!isRestoring && status !== settled) setSettled(status);

  // A retry that runs from the retry screen keeps that screen in view.
  const isUnreachable = status === 'unreachable' || (isRestoring && settled === 'unreachable');
  // On a first start `settled` is null, so restoring brings the brand. On a retry it is
  // 'unreachable', so the retry screen stays and no brand covers it.
  const wantsOverlay = isRestoring && !isUnreachable;
  if (wantsOverlay && !hasOverlay) setHasOverlay(true);
  // With less motion there is no fade to wait for, so the brand goes at once instead of through
  // `onHidden`.
  if (!wantsOverlay && hasOverlay && reduced) setHasOverlay(false);

  return (
    <View style={[styles.window, { backgroundColor: colors.background }]}>
      {isUnreachable && <Unreachable />}
      {!isUnreachable && !isRestoring && <SessionStack />}
      {hasOverlay && <BrandOverlay leaving={!wantsOverlay} onHidden={() => setHasOverlay(false)} />}
    </View>
  );
}

/**
 * Answers whether a step back was taken inside the app. It asks for readiness first, as there is
 * no history to look at before the navigator is mounted.
 */
function stepBack(): boolean {
  if (!navigationRef.isReady() || !navigationRef.canGoBack()) return false;
  navigationRef.goBack();
  return true;
}

interface BrandOverlayProps {
  leaving: boolean;
  onHidden: () => void;
}

/** Covers the window while the session is restored, then fades away. */
function BrandOverlay({ leaving, onHidden }: BrandOverlayProps) {
  const t = useT();
  const [opacity] = useState(() => new Animated.Value(1));
  // The parent passes a new function at each render. As a dependency it would stop and restart the
  // fade each time.
  const reportHidden = useEffectEvent(onHidden);

  useEffect(() => {
    if (!leaving) {
      opacity.setValue(1);
      return lightStatusBar();
    }
    const fade = timing(opacity, 0);
    fade.start(({ finished }) => {
      // A stopped fade also calls back, with `finished` false. Without the check, a brand that is
      // needed again would be removed.
      if (finished) reportHidden();
    });
    return () => fade.stop();
  }, [leaving, opacity]);

  return (
    <Animated.View
      {...(leaving && HIDDEN)}
      style={[StyleSheet.absoluteFill, { opacity, pointerEvents: leaving ? 'none' : 'auto' }]}
    >
      <AppLoader variant="brand" message={t('navigation.signingIn')} testID="session-restoring" />
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  window: { flex: 1 },
});
