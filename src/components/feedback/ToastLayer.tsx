import { Pressable, StyleSheet, View } from 'react-native';
import { Snackbar } from 'react-native-paper';

import { useT } from '@/i18n/useLanguage';
import type { ColorName } from '@/theme/palette';
import { layout, radius, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { NOTICE_ICON_SIZE, type NoteTone } from './Notice';
import type { ToastOptions } from './useSnackbar';
import { AppButton } from '../buttons/AppButton';
import { ACTION_ICONS, STATUS_ICONS } from '../display/icons';
import { SilentIcon } from '../display/SilentIcon';
import { Text } from '../display/Text';
import { useBottomInset } from '../layout/useBottomCover';
import { useResponsive, useSafeInsets } from '../layout/useResponsive';

export interface Toast extends ToastOptions {
  message: string;
  isVisible: boolean;
  /** One number for all toasts that follow each other without a pause. */
  appearance: number;
  /** How far from the window's upper edge the press was that brought the toast. */
  pressedAt?: number;
}

interface ToastLook {
  background: ColorName;
  text: ColorName;
  action: ColorName;
  icon?: string;
  mark?: ColorName;
}

const LOOKS: Record<NoteTone, ToastLook> = {
  neutral: { background: 'inverseSurface', text: 'inverseOnSurface', action: 'inversePrimary' },
  info: {
    background: 'inverseSurface',
    text: 'inverseOnSurface',
    action: 'inversePrimary',
    icon: STATUS_ICONS.info,
    mark: 'inverseInfo',
  },
  success: {
    background: 'success',
    text: 'onSuccess',
    action: 'onSuccess',
    icon: STATUS_ICONS.success,
  },
  warning: { background: 'warning', text: 'onWarning', action: 'onWarning', icon: STATUS_ICONS.warning },
  error: { background: 'error', text: 'onError', action: 'onError', icon: STATUS_ICONS.error },
};

interface ToastLayerProps {
  toast: Toast;
  onDismiss: (toast: Toast) => void;
}

/** Draws the app's one toast. */
export function ToastLayer({ toast, onDismiss }: ToastLayerProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const { height, sizeClass } = useResponsive();
  const inset = useBottomInset();
  const safe = useSafeInsets();

  const look = LOOKS[toast.tone ?? 'neutral'] ?? LOOKS.neutral;
  const { actionLabel, onAction, secondaryLabel, onSecondary } = toast;
  const actionColor = colors[look.action];
  const dismiss = () => onDismiss(toast);
  // Beside two buttons a phone has no room for words.
  const isStacked = sizeClass === 'compact' && Boolean(secondaryLabel);
  const secondary = secondaryLabel && (
    <AppButton
      variant="text"
      title={secondaryLabel}
      textColor={actionColor}
      onPress={onSecondary}
      style={isStacked ? undefined : styles.secondary}
    />
  );

  return (
    <Snackbar
      // The kit's snackbar forgets to come back when it is called while it leaves.
      key={toast.appearance}
      testID="toast"
      visible={toast.isVisible}
      duration={Infinity}
      onDismiss={dismiss}
      accessibilityLiveRegion="none"
      action={
        actionLabel && !isStacked
          ? {
              label: actionLabel,
              onPress: onAction,
              textColor: actionColor,
              contentStyle: styles.action,
            }
          : undefined
      }
      icon={ACTION_ICONS.close}
      onIconPress={toast.tone === 'error' ? dismiss : undefined}
      iconAccessibilityLabel={t('common.actions.dismissMessage')}
      theme={{ colors: { inverseOnSurface: colors[look.text] } }}
      wrapperStyle={[
        styles.place,
        {
          bottom: footOf({ height, inset, pressedAt: toast.pressedAt }),
          paddingBottom: inset === 0 ? safe.bottom : 0,
          paddingHorizontal: Math.max(spacing.lg, safe.left, safe.right),
        },
      ]}
      style={[styles.toast, { backgroundColor: colors[look.background] }]}
    >
      {/* What only tells something goes at a tap, for it may lie over what comes next. */}
      <Pressable
        accessible={false}
        tabIndex={-1}
        onPress={actionLabel || secondaryLabel ? undefined : dismiss}
        style={styles.row}
      >
        {look.icon && (
          <SilentIcon icon={look.icon} size={NOTICE_ICON_SIZE} color={colors[look.mark ?? look.text]} />
        )}
        <View aria-live="polite" style={styles.message}>
          <Text variant="bodyMedium" style={{ color: colors[look.text] }}>
            {toast.message}
          </Text>
        </View>
        {!isStacked && secondary}
      </Pressable>
      {isStacked && (
        <View style={styles.below}>
          {secondary}
          {actionLabel && (
            <AppButton
              variant="text"
              title={actionLabel}
              textColor={actionColor}
              onPress={() => {
                onAction?.();
                dismiss();
              }}
            />
          )}
        </View>
      )}
    </Snackbar>
  );
}

interface Window {
  height: number;
  /** How much of the window's bottom is covered. */
  inset: number;
  /** How far from the window's upper edge the press was. */
  pressedAt?: number;
}

/** The height of a toast with two lines and the room around them. */
const USUAL_HEIGHT = 84;
const FINGER = 32;

/** The toast stands above whatever covers the bottom of the window, and above what was just pressed there, if it fits. */
function footOf({ height, inset, pressedAt = 0 }: Window): number {
  const press = height - pressedAt;
  const isInTheWay = press > inset && press < inset + USUAL_HEIGHT;
  const hasRoomAbove = press + FINGER + USUAL_HEIGHT < height;
  return isInTheWay && hasRoomAbove ? press + FINGER : inset + spacing.sm;
}

const styles = StyleSheet.create({
  place: { alignItems: 'center' },
  toast: { width: '100%', maxWidth: layout.dialogMaxWidth, margin: 0, borderRadius: radius.control },
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  message: { flex: 1 },
  /** As high as a finger, without making the toast higher than its text does. */
  secondary: { marginVertical: -spacing.md },
  action: { minHeight: 48 },
  below: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'flex-end', marginBottom: -spacing.sm },
});
