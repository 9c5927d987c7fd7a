import type { ReactNode } from 'react';
import { StyleSheet, View, type ViewProps } from 'react-native';
import { Icon } from 'react-native-paper';

import { useTabBarHeight } from '@/navigation/useBarHeights';
import { Logo } from '@/platform/Logo';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { AppButton } from '../buttons/AppButton';
import { toneColors, type StatusTone } from '../display/statusTone';
import { Text } from '../display/Text';
import { useKeyboardVisible } from '../layout/useKeyboard';
import { useResponsive } from '../layout/useResponsive';
import { useBillingPath } from '../motion/BillingPath';
import { FadeInView } from '../motion/FadeInView';
import { HIDDEN } from '../motion/hidden';

interface EmptyStateProps {
  icon?: string;
  title: string;
  body?: string;
  actionLabel?: string;
  actionIcon?: string;
  onAction?: () => void;
  actionTestID?: string;
  secondaryActionLabel?: string;
  onSecondaryAction?: () => void;
  secondaryActionTestID?: string;
  tone?: StatusTone;
  /** For a panel or a part of a page. */
  compact?: boolean;
  illustration?: 'icon' | 'logo';
  testID?: string;
}

/** Says that there is nothing to show, and what can be done about it. */
export function EmptyState({
  icon = 'inbox-outline',
  title,
  body,
  actionLabel,
  actionIcon,
  onAction,
  actionTestID,
  secondaryActionLabel,
  onSecondaryAction,
  secondaryActionTestID,
  tone,
  compact = false,
  illustration,
  testID,
}: EmptyStateProps) {
  const isMoving = !useBillingPath();
  const hasAction = Boolean(actionLabel && onAction);

  return (
    <StateFrame compact={compact} testID={testID}>
      <FadeInView enabled={isMoving} from={{ translateY: 0, scale: 0.92 }}>
        <StateArt icon={icon} tone={tone} compact={compact} illustration={illustration} />
      </FadeInView>
      <FadeInView enabled={isMoving} delay={60}>
        <StateText title={title} body={body} compact={compact}>
          {hasAction && (
            <AppButton
              title={actionLabel}
              icon={actionIcon}
              onPress={onAction}
              testID={actionTestID}
              style={styles.action}
            />
          )}
          {secondaryActionLabel && onSecondaryAction && (
            <AppButton
              variant="text"
              title={secondaryActionLabel}
              onPress={onSecondaryAction}
              testID={secondaryActionTestID}
              style={hasAction ? styles.underAction : styles.underText}
            />
          )}
        </StateText>
      </FadeInView>
    </StateFrame>
  );
}

interface StateFrameProps extends ViewProps {
  /** As high as its content, in place of the whole space. */
  compact: boolean;
}

/** Centres the words of an empty or failed state in its space. */
export function StateFrame({ compact, ...view }: StateFrameProps) {
  return <View style={[styles.frame, compact ? styles.compact : styles.full]} {...view} />;
}

interface StateArtProps {
  icon: string;
  tone?: StatusTone;
  compact?: boolean;
  illustration?: 'icon' | 'logo';
}

/** The height that a large picture above the words needs, and any, in letters of the normal size. */
const ROOM = { large: 680, any: 480 };

/** The picture over the words of an empty or failed state. In a low window the words come first. */
export function StateArt({ icon, tone = 'primary', compact = false, illustration = 'icon' }: StateArtProps) {
  const { colors } = useAppTheme();
  const { height, fontScale } = useResponsive();
  const keyboard = useKeyboardVisible();
  const room = (height - useTabBarHeight() - keyboard.height) / fontScale;
  if (!compact && room < ROOM.any) return null;
  if (illustration === 'logo') return <Logo size={72} />;

  const { main, container } = toneColors(colors, tone, 'primary');
  const isSmall = compact || room < ROOM.large;
  return (
    <View {...HIDDEN} style={[styles.circle, isSmall && styles.smallCircle, { backgroundColor: container }]}>
      <Icon source={icon} size={isSmall ? 28 : 44} color={main} />
    </View>
  );
}

interface StateTextProps {
  title: string;
  body?: string;
  /** A second thing worth knowing. */
  hint?: string;
  compact: boolean;
  children?: ReactNode;
}

/** The words under the picture of an empty or failed state, and what can be done about it. */
export function StateText({ title, body, hint, compact, children }: StateTextProps) {
  const { colors } = useAppTheme();
  const muted = { color: colors.onSurfaceVariant };
  return (
    <View style={[styles.block, { marginTop: compact ? spacing.md : spacing.lg }]}>
      <Text
        role="heading"
        variant={compact ? 'titleMedium' : 'titleLarge'}
        textBreakStrategy="balanced"
        style={styles.centred}
      >
        {title}
      </Text>
      {body && (
        <Text variant="bodyMedium" textBreakStrategy="balanced" style={[styles.centred, styles.body, muted]}>
          {body}
        </Text>
      )}
      {hint && (
        <Text variant="bodyMedium" textBreakStrategy="balanced" style={[styles.centred, styles.hint, muted]}>
          {hint}
        </Text>
      )}
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  action: { marginTop: spacing.lg },
  underAction: { marginTop: spacing.xs },
  underText: { marginTop: spacing.md },
  frame: { alignItems: 'center', justifyContent: 'center' },
  compact: { padding: spacing.lg },
  full: { flexGrow: 1, padding: spacing.xl },
  circle: { width: 96, height: 96, borderRadius: 48, alignItems: 'center', justifyContent: 'center' },
  smallCircle: { width: 56, height: 56, borderRadius: 28 },
  block: { maxWidth: 360, alignItems: 'center' },
  centred: { textAlign: 'center' },
  body: { marginTop: spacing.sm },
  hint: { marginTop: spacing.xs },
});
