import { useRef, useState } from 'react';
import { Pressable, StyleSheet, type View } from 'react-native';

import { IconBadge } from '@/components/display/IconBadge';
import { Text } from '@/components/display/Text';
import { InfoNote } from '@/components/feedback/InfoNote';
import { ListGroup } from '@/components/lists/ListGroup';
import { AppDialog } from '@/components/overlays/AppDialog';
import { hasBillDrafts } from '@/features/billing/drafts/billDrafts';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

/** Ends the session on this device, after a question. */
export function SignOutRow() {
  const t = useT();
  const { colors } = useAppTheme();
  const { signOut } = useAuth();
  const row = useRef<View>(null);
  const [isAsking, setIsAsking] = useState(false);
  const [isLeaving, setIsLeaving] = useState(false);
  const [hasBills, setHasBills] = useState(false);

  const ask = () => {
    setIsAsking(true);
    void hasBillDrafts().then(setHasBills);
  };
  const leave = () => {
    setIsLeaving(true);
    void signOut();
  };

  return (
    <>
      <ListGroup>
        <Pressable
          ref={row}
          role="button"
          accessibilityHint={t('navigation.more.signOutHint')}
          android_ripple={{ color: colors.pressedOverlay }}
          onPress={ask}
          testID="sign-out-item"
          style={styles.row}
        >
          <IconBadge icon="logout" status="error" />
          <Text variant="bodyLarge" style={{ color: colors.error }}>
            {t('navigation.more.signOut')}
          </Text>
        </Pressable>
      </ListGroup>
      <AppDialog
        visible={isAsking}
        title={t('navigation.more.signOutTitle')}
        message={t('navigation.more.signOutMessage')}
        confirmLabel={t('navigation.more.signOut')}
        destructive
        loading={isLeaving}
        onConfirm={leave}
        onDismiss={() => setIsAsking(false)}
        returnFocusRef={row}
      >
        {hasBills && <InfoNote tone="warning">{t('navigation.more.signOutBills')}</InfoNote>}
      </AppDialog>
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
