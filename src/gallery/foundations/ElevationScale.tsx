/*
 * Draws one box for each elevation of the theme in force, labelled with its name, so a level added
 * to the theme appears here by itself.
 */
import { StyleSheet, View } from 'react-native';

import { Text } from '@/components/display/Text';
import { ResponsiveGrid } from '@/components/layout/ResponsiveGrid';
import { radius, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

/**
 * The elevation is a style of its own and comes last in the list, so what it sets wins over the
 * box and its surface colour.
 */
export function ElevationScale() {
  const { app, colors } = useAppTheme();
  return (
    <ResponsiveGrid minItemWidth={96} gap={spacing.lg}>
      {Object.entries(app.elevation).map(([name, raised]) => (
        <View key={name} style={[styles.box, { backgroundColor: colors.surface }, raised]}>
          <Text variant="labelLarge">{name}</Text>
        </View>
      ))}
    </ResponsiveGrid>
  );
}

const styles = StyleSheet.create({
  box: { minHeight: 56, padding: spacing.md, borderRadius: radius.control },
});
