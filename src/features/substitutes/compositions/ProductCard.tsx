import { AppCard } from '@/components/cards/AppCard';
import { Text } from '@/components/display/Text';
import { InfoNote } from '@/components/feedback/InfoNote';
import { FactCell } from '@/components/lists/FactCell';
import type { Product } from '@/features/catalog/products/product';
import { useT } from '@/i18n/useLanguage';
import type { RecordNavigation } from '@/navigation/routes';
import { useAuth } from '@/session/useAuth';
import { useAppTheme } from '@/theme/useAppTheme';

import type { Composition } from './composition';
import { confirmedText, dosageFormLabel } from './compositionTexts';

interface ProductCardProps {
  product: Product;
  composition: Composition | null;
  navigation: RecordNavigation;
}

/** The words on the pack of a product, and whether its composition is confirmed. */
export function ProductCard({ product, composition, navigation }: ProductCardProps) {
  const t = useT();
  const { can } = useAuth();
  const { colors } = useAppTheme();
  const confirmed = composition && confirmedText(composition);
  return (
    <AppCard title={product.name} subtitle={t('substitutes.composition.cardSubtitle')}>
      <FactCell label={t('substitutes.composition.dosageForm')} value={dosageFormLabel(product.dosageForm)} />
      <FactCell
        label={t('substitutes.composition.labelComposition')}
        value={product.composition || t('substitutes.composition.notEntered')}
      />
      {!product.dosageForm && (
        <InfoNote
          tone="warning"
          action={
            can('catalog.manage')
              ? {
                  label: t('substitutes.composition.setDosageForm'),
                  onPress: () => navigation.navigate('ProductForm', { product }),
                }
              : undefined
          }
          testID="composition-dosage-form"
        >
          {t('substitutes.composition.noDosageForm')}
        </InfoNote>
      )}
      {confirmed && (
        <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }} testID="composition-confirmed">
          {confirmed}
        </Text>
      )}
      {!composition && (
        <InfoNote compact tone="neutral">
          {t('substitutes.composition.notConfirmed')}
        </InfoNote>
      )}
      {composition?.matchable === false && composition.problem && (
        <InfoNote compact tone="warning" testID="composition-problem">
          {composition.problem}
        </InfoNote>
      )}
      {composition?.sourceTextChanged && (
        <InfoNote compact>{t('substitutes.composition.labelChanged')}</InfoNote>
      )}
    </AppCard>
  );
}
