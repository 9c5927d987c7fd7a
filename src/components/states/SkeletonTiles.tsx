/*
 * Lays out placeholder tiles that wrap two to a row.
 */
import { StyleSheet, View } from 'react-native';

import { spacing } from '@/theme/tokens';

import { SkeletonBlock } from './SkeletonBlock';

/** Tiles in pairs. */
export function SkeletonTiles({ tiles }: { tiles: number }) {
  return (
    <View style={styles.tiles}>
      {Array.from({ length: tiles }, (_, tile) => (
        <SkeletonBlock key={tile} width="auto" height={96} radius="card" style={styles.tile} />
      ))}
    </View>
  );
}

/**
 * Two tiles of 40% fit beside each other and grow into the rest; a third would need 120%, so it
 * wraps.
 */
const styles = StyleSheet.create({
  tiles: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.md },
  tile: { flexGrow: 1, flexBasis: '40%' },
});
