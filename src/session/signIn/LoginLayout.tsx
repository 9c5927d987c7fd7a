/*
 * Arranges the sign-in form, given as children, together with the brand according to the window.
 * LoginLayout picks between CardLayout, which puts the form on a card beside or below the brand,
 * and PhoneLayout, which puts it on a sheet that overlaps a coloured band. Both paint Backdrop
 * first and lay a transparent ScreenContainer over it. In PhoneLayout the measured height of the
 * brand flows back into the height of the band, so the two stay in step.
 */
import { useState, type ReactNode } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { Icon } from 'react-native-paper';
import { Defs, LinearGradient, Rect, Stop, Svg } from 'react-native-svg';

import { Text } from '@/components/display/Text';
import { ScreenContainer } from '@/components/layout/ScreenContainer';
import { useKeyboardVisible } from '@/components/layout/useKeyboard';
import { useMeasured } from '@/components/layout/useMeasured';
import { useResponsive, useSafeInsets } from '@/components/layout/useResponsive';
import { FadeInView } from '@/components/motion/FadeInView';
import { HIDDEN } from '@/components/motion/hidden';
import type { TextKey } from '@/i18n/translate';
import { useT } from '@/i18n/useLanguage';
import { Logo } from '@/platform/Logo';
import { layout, radius, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

/**
 * Shared by the card and the sheet, so the form enters in the same way in either layout.
 */
const ENTRANCE = { duration: 250, from: { translateY: 24 } };
/**
 * Applies to landscape windows that aren't classed as expanded; an expanded one is split whatever
 * its width.
 */
const SPLIT_MIN_WIDTH = 720;
const SPLIT_MAX_WIDTH = 1040;

/** Share of a phone's window that the brand takes above the form. */
const BRAND_SHARE = 0.34;
/**
 * The sheet is pulled up by this much over the brand block. The block's bottom padding includes
 * the same amount, so the brand isn't covered and stays centred in the part that shows.
 */
const SHEET_OVERLAP = 24;

/**
 * The brand with the sign-in form: side by side, one above the other, or as a band over a sheet, as the
 * window allows.
 */
export function LoginLayout({ children }: { children: ReactNode }) {
  const { sizeClass, width, height } = useResponsive();
  // A window of 740 by 360 is split because it is wider than high and reaches 720; one of 740 by
  // 1000 is split only if its class is expanded.
  const isSplit = sizeClass === 'expanded' || (width > height && width >= SPLIT_MIN_WIDTH);
  if (isSplit) return <CardLayout split>{children}</CardLayout>;
  // Both card forms are the same component, so the form stays mounted when the window changes
  // between them. A change to or from PhoneLayout mounts it anew, so what must outlast that has to
  // be held above this component, as LoginScreen does with the username and password.
  if (sizeClass !== 'compact') return <CardLayout>{children}</CardLayout>;
  return <PhoneLayout>{children}</PhoneLayout>;
}

function CardLayout({ split = false, children }: { split?: boolean; children: ReactNode }) {
  const { colors, app } = useAppTheme();
  // Kept apart from the static styles because the colour and the elevation depend on the theme.
  const card = { backgroundColor: colors.surface, ...app.elevation.e4 };
  return (
    <View style={[styles.window, { backgroundColor: colors.heroEnd }]}>
      <Backdrop style={StyleSheet.absoluteFill} />
      <ScreenContainer testID="login-screen" topInset style={styles.clear} contentStyle={styles.centre}>
        <View style={split ? styles.split : styles.stacked}>
          <View style={split && styles.besideForm}>
            <Brand detailed={split} />
          </View>
          <FadeInView {...ENTRANCE} style={[styles.card, card]}>
            {children}
          </FadeInView>
        </View>
      </ScreenContainer>
    </View>
  );
}

/**
 * The window has the sheet's colour, so the area below the band and the sheet look like one
 * surface.
 */
function PhoneLayout({ children }: { children: ReactNode }) {
  const { colors } = useAppTheme();
  const { height } = useResponsive();
  const { top } = useSafeInsets();
  // While the keyboard is up the logo goes and the minimum height falls to 0, so the brand shrinks
  // to its text and the form moves up.
  const isTyping = useKeyboardVisible().visible;
  // The inset comes off because the band's height adds it again. A window 800 high with an inset
  // of 40 gives 272 - 40 = 232; the outer max keeps a very low window from going negative. Until
  // the block has been measured, this value also stands in for its height.
  const minHeight = isTyping ? 0 : Math.max(0, height * BRAND_SHARE - top);
  // On a low window, or in large type, the brand needs more than its share.
  const [brandHeight = minHeight, measure] = useMeasured('height');
  // With an inset of 40 and a block of 232 the band is 40 + 232 + 48 = 320 high. The sheet begins
  // 24 above the block's end, so the band runs on beneath its rounded corners; otherwise the
  // window's colour would show there.
  return (
    <View style={[styles.window, { backgroundColor: colors.surface }]}>
      <Backdrop style={[styles.band, { height: top + brandHeight + 2 * SHEET_OVERLAP }]} />
      <ScreenContainer testID="login-screen" topInset style={styles.clear} contentStyle={styles.edgeToEdge}>
        <View onLayout={measure} style={[styles.brandBlock, { minHeight }]}>
          <Brand hasLogo={!isTyping} />
        </View>
        <FadeInView {...ENTRANCE} style={[styles.sheet, { backgroundColor: colors.surface }]}>
          <View style={styles.sheetContent}>{children}</View>
        </FadeInView>
      </ScreenContainer>
    </View>
  );
}

/** The brand's green behind the sign-in, a little darker towards its foot. */
function Backdrop({ style }: { style?: StyleProp<ViewStyle> }) {
  const { colors } = useAppTheme();
  // The SVG needs dimensions in numbers, so it waits for the first layout; until then the plain
  // background fills the area.
  const [size, setSize] = useState<{ width: number; height: number } | null>(null);
  return (
    <View
      {...HIDDEN}
      onLayout={({ nativeEvent: { layout } }) => {
        // A later layout, as when the band changes height with the keyboard, replaces the size and
        // redraws the gradient to fit.
        if (Number.isFinite(layout.width) && Number.isFinite(layout.height)) setSize(layout);
      }}
      style={[style, styles.behind, { backgroundColor: colors.hero }]}
    >
      {size && (
        <Svg width={size.width} height={size.height}>
          <Defs>
            <LinearGradient
              id="loginBackdrop"
              gradientUnits="userSpaceOnUse"
              x1={0}
              y1={0}
              x2={size.width * 0.35}
              y2={size.height}
            >
              <Stop offset={0} stopColor={colors.hero} />
              <Stop offset={1} stopColor={colors.heroEnd} />
            </LinearGradient>
          </Defs>
          <Rect width={size.width} height={size.height} fill="url(#loginBackdrop)" />
        </Svg>
      )}
    </View>
  );
}

/**
 * Rendered in this order, and only when the brand is detailed, which is the split layout.
 */
const FEATURES: { icon: string; text: TextKey }[] = [
  { icon: 'receipt-text-outline', text: 'auth.login.featureBills' },
  { icon: 'package-variant-closed', text: 'auth.login.featureStock' },
  { icon: 'chart-box-outline', text: 'auth.login.featureGst' },
];

interface BrandProps {
  /** Aligned to the start, with what the product does. */
  detailed?: boolean;
  /** Above a keyboard the form needs its room. */
  hasLogo?: boolean;
}

/** Logo, name and tagline on the green of the sign-in. */
function Brand({ detailed = false, hasLogo = true }: BrandProps) {
  const t = useT();
  const { colors } = useAppTheme();
  // Sets the children's position, while textAlign sets the lines within a text; 'auto' leaves that
  // to the direction of the writing.
  const alignment = detailed ? styles.start : styles.centred;
  const textAlign = detailed ? 'auto' : 'center';
  return (
    <View style={[styles.brand, alignment]}>
      {hasLogo && (
        <FadeInView duration={250} from={{ translateY: 0, scale: 0.9 }} style={styles.logoTile}>
          <Halo cornerRadius={radius.sheet} />
          <Logo size={88} testID="login-logo" />
        </FadeInView>
      )}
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
 * Takes its size from the parent, so the parent's fixed width and height decide the tile; only the
 * corner radius varies between logo and icons.
 */
function Halo({ cornerRadius }: { cornerRadius: number }) {
  const { colors } = useAppTheme();
  return (
    <View {...HIDDEN} style={[styles.halo, { borderRadius: cornerRadius, backgroundColor: colors.onHero }]} />
  );
}

/**
 * The contents grow to fill the window: on cards this centres them vertically, and on a phone it
 * lets the sheet reach the bottom even when the form is short.
 */
const styles = StyleSheet.create({
  window: { flex: 1 },
  clear: { backgroundColor: 'transparent' },
  centre: { flexGrow: 1, justifyContent: 'center' },
  split: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'center',
    width: '100%',
    maxWidth: SPLIT_MAX_WIDTH,
    gap: spacing.xxxl,
  },
  besideForm: { flex: 1 },
  stacked: { alignItems: 'center', gap: spacing.xxl },
  card: {
    flexShrink: 1,
    width: '100%',
    maxWidth: layout.authCardWidth,
    borderRadius: radius.sheet,
    padding: spacing.xl,
  },
  band: { position: 'absolute', top: 0, left: 0, right: 0 },
  edgeToEdge: { flexGrow: 1, padding: 0, gap: 0 },
  brandBlock: {
    justifyContent: 'center',
    paddingTop: spacing.md,
    paddingBottom: SHEET_OVERLAP + spacing.md,
  },
  sheet: {
    flexGrow: 1,
    marginTop: -SHEET_OVERLAP,
    borderTopLeftRadius: radius.sheet,
    borderTopRightRadius: radius.sheet,
    padding: spacing.xl,
    alignItems: 'center',
  },
  sheetContent: { width: '100%', maxWidth: layout.authCardWidth },
  behind: { pointerEvents: 'none', overflow: 'hidden' },
  brand: { gap: spacing.lg },
  start: { alignItems: 'flex-start' },
  centred: { alignItems: 'center' },
  logoTile: { width: 104, height: 104, alignItems: 'center', justifyContent: 'center' },
  halo: { ...StyleSheet.absoluteFill, opacity: 0.14 },
  feature: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  featureIcon: { width: 40, height: 40, alignItems: 'center', justifyContent: 'center' },
  featureText: { flexShrink: 1 },
});
