import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { AppCard } from '@/components/cards/AppCard';
import { StatusChip } from '@/components/display/StatusChip';
import type { StatusTone } from '@/components/display/statusTone';
import { Text } from '@/components/display/Text';
import { ChoiceChips } from '@/components/fields/ChoiceChips';
import { NumberStepper } from '@/components/fields/NumberStepper';
import { SegmentedField } from '@/components/fields/SegmentedField';
import { ListRow } from '@/components/lists/ListRow';
import { activePacks } from '@/features/catalog/products/pack';
import type { Product } from '@/features/catalog/products/product';
import { describePack, unitWord } from '@/features/catalog/products/unitTexts';
import { localizeWord } from '@/i18n/serverWords';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { quantityOk, type LineDraft } from './orderedQuantity';

interface ReviewCardProps {
  /** The medicine as it was heard or read. */
  name: string | null | undefined;
  nameTestID: string;
  /** What else was heard or read of it. */
  details: ReactNode;
  status: { tone: StatusTone; label: string };
  /** Nothing of it can go on the bill. */
  faded: boolean;
  children: ReactNode;
  testID: string;
}

/** One medicine that was heard or read, while somebody checks it for the bill. */
export function ReviewCard({ name, nameTestID, details, status, faded, children, testID }: ReviewCardProps) {
  return (
    <AppCard variant="outlined" style={faded && styles.faded} testID={testID}>
      <View>
        <View style={styles.head}>
          <Text variant="titleMedium" style={styles.name} testID={nameTestID}>
            {name || '—'}
          </Text>
          <StatusChip size="sm" {...status} testID={`${testID}-status`} />
        </View>
        {details}
      </View>
      {children}
    </AppCard>
  );
}

interface ReviewTextProps {
  children: string;
  isError?: boolean;
  testID?: string;
}

/** A remark on a line that is checked. */
export function ReviewText({ children, isError = false, testID }: ReviewTextProps) {
  const { colors } = useAppTheme();
  return (
    <Text
      variant="bodyMedium"
      style={{ color: isError ? colors.error : colors.onSurfaceVariant }}
      testID={testID}
    >
      {children}
    </Text>
  );
}

interface Choice {
  id: string;
  name: string;
  description: string;
  onChoose: () => void;
}

interface ProductChoiceProps {
  /** What the line stands for so far. */
  chosen: { id: string; name: string } | null;
  choices: Choice[];
  /** The user is choosing, for the first time or again. */
  isOpen: boolean;
  question: string;
  onOpen: () => void;
  texts: ReviewTexts;
  testID: string;
}

/** The product that a heard or read name stands for, and the others that it may mean. */
export function ProductChoice({
  chosen,
  choices,
  isOpen,
  question,
  onOpen,
  texts,
  testID,
}: ProductChoiceProps) {
  const t = useT();

  if (isOpen) {
    return (
      <View testID={`${testID}-choices`}>
        <ReviewText>{question}</ReviewText>
        <View style={styles.rows}>
          {choices.map(({ id, name, description, onChoose }) => (
            <ListRow
              key={id}
              title={name}
              description={description}
              selected={id === chosen?.id}
              onPress={onChoose}
              testID={`${testID}-choice-${id}`}
            />
          ))}
        </View>
      </View>
    );
  }
  return (
    chosen && (
      <View style={styles.chosen}>
        <Text variant="bodyLarge" style={styles.name} testID={`${testID}-product`}>
          {chosen.name}
        </Text>
        {choices.length > 1 && (
          <AppButton
            size="sm"
            variant="text"
            title={t(`${texts}.change`)}
            accessibilityLabel={t(`${texts}.changeA11y`, { name: chosen.name })}
            onPress={onOpen}
            testID={`${testID}-change`}
          />
        )}
      </View>
    )
  );
}

/** Spoken orders and prescriptions each word the same fields for themselves. */
type ReviewTexts = 'voice.row' | 'prescriptions.line';

interface CheckedLine extends LineDraft {
  /** Ticked to go on the bill. */
  include: boolean;
}

interface ReviewFieldsProps {
  line: CheckedLine;
  product: Product;
  /** Whether only a pharmacist may add the line, who confirms it with the tick. */
  needsPharmacist: boolean;
  /** Whether this user may not tick the line. */
  isBlocked: boolean;
  onChange: (patch: Partial<CheckedLine>) => void;
  texts: ReviewTexts;
  testID: string;
}

/** How much of a product goes on the bill, and whether it does. */
export function ReviewFields({
  line,
  product,
  needsPharmacist,
  isBlocked,
  onChange,
  texts,
  testID,
}: ReviewFieldsProps) {
  const t = useT();
  const { mode, packId, quantity, note, include } = line;
  const { baseUnit, allowLooseSale, incomplete } = product;
  const isLoose = mode === 'loose';
  const packs = activePacks(product);
  const pack = packs.find(({ id }) => id === packId);
  const units = unitWord(baseUnit, true);
  const packUnit = pack ? `× ${localizeWord('packName', pack.name)}` : t(`${texts}.packsUnit`);
  const isWrong = quantity.trim() !== '' && !quantityOk(line, product);

  return (
    <>
      {allowLooseSale && (
        <SegmentedField
          size="sm"
          label={t(`${texts}.sell`)}
          value={mode}
          options={[
            { value: 'pack', label: t(`${texts}.packs`) },
            { value: 'loose', label: t(`${texts}.loose`, { unit: units }) },
          ]}
          onChange={(chosen) => onChange({ mode: chosen })}
          testID={`${testID}-mode`}
        />
      )}
      <NumberStepper
        label={t(`${texts}.quantity`)}
        value={quantity}
        onChangeText={(text) => onChange({ quantity: text })}
        min={isLoose ? 0 : 1}
        decimal={isLoose}
        unit={isLoose ? units : packUnit}
        error={isWrong ? t(`${texts}.${isLoose ? 'aboveZero' : 'wholePacks'}`) : null}
        testID={`${testID}-quantity`}
      />
      {!isLoose && packs.length > 1 && (
        <ChoiceChips
          label={t(`${texts}.pack`)}
          value={packId}
          options={packs.map((option) => ({ value: option.id, label: describePack(option, baseUnit) }))}
          onChange={(chosen) => onChange({ packId: chosen })}
          testID={`${testID}-pack`}
        />
      )}
      {note && <ReviewText testID={`${testID}-note`}>{note}</ReviewText>}
      <View style={styles.tick}>
        <ListRow
          dense
          title={t(`${texts}.${needsPharmacist ? 'confirmAdd' : 'add'}`)}
          checked={include}
          disabled={isBlocked || incomplete}
          onPress={() => onChange({ include: !include })}
          testID={`${testID}-include`}
        />
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  faded: { opacity: 0.8 },
  head: { flexDirection: 'row', alignItems: 'flex-start', gap: spacing.md },
  name: { flex: 1 },
  /** The rows have sides of their own. */
  rows: { marginHorizontal: -spacing.lg },
  chosen: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  /** The row has sides of its own. */
  tick: { marginHorizontal: -spacing.lg },
});
