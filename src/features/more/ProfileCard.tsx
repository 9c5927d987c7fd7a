/*
 * Shows the signed-in user's avatar and names above the branch they work in. It holds no state:
 * the caller supplies user and branch, decides whether switching is possible and reacts to the
 * press. The caller's ref is passed down to the branch row, whichever form that row takes.
 */
import type { RefObject } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { AppCard } from '@/components/cards/AppCard';
import { Avatar } from '@/components/display/Avatar';
import { IconBadge } from '@/components/display/IconBadge';
import { SilentIcon } from '@/components/display/SilentIcon';
import { Text } from '@/components/display/Text';
import { useT } from '@/i18n/useLanguage';
import type { BranchAccess, MeRecord } from '@/session/access';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

/**
 * `user` and `branch` may be null; the card then shows an empty name, or the words for no branch.
 */
interface ProfileCardProps {
  user: MeRecord | null;
  branch: BranchAccess | null;
  canSwitch: boolean;
  onSwitch: () => void;
  branchRef: RefObject<View | null>;
}

/** Who is signed in, and where they work. */
export function ProfileCard({ user, branch, canSwitch, onSwitch, branchRef }: ProfileCardProps) {
  const { colors } = useAppTheme();
  // `||` rather than `??`, so that an empty display name also falls back to the username.
  const name = user?.displayName || user?.username || '';
  return (
    <AppCard>
      <View style={styles.person}>
        <Avatar name={name} size={56} />
        <View style={styles.names}>
          <Text variant="titleLarge" numberOfLines={2}>
            {name}
          </Text>
          {user?.username && (
            <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
              @{user.username}
            </Text>
          )}
        </View>
      </View>
      <BranchRow branch={branch} canSwitch={canSwitch} onPress={onSwitch} rowRef={branchRef} />
    </AppCard>
  );
}

interface BranchRowProps {
  branch: BranchAccess | null;
  canSwitch: boolean;
  onPress: () => void;
  rowRef: RefObject<View | null>;
}

/** The branch in which the user works; a button when there is another one. */
function BranchRow({ branch, canSwitch, onPress, rowRef }: BranchRowProps) {
  const t = useT();
  const { colors } = useAppTheme();
  // Shared by both forms of the row, so they differ just in the wrapper and in the switch label
  // with its chevron.
  const content = (
    <>
      <IconBadge icon="storefront-outline" />
      <View style={styles.branch}>
        <Text variant="bodySmall" style={{ color: colors.onSurfaceVariant }}>
          {t('navigation.more.branch')}
        </Text>
        <Text variant="bodyLarge">
          {branch ? `${branch.name} (${branch.code})` : t('navigation.more.noBranch')}
        </Text>
      </View>
      {canSwitch && (
        <>
          <Text variant="labelLarge" style={{ color: colors.primary }}>
            {t('navigation.more.switch')}
          </Text>
          <SilentIcon icon="chevron-right" />
        </>
      )}
    </>
  );

  // Without another branch the row is a plain view, so it isn't announced as a button.
  // `accessible` groups its texts into one element for the screen reader.
  if (!canSwitch) {
    return (
      <View ref={rowRef} accessible testID="branch-item" style={styles.row}>
        {content}
      </View>
    );
  }
  // Keeps the same ref, test ID and style as the plain form, so callers and tests needn't know
  // which one is shown.
  return (
    <Pressable
      ref={rowRef}
      role="button"
      accessibilityHint={t('navigation.more.switchHint')}
      android_ripple={{ color: colors.pressedOverlay }}
      onPress={onPress}
      testID="branch-item"
      style={styles.row}
    >
      {content}
    </Pressable>
  );
}

/**
 * `flex: 1` on the texts makes them take the remaining width, so long names wrap and the switch
 * label stays at the end of the row.
 */
const styles = StyleSheet.create({
  person: { flexDirection: 'row', alignItems: 'center', gap: spacing.lg },
  names: { flex: 1 },
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing.md, minHeight: 56, marginTop: spacing.md },
  branch: { flex: 1 },
});
