/*
 * Draws a square button that shows an icon, or a spinner of the same size while it loads. The
 * variant and `selected` choose one of three colour tables, the tone picks the row in it, and a
 * disabled or loading button swaps those colours for the disabled ones. Props that it doesn't use
 * itself go on to the touchable.
 */
import type { ComponentProps } from 'react';
import { StyleSheet, type StyleProp, type ViewStyle } from 'react-native';
import { ActivityIndicator, Icon, TouchableRipple } from 'react-native-paper';

import { chosenState } from '@/platform/controls';
import type { ColorName } from '@/theme/palette';
import { radius } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import type { ButtonSize } from './AppButton';

type IconButtonTone = 'default' | 'error';

interface AppIconButtonProps extends Omit<ComponentProps<typeof TouchableRipple>, 'children' | 'style'> {
  icon: string;
  /** The button's only name for whoever can't see the icon. */
  accessibilityLabel: string;
  variant?: 'standard' | 'filled' | 'tonal' | 'outlined';
  size?: ButtonSize;
  tone?: IconButtonTone;
  iconSize?: number;
  /**
   * Left out, the button reports no chosen state at all; `false` reports that it is not chosen.
   */
  selected?: boolean;
  loading?: boolean;
  style?: StyleProp<ViewStyle>;
}

interface Look {
  container?: ColorName;
  content: ColorName;
}

const FILLED: Record<IconButtonTone, Look> = {
  default: { container: 'primary', content: 'onPrimary' },
  error: { container: 'error', content: 'onError' },
};

const TONAL: Record<IconButtonTone, Look> = {
  default: { container: 'primaryContainer', content: 'onPrimaryContainer' },
  error: { container: 'errorContainer', content: 'onErrorContainer' },
};

/**
 * There is no container here, so these buttons get no background, not even the disabled one.
 */
const PLAIN: Record<IconButtonTone, Look> = {
  default: { content: 'onSurfaceVariant' },
  error: { content: 'error' },
};

/**
 * With the hit slop of 4 on every side the 40 of `sm` come to 48, as large as `md`.
 */
const SIDES: Record<ButtonSize, number> = { sm: 40, md: 48, lg: 56 };
/** Brings the small button up to the size of a touch target. */
const SMALL_HIT_SLOP = 4;

/**
 * The icon-only button of headers, rows and banners. The library's own one wraps each button in a surface,
 * which makes long bills slow: each line has four buttons.
 */
export function AppIconButton({
  icon,
  variant = 'standard',
  size = 'md',
  tone = 'default',
  selected,
  disabled = false,
  loading = false,
  iconSize = 24,
  style,
  ...button
}: AppIconButtonProps) {
  const { colors } = useAppTheme();
  const isIdle = disabled || loading;
  // A filled button keeps its look when selected; a standard or outlined one turns tonal, and the
  // outline goes.
  const looks = variant === 'filled' ? FILLED : variant === 'tonal' || selected ? TONAL : PLAIN;
  const { container, content } = looks[tone];
  const color = colors[isIdle ? 'onSurfaceDisabled' : content];
  const side = SIDES[size] ?? SIDES.md;
  const isOutlined = variant === 'outlined' && !selected;

  // Props in `button` come after the defaults and replace them, the chosen state included. `style`
  // is put together last, with the caller's own at its end, so that it can change the size or the
  // corners.
  return (
    <TouchableRipple
      borderless
      centered
      role="button"
      aria-disabled={isIdle}
      disabled={isIdle}
      rippleColor={colors.pressedOverlay}
      hitSlop={side === SIDES.sm ? SMALL_HIT_SLOP : undefined}
      {...(selected === undefined ? undefined : chosenState('button', selected))}
      {...button}
      style={[
        styles.button,
        { width: side, height: side, borderRadius: variant === 'standard' ? radius.pill : radius.control },
        container && { backgroundColor: colors[isIdle ? 'surfaceDisabled' : container] },
        isOutlined && { borderWidth: 1, borderColor: colors[disabled ? 'outlineVariant' : 'outline'] },
        style,
      ]}
    >
      {loading ? (
        <ActivityIndicator size={iconSize} color={color} />
      ) : (
        <Icon source={icon} size={iconSize} color={color} />
      )}
    </TouchableRipple>
  );
}

const styles = StyleSheet.create({
  button: { alignItems: 'center', justifyContent: 'center' },
});
