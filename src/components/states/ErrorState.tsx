import { useState } from 'react';
import { StyleSheet } from 'react-native';

import { useT } from '@/i18n/useLanguage';
import { useIsOffline } from '@/platform/useIsOffline';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { StateArt, StateFrame, StateText } from './EmptyState';
import { AppButton, type ButtonVariant } from '../buttons/AppButton';
import { Text } from '../display/Text';
import { Collapsible } from '../motion/Collapsible';

interface ErrorStateProps {
  title?: string;
  /** What went wrong, in the user's words. */
  message?: string;
  /** The button is busy until a promise that this returns has settled. */
  onRetry?: () => unknown;
  retryLabel?: string;
  retryVariant?: ButtonVariant;
  /** Whether the missing connection is to blame; the device's own state unless given. */
  offline?: boolean;
  /** For a panel or a part of a page. */
  compact?: boolean;
  /** What only support needs to know; folded away at first. */
  details?: string;
  testID?: string;
}

/** Stands in the place of what couldn't be loaded. */
export function ErrorState({
  title,
  message,
  onRetry,
  retryLabel,
  retryVariant,
  offline,
  compact = false,
  details,
  testID,
}: ErrorStateProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const isDeviceOffline = useIsOffline();
  const [isRetrying, setIsRetrying] = useState(false);
  const [showsDetails, setShowsDetails] = useState(false);
  const isOffline = offline ?? isDeviceOffline;

  const retry = async () => {
    const reloading = onRetry?.();
    if (!isPromise(reloading)) return;
    setIsRetrying(true);
    // A new failure reaches the user through whoever loads.
    await reloading.then(undefined, () => undefined);
    setIsRetrying(false);
  };

  return (
    <StateFrame compact={compact} aria-live="polite" testID={testID}>
      <StateArt
        icon={isOffline ? 'wifi-off' : 'alert-circle-outline'}
        tone={isOffline ? 'warning' : 'error'}
        compact={compact}
      />
      <StateText
        title={title ?? t('common.states.couldntLoad')}
        body={message}
        hint={isOffline ? t('common.states.offlineHint') : undefined}
        compact={compact}
      >
        {onRetry && (
          <AppButton
            variant={retryVariant}
            title={retryLabel ?? t('common.actions.tryAgain')}
            icon="refresh"
            loading={isRetrying}
            onPress={retry}
            style={styles.retry}
          />
        )}
        {details && (
          <>
            <AppButton
              variant="text"
              title={t(showsDetails ? 'common.actions.hideDetails' : 'common.actions.details')}
              aria-expanded={showsDetails}
              onPress={() => setShowsDetails(!showsDetails)}
              style={styles.detailsToggle}
            />
            <Collapsible expanded={showsDetails}>
              <Text
                selectable
                variant="bodyMedium"
                style={[styles.details, { color: colors.onSurfaceVariant }]}
              >
                {details}
              </Text>
            </Collapsible>
          </>
        )}
      </StateText>
    </StateFrame>
  );
}

function isPromise(value: unknown): value is PromiseLike<unknown> {
  return typeof (value as PromiseLike<unknown> | undefined)?.then === 'function';
}

const styles = StyleSheet.create({
  retry: { marginTop: spacing.lg },
  detailsToggle: { marginTop: spacing.xs },
  details: { textAlign: 'center' },
});
