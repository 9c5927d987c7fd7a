import type { ReactNode } from 'react';
import { StyleSheet, View, type StyleProp, type ViewProps, type ViewStyle } from 'react-native';

import { useT } from '@/i18n/useLanguage';
import { radius, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { noteLook, type NoteTone } from './noteTones';
import { NoticeButton, type NoticeAction } from './NoticeButton';
import { NoticeText } from './NoticeText';
import { AppIconButton } from '../buttons/AppIconButton';
import { ACTION_ICONS } from '../display/icons';
import { FadeInView } from '../motion/FadeInView';

export interface NoticeProps extends Pick<
  ViewProps,
  'testID' | 'accessibilityRole' | 'accessibilityLiveRegion'
> {
  tone?: NoteTone;
  /** In place of the tone's own. */
  icon?: string;
  title?: string;
  action?: NoticeAction;
  /** Adds a button that closes the notice. */
  onDismiss?: () => void;
}

interface NoticeBoxProps extends NoticeProps {
  message?: string;
  messageTestID?: string;
  hasBar?: boolean;
  isEntering?: boolean;
  style?: StyleProp<ViewStyle>;
  /** Stands between the words and the action. */
  children?: ReactNode;
}

export const FROM_ABOVE = { translateY: -spacing.sm };

/** What notes and banners share: words, an action and dismissal in the colours of their tone. */
export function Notice({
  tone = 'info',
  icon,
  title,
  message,
  messageTestID,
  action,
  onDismiss,
  hasBar = false,
  isEntering = false,
  style,
  children,
  ...view
}: NoticeBoxProps) {
  const t = useT();
  const look = noteLook(useAppTheme(), tone);

  return (
    <FadeInView
      enabled={isEntering}
      from={FROM_ABOVE}
      style={[styles.box, { backgroundColor: look.background }, style, onDismiss && styles.boxWithDismissal]}
      {...view}
    >
      {hasBar && <View style={[styles.bar, { backgroundColor: look.mark }]} />}
      <NoticeText look={look} icon={icon} title={title} message={message} messageTestID={messageTestID}>
        {children}
        {action && <NoticeButton action={action} color={look.text} style={styles.action} />}
      </NoticeText>
      {onDismiss && (
        <AppIconButton
          icon={ACTION_ICONS.close}
          size="sm"
          accessibilityLabel={t('common.actions.dismiss')}
          onPress={onDismiss}
          style={styles.dismissal}
        />
      )}
    </FadeInView>
  );
}

const styles = StyleSheet.create({
  box: {
    flexDirection: 'row',
    gap: spacing.md,
    paddingVertical: spacing.md,
    paddingHorizontal: spacing.lg,
    borderRadius: radius.control,
    overflow: 'hidden',
  },
  boxWithDismissal: { paddingRight: spacing.xs },
  bar: { position: 'absolute', left: 0, top: 0, bottom: 0, width: spacing.xs },
  /** The button's label lines up with the words above it. */
  action: { alignSelf: 'flex-start', minWidth: 48, marginLeft: -spacing.md },
  /** The button is higher than a line of text, but the notice need not be. */
  dismissal: { marginVertical: -spacing.sm },
});
