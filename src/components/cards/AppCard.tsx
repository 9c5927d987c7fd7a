/*
 * Lays out a card: hero top, header, body, actions and footer in a padded column, on a surface
 * that can be pressed as a whole. `AppCard` works out the inset and the chevron first, then builds
 * the content once and puts it into either a pressable or a plain view. `CardContexts` hands
 * variant, tone and inset down to what stands inside. A fade-in wrapper stands around it all and
 * takes the part of `style` that places the card, while the surface takes the rest.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import { layout, spacing } from '@/theme/tokens';
import type { ToneName } from '@/theme/tones';
import { useAppTheme } from '@/theme/useAppTheme';

import { CardContexts, cardSurface, type CardVariant } from './cardVariant';
import { HeroBackground, HeroTop } from './HeroTop';
import { HeaderAction, type HeaderActionProps } from '../buttons/HeaderAction';
import { Heading } from '../display/Heading';
import { IconBadge } from '../display/IconBadge';
import { SilentIcon } from '../display/SilentIcon';
import type { StatusTone } from '../display/statusTone';
import { useInGridCell } from '../layout/gridColumns';
import { splitPlacement } from '../layout/splitStyle';
import { useCrowded } from '../layout/useCrowded';
import { useCardPadding } from '../layout/useSurface';
import { useBillingPath } from '../motion/BillingPath';
import { FadeInView } from '../motion/FadeInView';
import { PressableScale } from '../motion/PressableScale';
import { staggerDelay } from '../motion/Stagger';

type CardPadding = 'none' | 'md' | 'lg';

/** The header shows with a title or an icon. */
interface AppCardProps extends CardHeaderProps {
  variant?: CardVariant;
  /** The colours of a tonal card. */
  tone?: StatusTone;
  /** Stands at the end, under the body. */
  actions?: ReactNode;
  /** Stands at the bottom, under a line from edge to edge. */
  footer?: ReactNode;
  /** Makes the whole card one button. */
  onPress?: () => void;
  /**
   * Counts only with `onPress`, and gives way to `right` in the header.
   */
  chevron?: boolean;
  padding?: CardPadding;
  /** The card's place among cards that enter one after another; without it the card is there at once. */
  enterIndex?: number;
  /** The label and key figure of a hero card. */
  heroTop?: ReactNode;
  /** Decorates the top of a hero card. */
  motif?: boolean;
  children?: ReactNode;
  style?: StyleProp<ViewStyle>;
  testID?: string;
  accessibilityLabel?: string;
  accessibilityHint?: string;
}

/** The surface that every grouped block of a screen stands on. */
export function AppCard({
  variant = 'elevated',
  tone = 'neutral',
  actions,
  footer,
  onPress,
  chevron = true,
  padding = 'md',
  enterIndex,
  heroTop,
  motif = false,
  children,
  style,
  testID,
  accessibilityLabel,
  accessibilityHint,
  ...header
}: AppCardProps) {
  // This is the theme of the surroundings, as `CardContexts` applies only further down. The line
  // and the chevron therefore pick their hero colours by hand.
  const theme = useAppTheme();
  const isBilling = useBillingPath();
  const isInGridCell = useInGridCell();
  const isCrowded = useCrowded();
  const inset = useCardInset(variant, padding);
  const [placement, ownLook] = splitPlacement(style);
  const isHero = variant === 'hero';
  const lineColor = isHero ? theme.colors.onHeroVariant : theme.colors.hairline;

  // A subtitle, `right` or `headerAction` without a title or icon isn't drawn.
  const hasHeader = Boolean(header.title || header.icon);
  // Drawn once: at the end of the header if there is one, otherwise beside the body.
  const chevronIcon = onPress && chevron && !header.right && (
    <SilentIcon
      icon="chevron-right"
      color={isHero ? theme.colors.onHeroVariant : theme.colors.onSurfaceVariant}
      style={isCrowded && styles.close}
    />
  );

  // Shared by both kinds of surface. `ownLook` comes last, so a caller's style wins over that of
  // the variant.
  const surface = {
    testID,
    accessibilityLabel,
    accessibilityHint,
    style: [cardSurface(theme, variant, tone), isInGridCell && styles.filling, ownLook],
  };
  // The hero background stands outside the padded view, so the inset doesn't hold it off the
  // edges. The footer undoes the inset with a negative margin and adds it again as padding: its
  // line reaches both edges while its content stays in line with the body.
  const content = (
    <>
      {isHero && <HeroBackground />}
      <CardContexts variant={variant} tone={tone} inset={inset}>
        <View style={[styles.content, { padding: inset }]}>
          {isHero && heroTop && <HeroTop motif={motif}>{heroTop}</HeroTop>}
          {hasHeader && <CardHeader {...header}>{chevronIcon}</CardHeader>}
          {chevronIcon && !hasHeader ? (
            <View style={styles.besideEachOther}>
              <View style={styles.besideChevron}>{children}</View>
              {chevronIcon}
            </View>
          ) : (
            children
          )}
          {actions && <View style={styles.actions}>{actions}</View>}
          {footer && (
            <View
              style={[
                styles.footer,
                { borderTopColor: lineColor, marginHorizontal: -inset, paddingHorizontal: inset },
              ]}
            >
              {footer}
            </View>
          )}
        </View>
      </CardContexts>
    </>
  );

  // An index of 0 is a valid place, hence the comparison with `undefined`. In a grid cell both the
  // wrapper and the surface have to grow; if only the wrapper did, the coloured surface would end
  // under its content.
  return (
    <FadeInView
      enabled={enterIndex !== undefined && !isBilling}
      delay={staggerDelay(enterIndex ?? 0)}
      style={[isInGridCell && styles.filling, placement]}
    >
      {onPress ? (
        <PressableScale {...surface} scaleTo={0.98} onPress={onPress}>
          {content}
        </PressableScale>
      ) : (
        <View {...surface}>{content}</View>
      )}
    </FadeInView>
  );
}

function useCardInset(variant: CardVariant, padding: CardPadding): number {
  // Called before the returns, since a hook must run on every render even when variant or padding
  // changes.
  const usual = useCardPadding();
  // Comes first, so a hero card keeps its inset even with the padding 'none'.
  if (variant === 'hero') return layout.cardPaddingTablet;
  if (padding === 'none') return 0;
  if (padding === 'lg') return spacing.xl;
  return usual;
}

interface CardHeaderProps {
  icon?: string;
  iconTone?: ToneName;
  title?: string;
  subtitle?: string;
  right?: ReactNode;
  headerAction?: HeaderActionProps;
}

/** Names a card; what stands in `children` closes the line. */
function CardHeader({
  icon,
  iconTone,
  title,
  subtitle,
  right,
  headerAction,
  children,
}: CardHeaderProps & { children: ReactNode }) {
  // The line may wrap: where the title leaves no room, what follows it goes below.
  return (
    <View style={styles.header}>
      {icon && <IconBadge icon={icon} tone={iconTone} />}
      <Heading title={title} subtitle={subtitle} />
      {/* Beside a title alone a chip keeps to it, beside an icon to the middle. */}
      {icon && right ? <View>{right}</View> : right}
      {headerAction && <HeaderAction {...headerAction} />}
      {children}
    </View>
  );
}

/**
 * `besideChevron` repeats the gap of `content`, since a body beside a chevron no longer stands
 * directly in that column.
 */
const styles = StyleSheet.create({
  filling: { flexGrow: 1 },
  content: { gap: spacing.md },
  besideEachOther: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  close: { marginStart: -spacing.sm },
  besideChevron: { flex: 1, gap: spacing.md },
  actions: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'flex-end', gap: spacing.sm },
  footer: { borderTopWidth: 1, paddingTop: spacing.md },
  header: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: spacing.md },
});
