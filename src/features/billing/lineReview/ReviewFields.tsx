/*
 * Draws the inputs for one line under review: how it is sold, how much, from which pack, and the
 * tick that puts it on the bill. It keeps no state: values come from `line`, and every edit goes
 * to `onChange` as a patch with just the changed field. The parent has to merge that patch and
 * render again, or the inputs stay as they were.
 */
import { StyleSheet, View } from 'react-native';

import { ChoiceChips } from '@/components/fields/ChoiceChips';
import { NumberStepper } from '@/components/fields/NumberStepper';
import { SegmentedField } from '@/components/fields/SegmentedField';
import { ListRow } from '@/components/lists/ListRow';
import { activePacks } from '@/features/catalog/products/pack';
import type { Product } from '@/features/catalog/products/product';
import { describePack, unitWord } from '@/features/catalog/products/unitTexts';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';

import { quantityOk, type LineDraft } from './orderedQuantity';
import { ReviewText } from './ReviewCard';

/** Spoken orders and prescriptions each word the same fields for themselves. */
export type ReviewTexts = 'voice.row' | 'prescriptions.line';

interface CheckedLine extends LineDraft {
  /** Ticked to go on the bill. */
  include: boolean;
}

interface ReviewFieldsProps {
  line: CheckedLine;
  product: Product;
  /** Ticking the line is a pharmacist's word for it. */
  needsPharmacist: boolean;
  /** This user may not tick the line. */
  isBlocked: boolean;
  /**
   * The patch for a new mode or pack carries no quantity: "15" loose is not converted here when
   * the user switches to packs.
   */
  onChange: (patch: Partial<CheckedLine>) => void;
  /**
   * A prefix for translation keys: 'voice.row' leads to 'voice.row.quantity', so both groups need
   * the same key names below them.
   */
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
  // Undefined when the line has no pack or names one that is no longer active; the stepper then
  // shows the general word for packs.
  const pack = packs.find(({ id }) => id === packId);
  const units = unitWord(baseUnit, true);
  const packUnit = pack ? `× ${pack.name}` : t(`${texts}.packsUnit`);
  // An empty quantity is still to be entered, so it shows no error although `quantityOk` would
  // refuse it. For packs 1.5 is wrong; loose, 1.5 passes where loose sale is allowed, and 0 is
  // wrong.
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
  /** The row has sides of its own. */
  tick: { marginHorizontal: -spacing.lg },
});
