/*
 * Shows the sign-out entry of a list together with the dialog that asks first. A press on the row
 * changes nothing but the local `isAsking` state, which makes `SignOutDialog` visible; ending the
 * session is left to that dialog. Dismissing it sets the state back, so the row can be pressed
 * again.
 */
import { useRef, useState } from 'react';
import { Pressable, StyleSheet, type View } from 'react-native';

import { IconBadge } from '@/components/display/IconBadge';
import { Text } from '@/components/display/Text';
import { ListGroup } from '@/components/lists/ListGroup';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { SignOutDialog } from './SignOutDialog';

/** Ends the session on this device, after a question. */
export function SignOutRow() {
  const t = useT();
  const { colors } = useAppTheme();
  // Lent to the dialog as `returnFocusRef`, so that focus has the row to go back to when the
  // question closes.
  const row = useRef<View>(null);
  const [isAsking, setIsAsking] = useState(false);

  return (
    <>
      <ListGroup>
        <Pressable
          ref={row}
          role="button"
          accessibilityHint={t('navigation.more.signOutHint')}
          android_ripple={{ color: colors.pressedOverlay }}
          onPress={() => setIsAsking(true)}
          testID="sign-out-item"
          style={styles.row}
        >
          <IconBadge icon="logout" status="error" />
          <Text variant="bodyLarge" style={{ color: colors.error }}>
            {t('navigation.more.signOut')}
          </Text>
        </Pressable>
      </ListGroup>
      <SignOutDialog visible={isAsking} onDismiss={() => setIsAsking(false)} returnFocusRef={row} />
    </>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.lg,
    paddingHorizontal: spacing.lg,
    paddingVertical: spacing.md,
  },
});
