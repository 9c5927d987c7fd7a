import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useReducedMotion } from '@/components/motion/useMotion';
import { fetchLaterScreens } from '@/navigation/laterScreens';
import { navigationRef } from '@/navigation/navigationRef';
import { onBrowserBack } from '@/platform/browserBack';
import { useAuth } from '@/session/useAuth';
import { useAppTheme } from '@/theme/useAppTheme';

import { BrandOverlay } from './BrandOverlay';
import { SessionStack } from './SessionStack';
import { Unreachable } from './Unreachable';

/** Shows what the session allows: the brand while it is restored, the retry screen, or the app's screens. */
export function AppNavigator() {
  const { status } = useAuth();
  const { colors } = useAppTheme();
  const reduced = useReducedMotion();
  const [settled, setSettled] = useState<typeof status | null>(null);
  const [hasOverlay, setHasOverlay] = useState(true);

  useEffect(() => onBrowserBack(stepBack), []);

  const isSignedIn = status === 'signedIn';
  useEffect(() => {
    if (isSignedIn) return fetchLaterScreens();
  }, [isSignedIn]);

  const isRestoring = status === 'restoring';
  if (!isRestoring && status !== settled) setSettled(status);

  // A retry that runs from the retry screen keeps that screen in view.
  const isUnreachable = status === 'unreachable' || (isRestoring && settled === 'unreachable');
  const wantsOverlay = isRestoring && !isUnreachable;
  if (wantsOverlay && !hasOverlay) setHasOverlay(true);
  if (!wantsOverlay && hasOverlay && reduced) setHasOverlay(false);

  return (
    <View style={[styles.window, { backgroundColor: colors.background }]}>
      {isUnreachable && <Unreachable />}
      {!isUnreachable && !isRestoring && <SessionStack />}
      {hasOverlay && <BrandOverlay leaving={!wantsOverlay} onHidden={() => setHasOverlay(false)} />}
    </View>
  );
}

function stepBack(): boolean {
  if (!navigationRef.isReady() || !navigationRef.canGoBack()) return false;
  navigationRef.goBack();
  return true;
}

const styles = StyleSheet.create({
  window: { flex: 1 },
});
