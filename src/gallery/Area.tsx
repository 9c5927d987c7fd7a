import type { ReactNode } from 'react';
import { StyleSheet, View, type LayoutChangeEvent } from 'react-native';

import { spacing } from '@/theme/tokens';

import type { AreaId } from './areaAt';

interface AreaProps {
  id: AreaId;
  onMeasure: (id: AreaId, event: LayoutChangeEvent) => void;
  children: ReactNode;
}

/** A part of the gallery that the bar at the top jumps to. */
export function Area({ id, onMeasure, children }: AreaProps) {
  return (
    <View style={styles.area} onLayout={(event) => onMeasure(id, event)} testID={`design-area-${id}`}>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  area: { gap: spacing.lg },
});
