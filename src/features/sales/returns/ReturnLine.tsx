/*
 * Lets the user say how much of each bill line comes back, and lists the lines with nothing left
 * to return. The typed units and the restock answer live in the form's draft, not here: each edit
 * goes up with the line number and comes back as a new draft. What can still be returned limits
 * the units, fills them in at one press and decides which error is shown. The list of finished
 * lines keeps just its own open or closed state.
 */
import { memo, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { DisclosureButton } from '@/components/cards/DisclosureButton';
import { Text } from '@/components/display/Text';
import { NumberStepper } from '@/components/fields/NumberStepper';
import { SwitchRow } from '@/components/fields/SwitchRow';
import { Collapsible } from '@/components/motion/Collapsible';
import { formatQuantity } from '@/format/money';
import { decimalText, parseDecimal } from '@/format/typed';
import { messageText } from '@/i18n/message';
import { localizeWord } from '@/i18n/serverWords';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { countOfUnits } from './returnTexts';
import { unitsProblem, type DraftLine } from './salesReturn';
import { returnableUnits, type InvoiceLine } from '../invoices/salesInvoice';

interface ReturnLineProps {
  line: InvoiceLine;
  /**
   * Undefined until something on this line has been changed; the defaults below then stand in for
   * the answers.
   */
  draft: DraftLine | undefined;
  /**
   * The change holds either the units or the restock answer. The receiver must merge it into the
   * line's draft, or typing units would lose an earlier restock answer.
   */
  onChange: (lineNumber: number, change: DraftLine) => void;
}

/** How much of a line comes back, and whether it can be sold again. */
export const ReturnLine = memo(function ReturnLine({ line, draft = {}, onChange }: ReturnLineProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const { lineNumber, productName, batchNumber: batch, baseUnits, unitsPerSaleUnit, saleUnitName } = line;
  // The default for restock is shown without being written to the draft. That matters to the form,
  // which takes any stored restock answer, even true, as a sign that the user has begun.
  const { units = '', restock = true } = draft;
  // In base units, like the typed text. It is the stepper's maximum and also what the button for
  // the whole rest enters.
  const left = returnableUnits(line);
  // Blank text counts as 0. Text that is no number becomes NaN, which fails the comparison below,
  // so no packs are shown for it.
  const typed = parseDecimal(units) ?? 0;
  // Converts base units to sale units as a help for reading: with 10 units to a pack, 5 typed
  // units show as 0.5 packs. Products sold by the single unit need no such line.
  const packs = unitsPerSaleUnit > 1 && typed > 0 ? formatQuantity(typed / unitsPerSaleUnit) : null;

  return (
    <View style={styles.line}>
      <View>
        <Text variant="titleMedium">{productName}</Text>
        <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
          {t('invoices.returns.lineMeta', {
            batch,
            sold: countOfUnits(baseUnits),
            left: formatQuantity(left),
          })}
        </Text>
      </View>
      <View style={styles.units}>
        <NumberStepper
          decimal
          max={left}
          value={units}
          onChangeText={(text) => onChange(lineNumber, { units: text })}
          unit={t('invoices.returns.unitsWord')}
          accessibilityLabel={t('invoices.returns.unitsA11y')}
          error={messageText(unitsProblem(line, units), t)}
          testID={`return-units-${lineNumber}`}
        />
        <AppButton
          variant="text"
          ownLine
          title={t('invoices.returns.all', { quantity: formatQuantity(left) })}
          onPress={() => onChange(lineNumber, { units: decimalText(left) })}
          testID={`return-all-${lineNumber}`}
        />
      </View>
      {packs && (
        <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
          {t('invoices.returns.packs', { quantity: packs, pack: localizeWord('unit', saleUnitName) })}
        </Text>
      )}
      <SwitchRow
        label={t('invoices.returns.restock')}
        description={t('invoices.returns.restockBody')}
        value={restock}
        onValueChange={(isOn) => onChange(lineNumber, { restock: isOn })}
        testID={`return-restock-${lineNumber}`}
      />
    </View>
  );
});

/** The lines of a bill that have come back whole. */
export function AlreadyReturned({ lines }: { lines: readonly InvoiceLine[] }) {
  const t = useT();
  const { colors } = useAppTheme();
  const [isOpen, setIsOpen] = useState(false);
  // Has to stay below the hooks: React needs the same hooks on each render, and the list can go
  // from empty to filled when the bill is loaded again.
  if (lines.length === 0) return null;
  return (
    <View>
      <DisclosureButton
        title={t('invoices.returns.alreadyReturned', { count: lines.length })}
        expanded={isOpen}
        onPress={() => setIsOpen(!isOpen)}
        testID="return-already"
      />
      <Collapsible expanded={isOpen}>
        {lines.map(({ lineNumber, productName: name, batchNumber: batch, baseUnits }) => (
          <Text key={lineNumber} variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
            {t('invoices.returns.alreadyLine', { name, batch, units: countOfUnits(baseUnits) })}
          </Text>
        ))}
      </Collapsible>
    </View>
  );
}

/**
 * The row wraps, so the button can move below the stepper when the width is too small for both.
 */
const styles = StyleSheet.create({
  line: { gap: spacing.sm },
  units: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'flex-start', gap: spacing.sm },
});
