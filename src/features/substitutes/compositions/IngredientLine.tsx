import { StyleSheet, View } from 'react-native';

import { AppIconButton } from '@/components/buttons/AppIconButton';
import { Text } from '@/components/display/Text';
import { InfoNote } from '@/components/feedback/InfoNote';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { SelectField } from '@/components/fields/SelectField';
import { FormGrid } from '@/components/layout/FormGrid';
import { useResponsive } from '@/components/layout/useResponsive';
import type { Message } from '@/i18n/message';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { perOptions, STRENGTH_UNITS, unitOptions } from './composition';
import { hasPerAmount, type IngredientFields } from './compositionFields';
import { perUnitWord } from './compositionTexts';

interface IngredientLineProps {
  line: IngredientFields;
  index: number;
  isOnly: boolean;
  /** By the name of the field. */
  problems: Readonly<Record<string, Message>>;
  onChange: (changes: Partial<IngredientFields>) => void;
  /** Opens the picker of ingredients. */
  onPick: () => void;
  onRemove: () => void;
}

/** One ingredient and how much there is of it. */
export function IngredientLine({
  line,
  index,
  isOnly,
  problems,
  onChange,
  onPick,
  onRemove,
}: IngredientLineProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const { fontScale } = useResponsive();
  const { ingredientId, ingredientName, proposedName, unit, per, text, problem } = line;
  const n = index + 1;
  const id = `composition-line-${index}`;
  const perWord = per === 'none' ? '' : perUnitWord(per);

  return (
    <View style={[styles.line, index > 0 && { ...styles.next, borderColor: colors.hairline }]} testID={id}>
      <View style={styles.heading}>
        <Text role="heading" variant="titleSmall" style={styles.title}>
          {t('substitutes.composition.lineTitle', { n })}
        </Text>
        {!isOnly && (
          <AppIconButton
            icon="trash-can-outline"
            accessibilityLabel={t('substitutes.composition.removeLine', { n })}
            onPress={onRemove}
            testID={`${id}-remove`}
          />
        )}
      </View>
      {text && (
        <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
          {t('substitutes.composition.fromLabel', { text })}
        </Text>
      )}
      {problem && (
        <InfoNote compact tone="warning">
          {problem}
        </InfoNote>
      )}
      <SelectField
        label={t('substitutes.composition.ingredient')}
        value={ingredientId}
        valueLabel={ingredientName}
        options={[]}
        onChange={() => undefined}
        onOpen={onPick}
        placeholder={
          proposedName
            ? t('substitutes.composition.pickOrAdd', { name: proposedName })
            : t('substitutes.composition.choose')
        }
        error={problems.ingredient}
        testID={`${id}-ingredient`}
      />
      <View style={styles.strength}>
        <View style={{ flexGrow: 3, flexBasis: 160 * fontScale }}>
          <AppTextInput
            label={t('substitutes.composition.strength')}
            value={line.strength}
            onChangeText={(strength) => onChange({ strength })}
            keyboardType="decimal-pad"
            suffix={STRENGTH_UNITS[unit]}
            error={problems.strength}
            testID={`${id}-strength`}
          />
        </View>
        <View style={{ flexGrow: 2, flexBasis: 110 * fontScale }}>
          <SelectField
            label={t('substitutes.composition.unit')}
            value={unit}
            options={unitOptions}
            onChange={(chosen) => onChange({ unit: chosen })}
            testID={`${id}-unit`}
          />
        </View>
      </View>
      {unit !== 'Percent' && (
        <FormGrid>
          <SelectField
            label={t('substitutes.composition.per')}
            value={per}
            options={perOptions(t)}
            onChange={(chosen) => onChange({ per: chosen })}
            testID={`${id}-per`}
          />
          {hasPerAmount(line) && (
            <AppTextInput
              label={t('substitutes.composition.amount')}
              value={line.perQuantity}
              onChangeText={(perQuantity) => onChange({ perQuantity })}
              keyboardType="decimal-pad"
              suffix={perWord}
              helper={t('substitutes.composition.amountHelper', { unit: perWord })}
              error={problems.perQuantity}
              testID={`${id}-per-quantity`}
            />
          )}
        </FormGrid>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  line: { gap: spacing.md },
  next: { borderTopWidth: 1, paddingTop: spacing.md },
  /** The unit needs less room than the number before it. */
  strength: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.md },
  heading: { flexDirection: 'row', alignItems: 'center', minHeight: spacing.xxl },
  title: { flex: 1 },
});
