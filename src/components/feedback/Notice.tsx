import type { ReactNode } from 'react';
import { StyleSheet, View, type StyleProp, type ViewProps, type ViewStyle } from 'react-native';

import { useT } from '@/i18n/useLanguage';
import type { AppTheme } from '@/theme/theme';
import { radius, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { AppButton } from '../buttons/AppButton';
import { AppIconButton } from '../buttons/AppIconButton';
import { ACTION_ICONS, STATUS_ICONS } from '../display/icons';
import { SilentIcon } from '../display/SilentIcon';
import { toneColors, type StatusTone } from '../display/statusTone';
import { Text } from '../display/Text';
import { useCrowded } from '../layout/useCrowded';
import { FadeInView } from '../motion/FadeInView';

/** What a notice or a toast is about. */
export type NoteTone = Exclude<StatusTone, 'primary'>;

/** Icon and colours of a notice that stands among a screen's content. */
export function noteLook({ colors }: AppTheme, tone: NoteTone) {
  const icons: Partial<Record<NoteTone, string>> = STATUS_ICONS;
  const { main, container, onContainer } = toneColors(colors, tone, 'info');
  return { icon: icons[tone] ?? STATUS_ICONS.info, background: container, mark: main, text: onContainer };
}

export interface NoticeProps extends Pick<
  ViewProps,
  'testID' | 'accessibilityRole' | 'accessibilityLiveRegion'
> {
  tone?: NoteTone;
  /** Takes the place of the tone's own icon. */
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

interface NoticeTextProps {
  look: ReturnType<typeof noteLook>;
  /** Takes the place of the tone's own icon. */
  icon?: string;
  title?: string;
  message?: string;
  messageTestID?: string;
  /** Stands under the words. */
  children?: ReactNode;
}

export const NOTICE_ICON_SIZE = 20;

/** The icon of a notice and, beside it, its words. */
export function NoticeText({ look, icon, title, message, messageTestID, children }: NoticeTextProps) {
  const color = { color: look.text };
  const isCrowded = useCrowded();
  return (
    <>
      {!isCrowded && <SilentIcon icon={icon ?? look.icon} size={NOTICE_ICON_SIZE} color={look.mark} />}
      <View style={styles.column}>
        {title && (
          <Text variant="titleSmall" style={color}>
            {title}
          </Text>
        )}
        {message && (
          <Text variant="bodyMedium" style={color} testID={messageTestID}>
            {message}
          </Text>
        )}
        {children}
      </View>
    </>
  );
}

export interface NoticeAction {
  label: string;
  onPress: () => void;
  testID?: string;
}

interface NoticeButtonProps {
  action: NoticeAction;
  color: string;
  style?: StyleProp<ViewStyle>;
}

/** What can be done about a notice, in the colour of its text. */
export function NoticeButton({ action, color, style }: NoticeButtonProps) {
  const { label, onPress, testID } = action;
  return (
    <AppButton
      variant="text"
      size="sm"
      title={label}
      textColor={color}
      onPress={onPress}
      testID={testID}
      style={style}
    />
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
  column: { flex: 1, gap: spacing.xs },
});
