/*
 * Shows each identity tone as a box in its container colour, with the name and the contrast of the
 * two colours written in the tone's own text colour. The sample is thus what it measures.
 */
import { StyleSheet, View } from 'react-native';

import { Text } from '@/components/display/Text';
import { ResponsiveGrid } from '@/components/layout/ResponsiveGrid';
import { radius, spacing } from '@/theme/tokens';
import { TONE_ORDER } from '@/theme/tones';
import { useAppTheme } from '@/theme/useAppTheme';

import { contrastText } from './contrast';

/**
 * The order comes from TONE_ORDER and the colours from the theme in force, so a tone missing from
 * that order is not shown.
 */
export function IdentityTones() {
  const { tones } = useAppTheme().app;
  return (
    <ResponsiveGrid minItemWidth={120} gap={spacing.md}>
      {TONE_ORDER.map((name) => {
        // The same pair colours the box and goes to contrastText, text colour first, so the figure
        // belongs to what is seen.
        const { container, onContainer } = tones[name];
        return (
          <View key={name} style={[styles.box, { backgroundColor: container }]}>
            <Text variant="labelLarge" style={{ color: onContainer }}>
              {name}
            </Text>
            <Text variant="bodySmall" style={{ color: onContainer }}>
              {contrastText(onContainer, container)}
            </Text>
          </View>
        );
      })}
    </ResponsiveGrid>
  );
}

const styles = StyleSheet.create({
  box: { padding: spacing.md, borderRadius: radius.control },
});
