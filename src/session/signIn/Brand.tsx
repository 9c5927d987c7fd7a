/*
 * Draws the brand block in two forms, chosen by one flag: centred with the tagline, or aligned to
 * the start with larger tagline text and a list of features. Halo supplies the translucent tile
 * behind the logo and behind the feature icons. Colours come from the theme's set for content on
 * the hero background, so the block needs such a background behind it.
 */
import { StyleSheet, View } from 'react-native';
import { Icon } from 'react-native-paper';

import { Text } from '@/components/display/Text';
import { FadeInView } from '@/components/motion/FadeInView';
import { HIDDEN } from '@/components/motion/hidden';
import type { TextKey } from '@/i18n/translate';
import { useT } from '@/i18n/useLanguage';
import { Logo } from '@/platform/Logo';
import { radius, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

/**
 * The text key doubles as the React key of its row, so it must not occur twice.
 */
const FEATURES: { icon: string; text: TextKey }[] = [
  { icon: 'receipt-text-outline', text: 'auth.login.featureBills' },
  { icon: 'package-variant-closed', text: 'auth.login.featureStock' },
  { icon: 'chart-box-outline', text: 'auth.login.featureGst' },
];

interface BrandProps {
  /** Aligned to the start, with what the product does. */
  detailed?: boolean;
}

/** Logo, name and tagline on the green of the sign-in. */
export function Brand({ detailed = false }: BrandProps) {
  const t = useT();
  const { colors } = useAppTheme();
  // Used for the outer block and again for the name and tagline, so that both levels line up. The
  // text needs its own alignment as well, because a wrapped line isn't moved by alignItems.
  const alignment = detailed ? styles.start : styles.centre;
  const textAlign = detailed ? 'auto' : 'center';
  return (
    <View style={[styles.brand, alignment]}>
      <FadeInView duration={250} from={{ translateY: 0, scale: 0.9 }} style={styles.logoTile}>
        <Halo cornerRadius={radius.sheet} />
        <Logo size={88} testID="login-logo" />
      </FadeInView>
      <View style={alignment}>
        <Text role="heading" variant="displaySmall" style={{ color: colors.onHero, textAlign }}>
          Tarvelo
        </Text>
        <Text
          variant={detailed ? 'bodyLarge' : 'bodyMedium'}
          style={{ color: colors.onHeroVariant, textAlign }}
        >
          {t('auth.login.tagline')}
        </Text>
      </View>
      {detailed &&
        FEATURES.map(({ icon, text }) => (
          <View key={text} style={styles.feature}>
            <View {...HIDDEN} style={styles.featureIcon}>
              <Halo cornerRadius={radius.control} />
              <Icon source={icon} size={22} color={colors.onHero} />
            </View>
            <Text variant="bodyLarge" style={[styles.featureText, { color: colors.onHero }]}>
              {t(text)}
            </Text>
          </View>
        ))}
    </View>
  );
}

/**
 * Fills its parent and has to come before the logo or icon, since later siblings are painted on
 * top. The opacity sits on this separate view so that it doesn't fade the content too.
 */
function Halo({ cornerRadius }: { cornerRadius: number }) {
  const { colors } = useAppTheme();
  return (
    <View {...HIDDEN} style={[styles.halo, { borderRadius: cornerRadius, backgroundColor: colors.onHero }]} />
  );
}

/**
 * The logo of 88 in a tile of 104 leaves a rim of 8 on each side.
 */
const styles = StyleSheet.create({
  brand: { gap: spacing.lg },
  start: { alignItems: 'flex-start' },
  centre: { alignItems: 'center' },
  logoTile: { width: 104, height: 104, alignItems: 'center', justifyContent: 'center' },
  halo: { ...StyleSheet.absoluteFill, opacity: 0.14 },
  feature: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  featureIcon: { width: 40, height: 40, alignItems: 'center', justifyContent: 'center' },
  featureText: { flexShrink: 1 },
});
