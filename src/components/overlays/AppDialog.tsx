import { StyleSheet } from 'react-native';

import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { DialogActions, type DialogActionsProps } from './DialogActions';
import { comesAsSheet } from './modalFrame';
import { ModalHost, type ModalHostProps } from './ModalHost';
import { AppIconButton } from '../buttons/AppIconButton';
import { IconBadge } from '../display/IconBadge';
import { STATUS_ICONS } from '../display/icons';
import { Text } from '../display/Text';
import { useKeyboardCramped } from '../layout/useKeyboard';
import { useResponsive } from '../layout/useResponsive';

interface AppDialogProps
  extends
    DialogActionsProps,
    Pick<
      ModalHostProps,
      'visible' | 'prepared' | 'header' | 'fill' | 'returnFocusRef' | 'testID' | 'children'
    > {
  title: string;
  /** Stands above the other content. */
  message?: string;
  /** There is much to read or to fill in. */
  scroll?: boolean;
  /** The content is a list to pick from, and closes beside its title. */
  picker?: boolean;
  /** By default as `comesAsSheet` says. */
  presentation?: 'auto' | 'sheet';
  icon?: string;
}

const BADGE_SIZE = 56;

/** Asks a question, or holds a short form or a list to pick from. It closes when its caller says so. */
export function AppDialog({
  visible,
  prepared,
  title,
  header,
  message,
  children,
  scroll = false,
  picker = false,
  fill,
  presentation = 'auto',
  icon,
  returnFocusRef,
  testID,
  ...actions
}: AppDialogProps) {
  const t = useT();
  const { sizeClass } = useResponsive();
  const isCramped = useKeyboardCramped();
  const isPhone = sizeClass === 'compact';
  const isSheet = presentation === 'sheet' || comesAsSheet({ isPhone, isLong: scroll, isPicker: picker });
  const { destructive, loading, onDismiss, cancelLabel, cancelTestID } = actions;
  const closesAbove = picker && !actions.onConfirm;
  const badgeIcon = icon ?? (destructive ? STATUS_ICONS.warning : undefined);

  return (
    <ModalHost
      presentation={isSheet ? 'sheet' : 'dialog'}
      visible={visible}
      prepared={prepared}
      onDismiss={onDismiss}
      dismissable={!loading}
      title={title}
      badge={
        !isSheet &&
        !isCramped &&
        badgeIcon && (
          <IconBadge
            above
            icon={badgeIcon}
            size={BADGE_SIZE}
            status={destructive ? 'error' : undefined}
            style={styles.badge}
          />
        )
      }
      close={
        closesAbove && (
          <AppIconButton
            icon="close"
            accessibilityLabel={cancelLabel ?? t('common.actions.close')}
            disabled={loading}
            onPress={() => onDismiss()}
            style={styles.close}
            testID={cancelTestID}
          />
        )
      }
      header={header}
      footer={!closesAbove && <DialogActions {...actions} />}
      // Large text in a low window doesn't fit into the plainest question.
      scroll
      fill={fill}
      returnFocusRef={returnFocusRef}
      testID={testID}
    >
      {message && <Message>{message}</Message>}
      {children}
    </ModalHost>
  );
}

function Message({ children }: { children: string }) {
  const { colors } = useAppTheme();
  return (
    <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
      {children}
    </Text>
  );
}

const styles = StyleSheet.create({
  badge: { alignSelf: 'center' },
  /** The close button's icon lines up with the title and the side. */
  close: { marginVertical: -spacing.md, marginRight: -spacing.md },
});
