/*
 * Draws a pressable label with an optional icon, in looks and heights picked from two tables. The
 * variant gives names of theme colours and the size gives a height and a side padding; being
 * disabled or loading then overrides the colours and blocks presses. An outer animated view
 * carries the box and the press scale, the ripple inside it takes the touches, and a row inside
 * that holds the spinner or icon and the label. `CloseButtonsContext` lets a surrounding layout
 * tighten the side padding without a prop.
 */
import { createContext, use, type ComponentProps, type ReactNode } from 'react';
import { Animated, StyleSheet, View, type StyleProp, type TextStyle, type ViewStyle } from 'react-native';
import { TouchableRipple } from 'react-native-paper';

import { useT } from '@/i18n/useLanguage';
import type { ColorName } from '@/theme/palette';
import { radius, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { SilentIcon } from '../display/SilentIcon';
import { Spinner } from '../display/Spinner';
import { Text } from '../display/Text';
import { useCrowded } from '../layout/useCrowded';
import { HIDDEN } from '../motion/hidden';
import { usePressScale } from '../motion/PressableScale';

/** True where buttons share the width of a phone: their labels stand closer to their edges. */
export const CloseButtonsContext = createContext(false);

export type ButtonVariant = 'primary' | 'tonal' | 'secondary' | 'text' | 'destructive' | 'destructiveFilled';
export type ButtonSize = 'sm' | 'md' | 'lg';

/**
 * What isn't listed here goes on to the touchable. `style` is for the outer box, `contentStyle`
 * for the row with icon and label.
 */
interface AppButtonProps extends Omit<ComponentProps<typeof TouchableRipple>, 'children' | 'style'> {
  variant?: ButtonVariant;
  size?: ButtonSize;
  /**
   * Picks the height 56 in place of 48, but only while `size` is not given.
   */
  large?: boolean;
  fullWidth?: boolean;
  /** For a text button on a line of its own: it begins where the texts above do. */
  ownLine?: boolean;
  title?: string;
  /** The label, when it is more than a text. */
  children?: ReactNode;
  icon?: string;
  /**
   * Colours label and icon, but gives way to the disabled colour while the button is off. The
   * ripple keeps the colour of the variant.
   */
  textColor?: string;
  /** Shows progress and takes no presses. */
  loading?: boolean;
  disabled?: boolean;
  /** For buttons that stand in something which moves by itself. */
  noScale?: boolean;
  maxFontSizeMultiplier?: number;
  style?: StyleProp<ViewStyle>;
  contentStyle?: StyleProp<ViewStyle>;
  labelStyle?: StyleProp<TextStyle>;
}

/**
 * Names of theme colours, looked up on each render so that the button follows its theme. Without
 * `container` there is no background.
 */
interface Look {
  container?: ColorName;
  content: ColorName;
  border?: ColorName;
}

const LOOKS: Record<ButtonVariant, Look> = {
  primary: { container: 'primary', content: 'onPrimary' },
  tonal: { container: 'primaryContainer', content: 'onPrimaryContainer' },
  secondary: { content: 'primary', border: 'outline' },
  text: { content: 'primary' },
  destructive: { content: 'error', border: 'error' },
  destructiveFilled: { container: 'error', content: 'onError' },
};

const SIZES: Record<ButtonSize, { height: number; sidePadding: number }> = {
  sm: { height: 40, sidePadding: 16 },
  md: { height: 48, sidePadding: 20 },
  lg: { height: 56, sidePadding: 24 },
};

const BORDER = 1;
const ICON_SIZE = 20;
/** Bring the small button up to the height of a touch target, and a short word without a box to its width. */
const SMALL_HIT_SLOP = { top: 4, bottom: 4 };
const TEXT_HIT_SLOP = { left: 8, right: 8 };
/** 12%, as the last two digits of a colour. */
const RIPPLE_OPACITY = '1F';

/** The text button of forms, dialogs and empty states. */
export function AppButton({
  variant = 'primary',
  size,
  large = false,
  fullWidth = false,
  ownLine = false,
  title,
  children,
  icon,
  textColor,
  loading = false,
  disabled = false,
  noScale = false,
  maxFontSizeMultiplier,
  style,
  contentStyle,
  labelStyle,
  accessibilityLabel,
  onPressIn,
  onPressOut,
  ...touchable
}: AppButtonProps) {
  const t = useT();
  const { colors } = useAppTheme();
  // Loading counts as off everywhere below, so a second press can't start the same work again
  // while it is in progress.
  const isOff = disabled || loading;
  // Only the icon gives way in a crowded place; the spinner is drawn there too.
  const shownIcon = useCrowded() ? undefined : icon;
  const { scale, pressIn, pressOut } = usePressScale(0.97, { enabled: !noScale && !isOff });

  const look = LOOKS[variant] ?? LOOKS.primary;
  const isClose = use(CloseButtonsContext);
  const { height, sidePadding } = (size && SIZES[size]) ?? SIZES[large ? 'lg' : 'md'];
  const contentColor = isOff ? colors.onSurfaceDisabled : (textColor ?? colors[look.content]);

  const label = title ?? children;
  // A label made of nodes has no text to read out here, so such a button needs an
  // `accessibilityLabel` for its progress to be announced.
  const spokenLabel = accessibilityLabel ?? (typeof label === 'string' ? label : undefined);

  // The order of styles and props matters. The scale comes after `style`, so a `transform` from
  // the caller is replaced. `touchable` comes after the props above it, so a caller can override
  // those, such as `role` or `hitSlop`. A border takes 1 from each end of the height: the row of a
  // 48 high secondary button asks for 46. The ripple colour is made by appending two digits, which
  // needs theme colours written as # and six digits.
  return (
    <Animated.View
      style={[
        styles.button,
        variant !== 'text' && styles.boxed,
        look.container && { backgroundColor: colors[isOff ? 'surfaceDisabled' : look.container] },
        look.border && { borderWidth: BORDER, borderColor: colors[isOff ? 'outlineVariant' : look.border] },
        fullWidth && styles.fullWidth,
        ownLine && styles.ownLine,
        style,
        { transform: [{ scale }] },
      ]}
    >
      <TouchableRipple
        borderless
        role="button"
        rippleColor={`${colors[look.content]}${RIPPLE_OPACITY}`}
        disabled={isOff}
        hitSlop={{
          ...(height === SIZES.sm.height && SMALL_HIT_SLOP),
          ...(variant === 'text' && TEXT_HIT_SLOP),
        }}
        accessibilityLabel={
          loading && spokenLabel ? t('common.actions.inProgress', { label: spokenLabel }) : spokenLabel
        }
        aria-busy={loading}
        onPressIn={(event) => {
          // The caller's handlers are taken out of `touchable` above; left in it, they would
          // replace these and the press scale would not run.
          pressIn();
          onPressIn?.(event);
        }}
        onPressOut={(event) => {
          pressOut();
          onPressOut?.(event);
        }}
        {...touchable}
        style={styles.touchable}
      >
        <View
          style={[
            styles.content,
            { minHeight: look.border ? height - 2 * BORDER : height },
            isClose ? styles.close : sidePaddings(variant, sidePadding, Boolean(shownIcon) || loading),
            contentStyle,
          ]}
        >
          {loading ? (
            <View {...HIDDEN}>
              <Spinner size={ICON_SIZE} color={contentColor} />
            </View>
          ) : (
            shownIcon && <SilentIcon icon={shownIcon} size={ICON_SIZE} color={contentColor} />
          )}
          <Text
            variant="labelLarge"
            selectable={false}
            maxFontSizeMultiplier={maxFontSizeMultiplier}
            style={[styles.label, ownLine && styles.startLabel, { color: contentColor }, labelStyle]}
          >
            {label}
          </Text>
        </View>
      </TouchableRipple>
    </Animated.View>
  );
}

/** An icon stands closer to the edge than a text does; the text button has no edge to keep away from. */
function sidePaddings(variant: ButtonVariant, sidePadding: number, hasIcon: boolean): ViewStyle {
  // The left padding is what `ownLine` takes back with its negative margin. Change both together,
  // or the label no longer lines up with the texts above.
  if (variant === 'text') return { paddingLeft: spacing.md, paddingRight: hasIcon ? spacing.lg : spacing.md };
  return { paddingLeft: hasIcon ? spacing.lg : sidePadding, paddingRight: sidePadding };
}

const styles = StyleSheet.create({
  button: { borderRadius: radius.control },
  boxed: { minWidth: 64 },
  fullWidth: { alignSelf: 'stretch' },
  ownLine: { alignSelf: 'flex-start', marginLeft: -spacing.md },
  touchable: { flexGrow: 1, borderRadius: radius.control },
  content: {
    flexGrow: 1,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: spacing.sm,
    paddingVertical: spacing.sm,
  },
  close: { paddingHorizontal: spacing.md },
  label: { flexShrink: 1, textAlign: 'center' },
  startLabel: { textAlign: 'left' },
});
