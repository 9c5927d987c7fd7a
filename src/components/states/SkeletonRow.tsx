/*
 * Draws one placeholder row: an optional leading shape, one or two lines of text, and a short
 * block at the end.
 */
import { StyleSheet, View } from 'react-native';

import { spacing } from '@/theme/tokens';

import { SkeletonBlock } from './SkeletonBlock';

export type SkeletonLeading = 'icon' | 'avatar' | 'none';

interface SkeletonRowProps {
  leading?: SkeletonLeading;
  lines?: 1 | 2;
}

/**
 * Shared by the circle and the square, so that the texts start at the same place with either.
 */
const LEADING_SIZE = 40;

/** The shape of a list row. */
export function SkeletonRow({ leading = 'icon', lines = 2 }: SkeletonRowProps) {
  // A `leading` passed on as undefined still gives the icon, as defaults apply to undefined; only
  // 'none' leaves it out.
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

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing.lg },
  texts: { flex: 1, gap: spacing.sm },
});
