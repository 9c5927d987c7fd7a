/*
 * Draws the card at the top of a person's details: avatar, names, last sign-in and chips for the
 * state of the account. It keeps no state of its own; everything comes from the user passed in and
 * from the current time, which the relative sign-in text is measured against.
 */
import { StyleSheet, View } from 'react-native';

import { AppCard } from '@/components/cards/AppCard';
import { Avatar } from '@/components/display/Avatar';
import { RecordName } from '@/components/display/Heading';
import { StatusChip } from '@/components/display/StatusChip';
import { TableChip } from '@/components/display/TableChip';
import { Text } from '@/components/display/Text';
import { formatDateTime, formatRelative } from '@/format/dates';
import { useNow } from '@/format/useNow';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { ACCOUNT_STATUS, statusRing, userStatus, type User } from './user';

/** Who it is, and whether they can sign in. */
export function UserProfile({ user, isSelf }: { user: User; isSelf: boolean }) {
  const t = useT();
  const now = useNow();
  const { colors } = useAppTheme();
  const { displayName, username, lastLoginAt } = user;
  // An empty status means that there is nothing to report, and the card then shows the green "can
  // sign in" chip instead of one from the ACCOUNT_STATUS table.
  const status = userStatus(user);
  const muted = { color: colors.onSurfaceVariant };

  // Someone who has never signed in gets one line saying so and no exact time. In the exact time,
  // the space before a closing AM or PM becomes a non-breaking one, so "3:05 PM" is not split
  // across two lines. A text with another ending stays as it is.
  return (
    <AppCard testID="user-profile">
      <View style={styles.head}>
        <Avatar name={displayName} size={72} statusRing={statusRing(user)} />
        <View style={styles.texts}>
          <RecordName>{displayName}</RecordName>
          <Text variant="bodyMedium" style={muted}>{`@${username}`}</Text>
          <Text variant="bodyMedium" style={muted}>
            {lastLoginAt
              ? t('users.detail.lastSignedIn', { when: formatRelative(lastLoginAt, { now }) })
              : t('users.detail.notSignedIn')}
          </Text>
          {lastLoginAt && (
            <Text variant="bodyMedium" style={muted}>
              {formatDateTime(lastLoginAt).replace(/ (?=[AP]M$)/, '\u00a0')}
            </Text>
          )}
        </View>
      </View>
      <View style={styles.chips}>
        {status ? (
          <TableChip table={ACCOUNT_STATUS} value={status} size="md" />
        ) : (
          <StatusChip tone="success" icon="check-circle-outline" label={t('users.detail.canSignIn')} />
        )}
        {isSelf && <StatusChip tone="info" label={t('users.detail.thisIsYou')} />}
      </View>
    </AppCard>
  );
}

/**
 * The texts take the width left beside the avatar, and the chips wrap when they do not fit on one
 * line.
 */
const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: spacing.lg },
  texts: { flex: 1 },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
});
