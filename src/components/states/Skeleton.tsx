import { createContext, use, useEffect, useState, type ReactNode } from 'react';
import { StyleSheet, View, type DimensionValue, type StyleProp, type ViewStyle } from 'react-native';

import { useT } from '@/i18n/useLanguage';
import { MovingView } from '@/platform/MovingView';
import { motion } from '@/theme/motion';
import { radius as corners, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { useCardPadding } from '../layout/useSurface';
import { useBillingPath } from '../motion/BillingPath';
import { HIDDEN } from '../motion/hidden';
import { useLoopSlot } from '../motion/LoopRegistry';

/** Whether the blocks of a skeleton pulse; they begin at once, and so pulse together. */
const ShimmerContext = createContext(false);

interface SkeletonGroupProps {
  /** Never pulses. */
  static?: boolean;
  style?: StyleProp<ViewStyle>;
  testID?: string;
  children: ReactNode;
}

/** Grey blocks in the shape of what is being loaded; a screen reader hears "Loading". */
export function SkeletonGroup({ static: isStatic = false, style, testID, children }: SkeletonGroupProps) {
  const t = useT();
  const isBilling = useBillingPath();
  const isShimmering = useLoopSlot({
    priority: 'skeleton',
    enabled: !isStatic && !isBilling,
  });

  return (
    <View
      accessible
      role="progressbar"
      aria-label={t('common.states.loading')}
      style={[styles.blocks, style]}
      testID={testID}
    >
      <View {...HIDDEN} style={styles.blocks}>
        <ShimmerContext value={isShimmering}>{children}</ShimmerContext>
      </View>
    </View>
  );
}

const RESTING_OPACITY = 0.75;

interface SkeletonBlockProps {
  width?: DimensionValue;
  height?: number;
  radius?: keyof typeof corners | number;
  /** As wide as it is high. */
  circle?: boolean;
  style?: StyleProp<ViewStyle>;
}

/** One grey block in place of a text, picture or field that is being loaded. */
export function SkeletonBlock({
  width = '100%',
  height = 16,
  radius = 'sm',
  circle = false,
  style,
}: SkeletonBlockProps) {
  const { colors } = useAppTheme();
  const isShimmering = use(ShimmerContext);
  const corner = typeof radius === 'number' ? radius : (corners[radius] ?? corners.sm);

  return (
    <MovingView
      {...HIDDEN}
      moving={isShimmering}
      from={{ opacity: 0.55 }}
      duration={motion.duration.skeletonHalf}
      easing={motion.easing.loop}
      repeat="back"
      style={[
        { height, backgroundColor: colors.surfaceContainerHighest, opacity: RESTING_OPACITY },
        circle ? { width: height, borderRadius: height / 2 } : { width, borderRadius: corner },
        style,
      ]}
    />
  );
}

/** The card around a skeleton's rows. */
function SkeletonFrame({ children }: { children: ReactNode }) {
  const theme = useAppTheme();
  const padding = useCardPadding();
  return <View style={[theme.app.surfaces.card, styles.frame, { padding }]}>{children}</View>;
}

type SkeletonLeading = 'icon' | 'avatar' | 'none';

interface SkeletonRowProps {
  leading?: SkeletonLeading;
  lines?: 1 | 2;
}

const LEADING_SIZE = 40;

/** The shape of a list row. */
function SkeletonRow({ leading = 'icon', lines = 2 }: SkeletonRowProps) {
  return (
    <View style={styles.row}>
      {leading === 'avatar' && <SkeletonBlock circle height={LEADING_SIZE} />}
      {leading === 'icon' && <SkeletonBlock width={LEADING_SIZE} height={LEADING_SIZE} radius="control" />}
      <View style={styles.texts}>
        <SkeletonBlock width="60%" />
        {lines === 2 && <SkeletonBlock width="40%" height={12} />}
      </View>
      <SkeletonBlock width={56} />
    </View>
  );
}

/** The outline of tiles that are being loaded, two in a row. */
export function SkeletonTiles({ tiles }: { tiles: number }) {
  return (
    <View style={styles.tiles}>
      {Array.from({ length: tiles }, (_, tile) => (
        <SkeletonBlock key={tile} width="auto" height={96} radius="card" style={styles.tile} />
      ))}
    </View>
  );
}

interface SkeletonListProps {
  rows?: number;
  leading?: SkeletonLeading;
  testID?: string;
}

/** The outline of a list that is being loaded. */
export function SkeletonList({ rows = 6, leading, testID }: SkeletonListProps) {
  return (
    <SkeletonGroup testID={testID}>
      <SkeletonFrame>
        {Array.from({ length: rows }, (_, row) => (
          <SkeletonRow key={row} leading={leading} />
        ))}
      </SkeletonFrame>
    </SkeletonGroup>
  );
}

/** The outline of a record's page that is being loaded. */
export function SkeletonDetail({ testID }: { testID?: string }) {
  return (
    <SkeletonGroup testID={testID}>
      <SkeletonBlock height={120} radius="hero" />
      <SkeletonFrame>
        <SkeletonRow leading="none" lines={1} />
        <SkeletonRow leading="none" lines={1} />
        <SkeletonRow leading="none" lines={1} />
      </SkeletonFrame>
    </SkeletonGroup>
  );
}

interface SkeletonCardProps {
  lines?: number;
  testID?: string;
}

/** The outline of a card that is being loaded. */
export function SkeletonCard({ lines = 3, testID }: SkeletonCardProps) {
  return (
    <SkeletonGroup testID={testID}>
      <SkeletonFrame>
        <SkeletonBlock width="45%" height={20} />
        {Array.from({ length: lines }, (_, line) => (
          <SkeletonBlock key={line} width={line === lines - 1 ? '70%' : '100%'} />
        ))}
      </SkeletonFrame>
    </SkeletonGroup>
  );
}

interface SkeletonFormProps {
  fields?: number;
  testID?: string;
}

/** The outline of a form that is being loaded. */
export function SkeletonForm({ fields = 4, testID }: SkeletonFormProps) {
  return (
    <SkeletonGroup testID={testID}>
      <SkeletonFrame>
        <SkeletonBlock width="35%" height={20} />
        {Array.from({ length: fields }, (_, field) => (
          <SkeletonBlock key={field} height={56} radius="control" />
        ))}
      </SkeletonFrame>
    </SkeletonGroup>
  );
}

interface SkeletonGridProps {
  tiles?: number;
  testID?: string;
}

/** The outline of a page of tiles that is being loaded. */
export function SkeletonGrid({ tiles = 4, testID }: SkeletonGridProps) {
  return (
    <SkeletonGroup testID={testID}>
      <SkeletonTiles tiles={tiles} />
    </SkeletonGroup>
  );
}

/** The outline of a page of key figures that is being loaded. */
export function SkeletonDashboard({ testID }: { testID?: string }) {
  return (
    <SkeletonGroup testID={testID}>
      <SkeletonBlock height={176} radius="hero" />
      <SkeletonTiles tiles={4} />
      <SkeletonBlock height={220} radius="card" />
    </SkeletonGroup>
  );
}

/** An answer that comes sooner is shown at once: a shape that flashes up makes a screen restless, and slow. */
const QUICK_MS = 100;

/** Shows an outline only after a short wait, so that quick answers don't make the screen flicker. */
export function SkeletonDelay({ children }: { children: ReactNode }) {
  const [isWaiting, setIsWaiting] = useState(false);
  useEffect(() => {
    const wait = setTimeout(() => setIsWaiting(true), QUICK_MS);
    return () => clearTimeout(wait);
  }, []);
  return isWaiting && children;
}

const styles = StyleSheet.create({
  blocks: { gap: spacing.md },
  frame: { borderRadius: corners.card, gap: spacing.md },
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing.lg },
  texts: { flex: 1, gap: spacing.sm },
  tiles: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.md },
  tile: { flexGrow: 1, flexBasis: '40%' },
});
