import type { Ref } from 'react';
import { View } from 'react-native';

import { SyncStatusIndicator } from '@/components/feedback/SyncStatusIndicator';
import { useContainerPadding } from '@/components/layout/useSurface';

interface SyncRowProps {
  /** Takes the focus back when the details close. */
  syncRef: Ref<View>;
  onPress: () => void;
}

/** A sample of a row that runs from edge to edge of its card. */
export function SyncRow({ syncRef, onPress }: SyncRowProps) {
  const inset = useContainerPadding();
  return (
    <View ref={syncRef} collapsable={false} style={{ marginHorizontal: -inset }}>
      <SyncStatusIndicator variant="row" onPress={onPress} style={{ paddingHorizontal: inset }} />
    </View>
  );
}
