/*
 * Draws the card at the top of a product's page: icon, name, origin and the warnings that matter
 * when selling it. Everything is worked out from the product at each render, so a changed product
 * shows at once without any state to update here. Codes for the form, unit and schedule pass
 * through lookup tables, with a fallback where the icon or schedule isn't found.
 */
import { StyleSheet, View } from 'react-native';

import { AppCard } from '@/components/cards/AppCard';
import { RecordName } from '@/components/display/Heading';
import { IconBadge } from '@/components/display/IconBadge';
import { StatusChip } from '@/components/display/StatusChip';
import { Text } from '@/components/display/Text';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { BASE_UNIT_ICONS } from '../products/baseUnits';
import { DOSAGE_FORM_ICONS } from '../products/dosageForms';
import type { Product } from '../products/product';
import { SCHEDULE_META, SCHEDULES } from '../products/schedules';

/** The name of a product, and warnings for its sale. */
export function ProductHero({ product }: { product: Product }) {
  const t = useT();
  const { colors } = useAppTheme();
  const { name, genericName, manufacturerName, dosageForm, baseUnit } = product;
  const { isActive, requiresPrescription, schedule, incomplete } = product;
  // A product without a dosage form takes the icon of its base unit; 'pill' is the last resort, so
  // the badge has an icon in each case.
  const icon = (dosageForm && DOSAGE_FORM_ICONS[dosageForm]) ?? BASE_UNIT_ICONS[baseUnit] ?? 'pill';
  // Empty parts are removed first, so a lone generic name carries no dangling dot.
  const origin = [genericName, manufacturerName].filter(Boolean).join(' · ');
  // Any other schedule earns a chip, including one that is absent from the tables.
  const isScheduled = schedule !== 'NotScheduled';

  // The condition around the chips repeats their four tests, so a product with no warnings gets no
  // empty row with its margin.
  return (
    <AppCard testID="product-hero">
      <View style={styles.names}>
        <IconBadge icon={icon} tone="teal" size={56} />
        <View style={styles.texts}>
          <RecordName>{name}</RecordName>
          {origin !== '' && (
            <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
              {origin}
            </Text>
          )}
        </View>
      </View>
      {(!isActive || requiresPrescription || isScheduled || incomplete) && (
        <View style={styles.chips}>
          {!isActive && (
            <StatusChip variant="outline" icon="store-off-outline" label={t('catalog.detail.inactive')} />
          )}
          {requiresPrescription && (
            <StatusChip tone="info" icon="file-document-outline" label={t('catalog.detail.prescription')} />
          )}
          {isScheduled && (
            <StatusChip
              tone={SCHEDULE_META[schedule]?.tone ?? 'warning'}
              label={SCHEDULES[schedule] ?? schedule}
            />
          )}
          {incomplete && <StatusChip tone="warning" icon="alert-outline" label={t('catalog.detail.noHsn')} />}
        </View>
      )}
    </AppCard>
  );
}

/**
 * Long names take the space left by the icon, and chips that don't fit move to the next line.
 */
const styles = StyleSheet.create({
  names: { flexDirection: 'row', alignItems: 'center', gap: spacing.lg },
  texts: { flex: 1 },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm, marginTop: spacing.md },
});
