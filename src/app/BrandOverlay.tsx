/*
 * Lays the brand over the window and fades it out once `leaving` is set. The parent keeps it
 * mounted during the fade and removes it when `onHidden` is called. From the start of the fade,
 * presses go through to what lies below.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { Animated, StyleSheet } from 'react-native';

import { HIDDEN } from '@/components/motion/hidden';
import { AppLoader } from '@/components/states/AppLoader';
import { useT } from '@/i18n/useLanguage';
import { lightStatusBar } from '@/platform/statusBar';
import { timing } from '@/theme/motion';

interface BrandOverlayProps {
  leaving: boolean;
  onHidden: () => void;
}

/** Covers the window while the session is restored, then fades away. */
export function BrandOverlay({ leaving, onHidden }: BrandOverlayProps) {
  const t = useT();
  // Made once by the initializer, so that a render in the middle of a fade doesn't start from 1
  // again.
  const [opacity] = useState(() => new Animated.Value(1));
  const reportHidden = useEffectEvent(onHidden);

  useEffect(() => {
    if (!leaving) {
      // A fade may have been stopped halfway, so the brand is made opaque again.
      opacity.setValue(1);
      return lightStatusBar();
    }
    const fade = timing(opacity, 0);
    fade.start(({ finished }) => {
      if (finished) reportHidden();
    });
    // Stops the fade when the brand is needed again or goes away.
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
