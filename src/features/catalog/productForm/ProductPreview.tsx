/*
 * Draws a summary of the product from the draft on each render, with no state and no way to change
 * the fields. The top row joins icon, name, origin and pack. The chips below appear only where
 * they apply: a needed prescription, a schedule, or a missing HSN code. The first comes from
 * needsPrescription and not from the user's choice alone, so a prescription forced by the schedule
 * shows here too.
 */
import { StyleSheet, View } from 'react-native';

import { AppCard } from '@/components/cards/AppCard';
import { IconBadge } from '@/components/display/IconBadge';
import { StatusChip } from '@/components/display/StatusChip';
import { Text } from '@/components/display/Text';
import { typedCount } from '@/format/typed';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';

import { needsPrescription, type ProductFields } from './productFields';
import { BASE_UNIT_ICONS } from '../products/baseUnits';
import { DOSAGE_FORM_ICONS } from '../products/dosageForms';
import type { ProductPack } from '../products/pack';
import { SCHEDULE_META, SCHEDULES } from '../products/schedules';
import { unitWord } from '../products/unitTexts';

interface ProductPreviewProps {
  fields: ProductFields;
  /**
   * Undefined leaves the manufacturer out of the origin line.
   */
  makerName: string | undefined;
  /** Of a product that is edited. */
  pack: ProductPack | undefined;
}

/** How the product will stand in lists and on bills. */
export function ProductPreview({ fields, makerName, pack }: ProductPreviewProps) {
  const t = useT();
  const { name, genericName, dosageForm, baseUnit, schedule, hsnCode } = fields;
  // The dosage form's icon comes first, then the one of the base unit, and the pill only when
  // neither has one.
  const icon = (dosageForm && DOSAGE_FORM_ICONS[dosageForm]) || BASE_UNIT_ICONS[baseUnit] || 'pill';
  // Empty parts drop out with their separator: no generic name and the maker Oshvira give just
  // Oshvira.
  const origin = [genericName.trim(), makerName].filter(Boolean).join(' · ');
  const packName = pack?.name ?? fields.packName.trim();
  // The typed text counts only when there is no existing pack to take the number from.
  const units = pack?.unitsPerPack ?? typedCount(fields.unitsPerPack);
  // Becomes false for a count that isn't above zero, so a half-filled form shows the pack name
  // alone.
  const size = units > 0 && `${units} ${unitWord(baseUnit, units !== 1)}`;
  const isRx = needsPrescription(fields);
  const isScheduled = schedule !== 'NotScheduled';

  return (
    <AppCard variant="tonal" title={t('catalog.form.preview')} testID="product-preview">
      <View style={styles.product}>
        <IconBadge icon={icon} tone="teal" size={48} />
        <View style={styles.texts}>
          <Text variant="titleMedium" numberOfLines={2}>
            {name.trim() || t('catalog.form.newProduct')}
          </Text>
          {origin !== '' && <Text variant="bodyMedium">{origin}</Text>}
          {packName !== '' && (
            <Text variant="bodyMedium">{[packName, size].filter(Boolean).join(' · ')}</Text>
          )}
        </View>
      </View>
      {(isRx || isScheduled || !hsnCode) && (
        <View style={styles.chips}>
          {isRx && <StatusChip size="sm" tone="info" label="Rx" />}
          {isScheduled && (
            <StatusChip
              size="sm"
              tone={SCHEDULE_META[schedule]?.tone ?? 'warning'}
              label={SCHEDULES[schedule] ?? schedule}
            />
          )}
          {!hsnCode && <StatusChip size="sm" tone="warning" label={t('catalog.form.hsnMissing')} />}
        </View>
      )}
    </AppCard>
  );
}

const styles = StyleSheet.create({
  product: { flexDirection: 'row', alignItems: 'center', gap: spacing.lg },
  texts: { flex: 1 },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm, marginTop: spacing.md },
});
