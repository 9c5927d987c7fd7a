import { StyleSheet, View } from 'react-native';

import { useT } from '@/i18n/useLanguage';
import { radius, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { FieldMessage } from './FieldMessage';
import { OUTLINE_TOP } from './OutlinedInput';
import { SilentIcon } from '../display/SilentIcon';
import { Text } from '../display/Text';

interface LockedStateProps {
  /** The state's name and code; empty when there is none. */
  state: string;
  error?: string;
  /** Why it can't be chosen. */
  helper: string;
  testID: string;
}

/** The state of an address that follows from something else. */
export function LockedState({ state, error, helper, testID }: LockedStateProps) {
  const t = useT();
  const { colors, app } = useAppTheme();
  const label = t('setup.address.state');
  return (
    <View
      accessible
      role="group"
      aria-label={`${label}: ${state || t('setup.address.notSet')}. ${error ?? helper}`}
      testID={testID}
    >
      <View style={[styles.box, app.surfaces.disabledField]}>
        <View style={styles.texts}>
          <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
            {label}
          </Text>
          <Text variant="bodyLarge" numberOfLines={1}>
            {state || '—'}
          </Text>
        </View>
        <SilentIcon icon="lock-outline" size={20} />
      </View>
      <FieldMessage error={error} helper={helper} />
    </View>
  );
}

const styles = StyleSheet.create({
  /** Lines up with the outlined inputs beside it. */
  box: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    marginTop: OUTLINE_TOP,
    minHeight: 56 - OUTLINE_TOP,
    paddingHorizontal: spacing.lg,
    borderRadius: radius.control,
  },
  texts: { flex: 1 },
});
