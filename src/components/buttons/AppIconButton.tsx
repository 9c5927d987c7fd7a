import type { ComponentProps } from 'react';
import { StyleSheet, type StyleProp, type ViewStyle } from 'react-native';
import { IconButton } from 'react-native-paper';

import { chosenState } from '@/platform/chosenState';
import type { ColorName } from '@/theme/palette';
import { radius } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import type { ButtonSize } from './AppButton';

type KitButtonProps = ComponentProps<typeof IconButton>;
type IconButtonTone = 'default' | 'error';

interface AppIconButtonProps extends Omit<KitButtonProps, 'mode' | 'size' | 'style'> {
  icon: string;
  /** The button's only name for whoever can't see the icon. */
  accessibilityLabel: string;
  variant?: 'standard' | 'filled' | 'tonal' | 'outlined';
  size?: ButtonSize;
  tone?: IconButtonTone;
  iconSize?: number;
  style?: StyleProp<ViewStyle>;
}

interface Look {
  mode?: KitButtonProps['mode'];
  container?: ColorName;
  content: ColorName;
}

const FILLED: Record<IconButtonTone, Look> = {
  default: { mode: 'contained', container: 'primary', content: 'onPrimary' },
  error: { mode: 'contained', container: 'error', content: 'onError' },
};

const TONAL: Record<IconButtonTone, Look> = {
  default: { mode: 'contained-tonal', container: 'primaryContainer', content: 'onPrimaryContainer' },
  error: { mode: 'contained-tonal', container: 'errorContainer', content: 'onErrorContainer' },
};

const PLAIN: Record<IconButtonTone, Look> = {
  default: { content: 'onSurfaceVariant' },
  error: { content: 'error' },
};

const SIDES: Record<ButtonSize, number> = { sm: 40, md: 48, lg: 56 };
/** Brings the small button up to the size of a touch target. */
const SMALL_HIT_SLOP = 4;

/** The icon-only button of headers, rows and banners. */
export function AppIconButton({
  variant = 'standard',
  size = 'md',
  tone = 'default',
  selected,
  disabled = false,
  loading = false,
  iconSize = 24,
  style,
  ...kitProps
}: AppIconButtonProps) {
  const { colors } = useAppTheme();
  const looks = variant === 'filled' ? FILLED : variant === 'tonal' || selected ? TONAL : PLAIN;
  const { mode, container, content } = looks[tone];
  const side = SIDES[size] ?? SIDES.md;
  const corner = { borderRadius: variant === 'standard' ? radius.pill : radius.control };
  const isOutlined = variant === 'outlined' && !selected;

  return (
    <IconButton
      mode={mode}
      size={iconSize}
      containerColor={container ? colors[container] : 'transparent'}
      iconColor={colors[content]}
      rippleColor={colors.pressedOverlay}
      selected={selected}
      disabled={disabled || loading}
      loading={loading}
      hitSlop={side === SIDES.sm ? SMALL_HIT_SLOP : undefined}
      contentStyle={corner}
      {...(selected === undefined ? undefined : chosenState('button', selected))}
      {...kitProps}
      style={[
        styles.button,
        corner,
        { width: side, height: side },
        isOutlined && { borderWidth: 1, borderColor: colors[disabled ? 'outlineVariant' : 'outline'] },
        style,
      ]}
    />
  );
}

const styles = StyleSheet.create({
  // What lies around the button belongs to it, too: the small one's touch area, and the focus ring.
  button: { margin: 0, borderWidth: 0, overflow: 'visible' },
});
