/*
 * Draws the route of a transfer as two branch codes with a dashed road between them and a dot that
 * shows the progress. The measured width of the road sets both the number of dashes and how far
 * the dot can go. The dot loops along the road while the stock is in transit, and otherwise rests
 * at the start or the end.
 */
import { StyleSheet, View } from 'react-native';

import { IconBadge } from '@/components/display/IconBadge';
import { Text } from '@/components/display/Text';
import { useLayoutWidth } from '@/components/layout/useMeasured';
import { HIDDEN } from '@/components/motion/hidden';
import { useLoopSlot } from '@/components/motion/LoopRegistry';
import type { TextKey } from '@/i18n/translate';
import { useT } from '@/i18n/useLanguage';
import { MovingView } from '@/platform/MovingView';
import { motion } from '@/theme/motion';
import { spacing } from '@/theme/tokens';
import type { ToneName } from '@/theme/tones';
import { useAppTheme } from '@/theme/useAppTheme';

interface RouteHeaderProps {
  /** Branch codes. */
  from: string;
  to: string;
  /**
   * TransferDetail derives this and arrived from one status, so at most one of them is true. With
   * both false, as for a cancelled transfer, the dot rests at the start in the outline colour.
   */
  inTransit: boolean;
  arrived: boolean;
}

/**
 * Stands in for the road's width until onLayout has measured it.
 */
const FIRST_WIDTH = 160;
const DASH = 6;
const DASH_GAP = 4;
const DOT = 10;
const TRIP_MS = 1800;

/** The two branches of a transfer, and how far the stock has come. */
export function RouteHeader({ from, to, inTransit, arrived }: RouteHeaderProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const [width, measure] = useLayoutWidth(FIRST_WIDTH);
  const isMoving = useLoopSlot({ enabled: inTransit });

  // The dot is placed by its leading edge, so its own size comes off the road: 160 wide gives 150.
  // The floor of 0 keeps a very narrow road from sending it backwards.
  const end = Math.max(0, width - DOT);
  // Counts only while isMoving is false. The middle, 75 of 150, is for stock in transit whose loop
  // isn't running.
  const resting = arrived ? end : inTransit ? end / 2 : 0;
  const dotColor = inTransit ? colors.warning : arrived ? colors.success : colors.outline;
  const dashColor = inTransit ? colors.warning : colors.outline;
  // Rounds up so that the dashes fill the road: 165 / 10 gives 17, which take 166, and the road's
  // hidden overflow cuts off the rest.
  const dashes = Math.max(1, Math.ceil(width / (DASH + DASH_GAP)));
  const spoken: TextKey = inTransit
    ? 'stock.transfers.routeOnTheWay'
    : arrived
      ? 'stock.transfers.routeArrived'
      : 'stock.transfers.route';

  // The key of MovingView holds isMoving and end, so a new width or a start or stop of the loop
  // mounts the dot afresh with the right distance.
  return (
    <View accessible aria-label={t(spoken, { from, to })} style={styles.route}>
      <RouteEnd caption={t('stock.transfers.from')} code={from} tone="indigo" />
      <View {...HIDDEN} onLayout={measure} style={styles.road}>
        <View style={styles.dashes}>
          {Array.from({ length: dashes }, (_, index) => (
            <View key={index} style={[styles.dash, { backgroundColor: dashColor }]} />
          ))}
        </View>
        <MovingView
          key={`${isMoving} ${end}`}
          moving={isMoving}
          from={{ translateX: 0 }}
          to={{ translateX: end }}
          duration={TRIP_MS}
          easing={motion.easing.loop}
          repeat="again"
          style={[styles.dot, { start: isMoving ? 0 : resting, backgroundColor: dotColor }]}
        />
      </View>
      <RouteEnd caption={t('stock.transfers.to')} code={to} tone="blue" />
    </View>
  );
}

function RouteEnd({ caption, code, tone }: { caption: string; code: string; tone: ToneName }) {
  const { colors } = useAppTheme();
  return (
    <View style={styles.end}>
      <IconBadge above icon="store-outline" tone={tone} />
      <Text variant="titleMedium">{code}</Text>
      <Text variant="bodySmall" style={{ color: colors.onSurfaceVariant }}>
        {caption}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  route: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  end: { alignItems: 'center' },
  road: { flex: 1, height: DOT, justifyContent: 'center', overflow: 'hidden' },
  dashes: { flexDirection: 'row', gap: DASH_GAP },
  dash: { width: DASH, height: 2 },
  dot: { position: 'absolute', width: DOT, height: DOT, borderRadius: DOT / 2 },
});
