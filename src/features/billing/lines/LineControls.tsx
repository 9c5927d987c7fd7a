/*
 * Lets the cashier choose packs or loose units and type how many. It keeps no state: both fields
 * show what the line holds and send back a patch with just the field that changed. Screen size and
 * text size decide how long the labels are and whether the switch gets a row of its own.
 */
import { StyleSheet, View } from 'react-native';

import { NumberStepper } from '@/components/fields/NumberStepper';
import { SegmentedField } from '@/components/fields/SegmentedField';
import { useResponsive } from '@/components/layout/useResponsive';
import { unitWord } from '@/features/catalog/products/unitTexts';
import { capitalize } from '@/format/words';
import { messageText } from '@/i18n/message';
import { useT } from '@/i18n/useLanguage';

import type { BillLine } from '../bill/billLine';
import { quantityError } from '../bill/quantity';

interface LineControlsProps {
  line: BillLine;
  onChange: (patch: Partial<BillLine>) => void;
  testID: string;
}

/**
 * Font scale from which the switch takes a whole row even on wide screens: at 1.2 it stays 280
 * wide, at 1.3 it fills the row.
 */
const LARGE_TEXT = 1.3;

/** How much of a product is sold: packs, or loose units where that is allowed. */
export function LineControls({ line, onChange, testID }: LineControlsProps) {
  const t = useT();
  const { sizeClass, fontScale } = useResponsive();
  const isCompact = sizeClass === 'compact';
  const { mode, quantity } = line;
  const { baseUnit, allowLooseSale } = line.product;
  const units = unitWord(baseUnit, true);
  const isPack = mode === 'pack';
  // On a compact screen the switch already names packs or loose units, so the stepper drops its
  // unit to save room. Without the switch the unit stays, as nothing else would say what is
  // counted.
  const isSaidBySwitch = isCompact && allowLooseSale;

  // The quantity travels as typed text, so half-typed input survives a render. A bad value is
  // still sent up, with its error shown under the field.
  return (
    <>
      {allowLooseSale && (
        <View style={isCompact || fontScale >= LARGE_TEXT ? styles.wholeRow : styles.beside}>
          <SegmentedField
            size="sm"
            label={t('billing.line.sell')}
            hideLabel={isCompact}
            value={mode}
            options={[
              { value: 'pack', label: t('billing.line.packs') },
              {
                value: 'loose',
                label: isCompact ? t('billing.line.loose') : t('billing.line.looseUnit', { unit: units }),
              },
            ]}
            onChange={(chosen) => onChange({ mode: chosen })}
            testID={`${testID}-mode`}
          />
        </View>
      )}
      <NumberStepper
        decimal
        min={1}
        value={quantity}
        onChangeText={(text) => onChange({ quantity: text })}
        unit={isSaidBySwitch ? undefined : isPack ? t('billing.line.packsUnit') : units}
        accessibilityLabel={isPack ? t('billing.line.packs') : capitalize(units)}
        error={messageText(quantityError(quantity), t)}
        testID={`${testID}-quantity`}
      />
    </>
  );
}

const styles = StyleSheet.create({
  wholeRow: { width: '100%' },
  beside: { width: 280 },
});
