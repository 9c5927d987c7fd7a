/*
 * Gathers the samples of the theme on one card, a titled group for each kind. Colours and type
 * come from the two lists below, so a new role or variant shows up only once it is added there.
 * Elevation, spacing and radius run through the theme's own objects, and the identity tones
 * through TONE_ORDER, so those groups follow the theme without a change here. Colour names are
 * used as keys, so a role can be listed only once, with one colour to be read on or none.
 */
import { StyleSheet, View } from 'react-native';

import { AppCard } from '@/components/cards/AppCard';
import { Text } from '@/components/display/Text';
import { ResponsiveGrid } from '@/components/layout/ResponsiveGrid';
import type { ColorName } from '@/theme/palette';
import { spacing } from '@/theme/tokens';
import type { TextVariant } from '@/theme/typeScale';
import { useAppTheme } from '@/theme/useAppTheme';

import { ElevationScale } from './ElevationScale';
import { Group } from './Group';
import { IdentityTones } from './IdentityTones';
import { RadiusScale } from './RadiusScale';
import { SpacingScale } from './SpacingScale';
import { Swatch } from './Swatch';
import { SampleLabel } from '../SampleLabel';

/** With the colour that each is read on. */
const COLOR_ROLES: readonly (readonly [ColorName, ColorName?])[] = [
  ['primary', 'surface'],
  ['primaryContainer'],
  ['onPrimaryContainer', 'primaryContainer'],
  ['success', 'successContainer'],
  ['warning', 'warningContainer'],
  ['error', 'errorContainer'],
  ['info', 'infoContainer'],
  ['onSurface', 'surface'],
  ['onSurfaceVariant', 'surface'],
  ['outline', 'surface'],
  ['hairline'],
  ['background'],
  ['surface'],
  ['surfaceContainer'],
  ['surfaceContainerHighest'],
  ['chart1', 'surface'],
  ['chart2', 'surface'],
  ['chart3', 'surface'],
  ['chart4', 'surface'],
];

/**
 * Each text is set in the variant it is paired with, and the variant's name stands above it as
 * label and serves as key, so it may occur once. The amounts are plain text and do not pass
 * through the money format, so a change to that format does not reach them.
 */
const TYPE_SAMPLES: readonly (readonly [TextVariant, string])[] = [
  ['kpiHero', '₹53,570.00'],
  ['kpiLarge', '₹12,500.00'],
  ['kpiMedium', '42 bills'],
  ['titleLarge', 'Screen title'],
  ['titleMedium', 'Card title'],
  ['bodyLarge', 'Row title and body text'],
  ['bodyMedium', 'Descriptions and helper text'],
  ['labelLarge', 'Buttons and chips'],
];

/** Shows the colours, type and sizes of the theme in force. */
export function FoundationsSample() {
  // Used only to name the theme in the subtitle. The groups that need colours or elevations read
  // the theme themselves, so nothing has to be handed down when it switches.
  const { dark } = useAppTheme();
  return (
    <AppCard
      title="Foundations"
      subtitle={`Colour roles, type, spacing, radius, elevation and identity tones, ${dark ? 'dark' : 'light'} theme`}
    >
      <View style={styles.groups}>
        <Group title="Colour roles">
          <ResponsiveGrid minItemWidth={160} gap={spacing.md}>
            {COLOR_ROLES.map(([name, on]) => (
              <Swatch key={name} name={name} on={on} />
            ))}
          </ResponsiveGrid>
        </Group>
        <Group title="Type scale">
          {TYPE_SAMPLES.map(([variant, text]) => (
            <View key={variant}>
              <SampleLabel>{variant}</SampleLabel>
              <Text variant={variant}>{text}</Text>
            </View>
          ))}
        </Group>
        <Group title="Spacing">
          <SpacingScale />
        </Group>
        <Group title="Radius">
          <RadiusScale />
        </Group>
        <Group
          title="Elevation"
          note="Light cards cast these shadows; dark surfaces separate by tone and a hairline instead."
        >
          <ElevationScale />
        </Group>
        <Group title="Identity tones" note="Module badges, avatars and tile icons; never a status.">
          <IdentityTones />
        </Group>
      </View>
    </AppCard>
  );
}

/**
 * The distance between groups is set here and the distance within one by Group, so the samples
 * need no outer margins.
 */
const styles = StyleSheet.create({
  groups: { gap: spacing.xl },
});
