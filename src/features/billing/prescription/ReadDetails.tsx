/*
 * Lists the header details of a reading with the confidence of each, and offers to take them over
 * to the bill's prescription card. It keeps no state: pressing the button calls the parent, and
 * the parent's `used` then swaps the button for a confirmation.
 */
import { StyleSheet, View } from 'react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { StatusChip } from '@/components/display/StatusChip';
import { Text } from '@/components/display/Text';
import { InfoNote } from '@/components/feedback/InfoNote';
import { SectionHeader } from '@/components/lists/SectionHeader';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { headerFields, prefillFrom } from './details';
import type { PrescriptionReading } from './reading';

interface ReadDetailsProps {
  reading: PrescriptionReading;
  /** They are on the bill's prescription card. */
  used: boolean;
  onUse: () => void;
}

/** Who prescribed for whom and when, and how sure the reading is of it. */
export function ReadDetails({ reading, used, onUse }: ReadDetailsProps) {
  const t = useT();
  const { colors } = useAppTheme();
  // The same `prefillFrom` decides here whether there is anything to take over; an empty object
  // leaves the button visible but disabled.
  const hasPrefill = Object.keys(prefillFrom(reading)).length > 0;

  // `??` replaces only a missing value by the "not found" text, so an empty string would be shown
  // as it is. The chip depends on the field and not on its value. A confidence without a
  // translation appears under its own name, in the warning tone, since only 'High' counts as
  // success.
  return (
    <View style={styles.details} testID="rx-read-details">
      <SectionHeader title={t('prescriptions.review.details')} />
      {headerFields(t, reading).map(({ key, label, field }) => (
        <View key={key} style={styles.field} testID={`rx-read-field-${key}`}>
          <View style={styles.texts}>
            <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
              {label}
            </Text>
            <Text variant="bodyLarge">{field?.value ?? t('prescriptions.review.notFound')}</Text>
          </View>
          {field && (
            <StatusChip
              size="sm"
              tone={field.confidence === 'High' ? 'success' : 'warning'}
              label={t(`prescriptions.confidence.${field.confidence as 'High'}`, {
                defaultValue: field.confidence,
              })}
            />
          )}
        </View>
      ))}
      {used ? (
        <InfoNote compact tone="success" accessibilityLiveRegion="polite" testID="rx-read-used">
          {t('prescriptions.review.used')}
        </InfoNote>
      ) : (
        <AppButton
          variant="tonal"
          title={t('prescriptions.review.useDetails')}
          accessibilityHint={t('prescriptions.review.useDetailsHint')}
          disabled={!hasPrefill}
          onPress={onUse}
          style={styles.use}
          testID="rx-read-use"
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  details: { gap: spacing.sm },
  field: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  texts: { flex: 1 },
  use: { alignSelf: 'flex-start' },
});
