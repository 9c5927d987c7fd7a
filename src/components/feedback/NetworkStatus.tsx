/*
 * Shows a banner while the server can't be reached and, for two seconds afterwards, one that says
 * it is back. Connectivity and the recovery flag are reduced to one mode, in which trouble
 * outranks recovery. The mode decides whether a banner is drawn and is handed to SeenPlaces
 * together with the page. An instance on a screen that is not in front keeps following the mode,
 * but neither draws nor animates.
 */
import { useEffect, useState, type RefObject } from 'react';
import { StyleSheet, type View } from 'react-native';

import { useT } from '@/i18n/useLanguage';
import { useScreenFocused } from '@/navigation/useScreenFocused';
import { SeenPlaces } from '@/platform/SeenPlaces';
import { animateLayout } from '@/theme/motion';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { FROM_ABOVE, noteLook, NOTICE_ICON_SIZE } from './Notice';
import { useConnectivity } from './useConnectivity';
import { STATUS_ICONS } from '../display/icons';
import { SilentIcon } from '../display/SilentIcon';
import { Text } from '../display/Text';
import { useResponsive } from '../layout/useResponsive';
import { FadeInView } from '../motion/FadeInView';
import { useReducedMotion } from '../motion/useMotion';

const BACK_ONLINE_MS = 2000;

interface NetworkStatusProps {
  /** The page below, which makes room for the message. */
  page: RefObject<View | null>;
}

/** Says on the screen in front that the server can't be reached, and for a moment that it can again. */
export function NetworkStatus({ page }: NetworkStatusProps) {
  const t = useT();
  const theme = useAppTheme();
  const { gutter } = useResponsive();
  const reduced = useReducedMotion();
  const isFocused = useScreenFocused();
  const connectivity = useConnectivity();
  const hasTrouble = connectivity !== 'online';
  const isBack = useRecovered(hasTrouble);
  // `offline` stands for either trouble, so going from no network to an unreachable server keeps
  // the key and the mounted banner, and its words change in place.
  const mode = hasTrouble ? 'offline' : isBack ? 'online' : 'none';

  // The platform must know of the animation before the new layout reaches it.
  const [laidOutMode, setLaidOutMode] = useState(mode);
  // Setting state during render makes React render again at once; the comparison ends that after
  // one round. The mode is taken over without focus too, so coming back to a screen does not
  // animate an old change.
  if (laidOutMode !== mode) {
    setLaidOutMode(mode);
    if (isFocused) animateLayout('normal', { reduced });
  }

  const look = noteLook(theme, hasTrouble ? 'warning' : 'success');
  return (
    <>
      <SeenPlaces of={page} order={mode} />
      {isFocused && mode !== 'none' && (
        <FadeInView
          key={mode}
          from={FROM_ABOVE}
          role={hasTrouble ? 'alert' : undefined}
          aria-live="polite"
          testID={`network-${mode}-banner`}
          style={[styles.banner, { backgroundColor: look.background, paddingHorizontal: gutter }]}
        >
          <SilentIcon
            icon={hasTrouble ? STATUS_ICONS.noNetwork : look.icon}
            size={NOTICE_ICON_SIZE}
            color={look.mark}
          />
          <Text variant="labelLarge" style={[styles.text, { color: look.text }]}>
            {t(connectivity === 'online' ? 'common.network.backOnline' : `common.network.${connectivity}`)}
          </Text>
        </FadeInView>
      )}
    </>
  );
}

/** True for a moment after trouble has ended. */
function useRecovered(hasTrouble: boolean): boolean {
  // Starts with the present state, so mounting while online announces no recovery.
  const [hadTrouble, setHadTrouble] = useState(hasTrouble);
  const [isRecovered, setIsRecovered] = useState(false);

  // Done during render, not in an effect, so no layout without a banner comes between trouble and
  // recovery. New trouble clears the flag at once.
  if (hadTrouble !== hasTrouble) {
    setHadTrouble(hasTrouble);
    setIsRecovered(!hasTrouble);
  }

  // The cleanup keeps an old timer from cutting a later message short: with recovery at 0 ms,
  // trouble at 1000 and recovery at 1500, it would end the second message at 2000 instead of 3500.
  useEffect(() => {
    if (!isRecovered) return;
    const timer = setTimeout(() => setIsRecovered(false), BACK_ONLINE_MS);
    return () => clearTimeout(timer);
  }, [isRecovered]);

  return isRecovered;
}

const styles = StyleSheet.create({
  banner: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    minHeight: 48,
    paddingVertical: spacing.sm,
  },
  text: { flex: 1 },
});
