/*
 * Shows a tonal card with an avatar beside a greeting and the note on the temporary password. A
 * missing or empty name selects the greeting without a name, so no gap is left in the sentence.
 */
import { StyleSheet, View } from 'react-native';

import { AppCard } from '@/components/cards/AppCard';
import { Avatar } from '@/components/display/Avatar';
import { Text } from '@/components/display/Text';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';

/** Greets a user who signed in with a temporary password. */
export function WelcomeCard({ name = '' }: { name?: string }) {
  const t = useT();
  return (
    <AppCard variant="tonal" tone="primary">
      <View style={styles.greeting}>
        <Avatar name={name} size={56} />
        <View style={styles.texts}>
          <Text role="heading" variant="titleLarge">
            {name ? t('auth.password.welcomeName', { name }) : t('auth.password.welcome')}
          </Text>
          <Text variant="bodyMedium">{t('auth.password.temporary')}</Text>
        </View>
      </View>
    </AppCard>
  );
}

/**
 * The texts take the width that the avatar leaves, so a long name wraps instead of running out of
 * the card.
 */
const styles = StyleSheet.create({
  greeting: { flexDirection: 'row', alignItems: 'center', gap: spacing.lg },
  texts: { flex: 1, gap: spacing.xs },
});
