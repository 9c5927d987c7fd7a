import { StyleSheet, View } from 'react-native';

import { HIDDEN } from '@/components/motion/hidden';
import { useAppTheme } from '@/theme/useAppTheme';

const HEIGHTS = [6, 9, 12, 15, 18];

/** How loud it is; one bar stays lit, so that silence doesn't look like a dead microphone. */
export function LevelBars({ level }: { level: number }) {
  const { colors } = useAppTheme();
  const lit = Math.max(1, Math.round(level * HEIGHTS.length));
  return (
    <View {...HIDDEN} style={styles.bars}>
      {HEIGHTS.map((height, index) => (
        <View
          key={height}
          style={[
            styles.bar,
            { height, backgroundColor: index < lit ? colors.primary : colors.outlineVariant },
          ]}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  bars: { flexDirection: 'row', alignItems: 'flex-end', gap: 3, height: Math.max(...HEIGHTS) },
  bar: { width: 4, borderRadius: 2 },
});
