import { useEffect, useEffectEvent, useRef, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { AppIconButton } from '@/components/buttons/AppIconButton';
import { AppCard } from '@/components/cards/AppCard';
import { Text } from '@/components/display/Text';
import { InfoNote } from '@/components/feedback/InfoNote';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { ChoiceChips } from '@/components/fields/ChoiceChips';
import { SelectField } from '@/components/fields/SelectField';
import { FormGrid } from '@/components/layout/FormGrid';
import { useResponsive } from '@/components/layout/useResponsive';
import { useReveal } from '@/components/layout/useReveal';
import type { Message } from '@/i18n/message';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { MAX_INGREDIENTS, perOptions, releaseOptions, STRENGTH_UNITS, unitOptions } from './composition';
import {
  emptyLine,
  hasPerAmount,
  type CompositionErrors,
  type CompositionForm,
  type CompositionFormLine,
} from './compositionForm';
import { perUnitWord } from './compositionTexts';

interface IngredientsAndReleaseProps {
  form: CompositionForm;
  onChange: (changes: Partial<CompositionForm>) => void;
  /** What keeps it from being sent. */
  problems: CompositionErrors;
  /** How often that was looked for: each time the first problem comes into sight. */
  timesChecked: number;
  /** What the server said of the lines, by their keys, and of the release type. */
  refused: { lines: Readonly<Record<string, Record<string, Message>>>; releaseType: Message };
  /** Opens the picker of ingredients for a line. */
  onPick: (line: CompositionFormLine) => void;
}

/** The ingredients of a product line by line, and its release type. */
export function IngredientsAndRelease({
  form: { lines, releaseType },
  onChange,
  problems,
  timesChecked,
  refused,
  onPick,
}: IngredientsAndReleaseProps) {
  const t = useT();
  const releases = releaseOptions(t);
  const firstAtFault = lines.find(({ key }) => problems.lines[key])?.key;
  const change = (key: string, changes: Partial<CompositionFormLine>) =>
    onChange({ lines: lines.map((line) => (line.key === key ? { ...line, ...changes } : line)) });

  return (
    <>
      <AppCard
        title={t('substitutes.composition.ingredients')}
        subtitle={t('substitutes.composition.linesSubtitle', { count: lines.length, max: MAX_INGREDIENTS })}
      >
        {lines.map((line, index) => (
          <InSight key={line.key} wanted={line.key === firstAtFault && timesChecked}>
            <IngredientLine
              line={line}
              index={index}
              isOnly={lines.length === 1}
              problems={{ ...refused.lines[line.key], ...problems.lines[line.key] }}
              onChange={(changes) => change(line.key, changes)}
              onPick={() => onPick(line)}
              onRemove={() => onChange({ lines: lines.filter(({ key }) => key !== line.key) })}
            />
          </InSight>
        ))}
        <AppButton
          variant="tonal"
          icon="plus"
          title={t('substitutes.composition.addLine')}
          disabled={lines.length >= MAX_INGREDIENTS}
          onPress={() => onChange({ lines: [...lines, emptyLine()] })}
          testID="composition-add-line"
        />
      </AppCard>
      <InSight wanted={Boolean(problems.releaseType) && !firstAtFault && timesChecked}>
        <AppCard
          title={t('substitutes.composition.release')}
          subtitle={t('substitutes.composition.releaseSubtitle')}
        >
          <ChoiceChips
            options={releases.map(({ value, label }) => ({ value, label }))}
            value={releaseType}
            onChange={(chosen) => onChange({ releaseType: chosen })}
            error={problems.releaseType ?? refused.releaseType}
            helper={
              releases.find(({ value }) => value === releaseType)?.description ??
              t('substitutes.composition.releaseHelper')
            }
            testID="composition-release"
          />
        </AppCard>
      </InSight>
    </>
  );
}

interface InSightProps {
  /** Each new number brings the part into sight. */
  wanted: number | false;
  children: ReactNode;
}

/** A part of the form that comes into sight when something in it is missing. */
function InSight({ wanted, children }: InSightProps) {
  const reveal = useReveal();
  const frame = useRef<View>(null);
  const show = useEffectEvent(() => reveal(frame.current));
  useEffect(() => {
    if (wanted) show();
  }, [wanted]);
  return (
    <View ref={frame} collapsable={false}>
      {children}
    </View>
  );
}

interface IngredientLineProps {
  line: CompositionFormLine;
  index: number;
  isOnly: boolean;
  /** By the name of the field. */
  problems: Readonly<Record<string, Message>>;
  onChange: (changes: Partial<CompositionFormLine>) => void;
  /** Opens the picker of ingredients. */
  onPick: () => void;
  onRemove: () => void;
}

/** One ingredient and how much there is of it. */
function IngredientLine({ line, index, isOnly, problems, onChange, onPick, onRemove }: IngredientLineProps) {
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
        error={problems.ingredient ?? problems.line}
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
