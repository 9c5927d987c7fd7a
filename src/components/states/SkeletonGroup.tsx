/*
 * Holds placeholder blocks together as one loading indicator. It asks for a loop slot once for the
 * whole group and hands the answer down through context, so that the blocks in it pulse or rest
 * together.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';

import { ShimmerContext } from './ShimmerContext';
import { useBillingPath } from '../motion/BillingPath';
import { HIDDEN } from '../motion/hidden';
import { useLoopSlot } from '../motion/LoopRegistry';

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
  // A static group and one on the billing path still call the hook, as hooks can't be skipped, but
  // ask with `enabled` false.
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

const styles = StyleSheet.create({
  blocks: { gap: spacing.md },
});
