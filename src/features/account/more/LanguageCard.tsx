/*
 * Puts the app's language switch on a card of its own, with a heading above and an explanation
 * below. It takes no props and keeps no state: LanguageSwitch is rendered without any, so the
 * choice is made and handled there.
 */
import { StyleSheet, View } from 'react-native';

import { AppCard } from '@/components/cards/AppCard';
import { Text } from '@/components/display/Text';
import { SectionHeader } from '@/components/lists/SectionHeader';
import { LanguageSwitch } from '@/components/session/LanguageSwitch';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

/** The language of the words on screen. */
export function LanguageCard() {
  // useT supplies the heading and the explanation, so both are looked up again whenever this card
  // renders, including after a switch made on it.
  const t = useT();
  const { colors } = useAppTheme();
  return (
    <View>
      <SectionHeader title={t('common.language.settings')} />
      <AppCard>
        <View style={styles.content}>
          <LanguageSwitch />
          <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
            {t('common.language.description')}
          </Text>
        </View>
      </AppCard>
    </View>
  );
}

const styles = StyleSheet.create({
  content: { gap: spacing.md },
});
