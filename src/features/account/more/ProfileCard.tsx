/*
 * Shows the signed-in person's avatar and names, with the branch row beneath. The card holds no
 * state: whether the branch can be switched, and what happens then, comes from the caller and is
 * passed on to BranchRow.
 */
import type { RefObject } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppCard } from '@/components/cards/AppCard';
import { Avatar } from '@/components/display/Avatar';
import { Text } from '@/components/display/Text';
import type { BranchAccess, MeRecord } from '@/session/user';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { BranchRow } from './BranchRow';

interface ProfileCardProps {
  user: MeRecord | null;
  branch: BranchAccess | null;
  /**
   * MoreScreen sets this when the user has more than one branch; with a single one there is
   * nothing to switch to.
   */
  canSwitch: boolean;
  onSwitch: () => void;
  branchRef: RefObject<View | null>;
}

/** Who is signed in, and where they work. */
export function ProfileCard({ user, branch, canSwitch, onSwitch, branchRef }: ProfileCardProps) {
  const { colors } = useAppTheme();
  // The || skips an empty display name as well as a missing one: with displayName '' and username
  // 'asha' the title reads "asha". Without a user the name is ''.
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

const styles = StyleSheet.create({
  person: { flexDirection: 'row', alignItems: 'center', gap: spacing.lg },
  names: { flex: 1 },
});
