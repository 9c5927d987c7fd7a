/*
 * Draws a scrolling row of chips, one for each area of the gallery. It keeps no state: the parent
 * passes the active area in as `value` and hears of a press through `onChange`.
 */
import { StyleSheet, View } from 'react-native';

import { useResponsive } from '@/components/layout/useResponsive';
import { FilterChips } from '@/components/lists/FilterChips';
import { layout, spacing } from '@/theme/tokens';

import type { AreaId } from './areaAt';

interface JumpBarProps {
  value: AreaId;
  onChange: (id: AreaId) => void;
}

/**
 * The type refuses an unknown id but doesn't notice a missing one, so a new area needs its entry
 * here by hand.
 */
const AREAS: readonly { value: AreaId; label: string }[] = [
  { value: 'foundations', label: 'Foundations' },
  { value: 'components', label: 'Components' },
  { value: 'dataviz', label: 'Data viz' },
  { value: 'feedback', label: 'Feedback' },
  { value: 'motion', label: 'Motion' },
];

/** Shows which area is being read, and leads to the others. */
export function JumpBar({ value, onChange }: JumpBarProps) {
  const { gutter } = useResponsive();
  return (
    <View style={styles.strip}>
      <FilterChips
        scroll
        animate={false}
        options={AREAS}
        value={value}
        onChange={onChange}
        inset={gutter}
        testID="design-jump"
      />
    </View>
  );
}

/**
 * Full width up to the content's maximum, then centered; without the width, `alignSelf` would
 * shrink the strip to its chips.
 */
const styles = StyleSheet.create({
  strip: {
    width: '100%',
    maxWidth: layout.maxContentWidth,
    alignSelf: 'center',
    paddingTop: spacing.sm,
    paddingBottom: spacing.xs,
  },
});
