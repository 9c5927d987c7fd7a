import { StyleSheet } from 'react-native';

import { spacing } from '@/theme/tokens';

import { StateArt } from './StateArt';
import { StateFrame } from './StateFrame';
import { StateText } from './StateText';
import { AppButton } from '../buttons/AppButton';
import type { StatusTone } from '../display/statusTone';
import { useBillingPath } from '../motion/BillingPath';
import { FadeInView } from '../motion/FadeInView';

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

const styles = StyleSheet.create({
  action: { marginTop: spacing.lg },
  underAction: { marginTop: spacing.xs },
  underText: { marginTop: spacing.md },
});
